/*
 * Turns one tutorial flag into a two-valued grade, and the grade into picture names. The GetKind
 * overloads read the same flag from different sources and pass the answer through kindFor, while
 * the picture getters hand their two candidates to choose. No state is kept, so a caller gets the
 * kind once and can pass it to as many getters as it needs.
 */
#include "game/common/kinds/grade.h"
#include "game/common/tutorial_flag.h"

namespace game {
static constexpr auto Fes = int32_t(TutorialFlag::Id::TUTORIAL_LABEL_FES);
static Grade::Kind kindFor(bool isFes) { return isFes ? Grade::Kind::FES : Grade::Kind::NONE; }
Grade::Kind Grade::GetKind() { return kindFor(TutorialFlag::Get(Fes)); }
Grade::Kind Grade::GetKind(const UserGameEntity& player) { return kindFor(TutorialFlag::Get(player, Fes)); }
Grade::Kind Grade::GetKind(const OtherUserGameEntity& player) { return kindFor(TutorialFlag::Get(player, Fes)); }
Grade::Kind Grade::GetKind(const FollowerInfo& support) { return kindFor(TutorialFlag::Get(support, Fes)); }
// A kind that is not FES, even a number that names no member, gets the first picture.
static const char* choose(Grade::Kind kind, const char* none, const char* fes) {
    return kind == Grade::Kind::FES ? fes : none;
}
// Null is a normal result here, so callers must test it before using it as a string.
const char* Grade::GetIconImage(Kind k) { return choose(k, nullptr, "icon_grade_1"); }
const char* Grade::GetMasterProfileBgImage(Kind k) {
    return choose(k, "img_masterprofile_bg1", "img_masterprofile_bg2");
}
const char* Grade::GetMasterProfileBgLineImage(Kind k) {
    return choose(k, "img_mastername_line1", "img_mastername_line2");
}
const char* Grade::GetMasterEquipBgImage(Kind k) { return choose(k, "img_commonbg_04", "img_masterform_bg"); }
const char* Grade::GetBattleIconBgImage(Kind k) { return choose(k, "frame_master_bg", "frame_master_bg1"); }
const char* Grade::GetMainMstIconBgImage(Kind k) { return choose(k, "status_master_frame", "status_master_frame1"); }
const char* Grade::GetSupportBgImage(Kind k) { return choose(k, "img_listbg_01", "img_listbg_03"); }
const char* Grade::GetFollowerBgImage(Kind k) { return choose(k, "img_listbg_01", "img_listbg_04"); }
}
