#include "game/common/kinds/grade.h"
#include "engine/core/log.h"

namespace game {
Grade::Kind Grade::GetKind() {
    engine::notBuilt("TutorialFlag.Get");
    return Kind::NONE;
}
static const char* choose(Grade::Kind kind, const char* none, const char* fes) {
    return kind == Grade::Kind::FES ? fes : none;
}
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
