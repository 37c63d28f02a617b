#pragma once
// What changed of a skill, a treasure device or a bond: before and after, side by side. Each opening shows one block.
#include "game/common/any_kind.h"
#include "game/common/ui/colours.h"
#include "game/ui/common/base_dialog.h"

namespace game {
class SkillIconComponent;
struct ServantSkillEntity;
struct UserServantEntity;

class ResultSkillComponent : public BaseMonoBehaviour { // a skill at a level
public:
    Wired<SkillIconComponent> skillIcon;
    Wired<Label> titleLb, detailLb, chargeTimeLb;
    void Set(int32_t skillId, int32_t skillLv, const Ref<ServantSkillEntity>& strengthening = nullptr);
    void SetDetail(const std::string& text);
    COMPONENT(ResultSkillComponent)
};

class HeroineNpChangeInfoComponent : public BaseMonoBehaviour { // a treasure device
public:
    Wired<Label> rubyLabel, nameLabel, lvLabel, detailLabel;
    void Setup(int32_t treasureDvcId, int32_t treasureDvcLv) { set(treasureDvcId, treasureDvcLv, false); }
    void SetupForNpChange(int32_t treasureDvcId, int32_t treasureDvcLv) { set(treasureDvcId, treasureDvcLv, true); }
    COMPONENT(HeroineNpChangeInfoComponent)

private:
    void set(int32_t id, int32_t lv, bool isRankShown);
};

class SkillUpResultWindowComponent : public BaseDialog {
public:
    static constexpr Colour COLOR_VAL = RaisedColour; // of what is new
    using Servant = const Ref<UserServantEntity>&;

    Wired<GameObject> skillInfo, npInfo, npInfoNormalRoot, npInfoNpChangeRoot, friendshipInfo, messageInfo, frame;
    Wired<Label> skillTitleLb; // what happened to it
    Wired<ResultSkillComponent> skillBefore, skillAfter;
    Wired<Label> npNameLb, npRubyNameLb, currentNpLvLb, resNpLvLb, npBefDetailLb, npAftDetailLb;
    Wired<GameObject> npChangeSp; // the arrow between two levels or ranks
    Wired<HeroineNpChangeInfoComponent> npChangeInfoOld, npChangeInfoNow;
    Wired<Label> friendshipLabel, friendshipCurrentLvLabel, friendshipResultLvLabel;
    Wired<GameObject> friendshipLvInfo;
    Wired<Label> messageLabel;

    // The callbacks run when the window is open. Old ids of 0: the same skill, or device, one level lower.
    void OpenSkillUpResultInfo(int32_t targetId, int32_t targetLv, Callback callback, int32_t targetIdOld,
                               int32_t targetLvOld, int32_t baseSvtId, const List<int32_t>& skillIdBySlot, bool isOpen,
                               bool isRelease);
    void OpenSkillChangeMessage(int32_t svtId, Callback callback);
    void OpenSkillChangeResultInfo(int32_t oldId, int32_t oldLv, int32_t newId, int32_t newLv,
                                   const std::string& costumeName, Callback callback);
    void OpenNpUpResultInfo(int32_t oldId, int32_t oldLv, int32_t newId, int32_t newLv, Callback callback);
    void OpenNpUpResultInfo(Servant who, int32_t targetId, int32_t targetLv, Callback callback, int32_t targetIdOld,
                            int32_t targetLvOld, AnyKind kind); // a CombineResultEffectComponent::Kind
    void OpenFriendshipUpResultInfo(Servant who, int32_t oldFriendShipRank, Callback callback);
    void OpenPowerUpResultInfo(Servant who, Callback callback);
    void Close() { Init(); }
    COMPONENT(SkillUpResultWindowComponent)

private:
    void openWith(GameObject& block, Callback callback);
    void openMessage(const std::string& text, Callback callback);
    void showDevice(int32_t id, int32_t lv, int32_t oldId, int32_t oldLv, bool isOpened);
};
}
