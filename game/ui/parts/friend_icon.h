#pragma once
// Another player's support: the servant with its equipment, cards and skills, and whose it is. Taps show more.
#include "game/common/any_kind.h"
#include "game/common/base_mono_behaviour.h"
#include "game/common/kinds/follower.h"
#include "game/ui/parts/icon_label_info.h"
#include "game/userdata/friends.h"

namespace engine {
class Label;
class Sprite;
}
namespace game {
class ServantCommandCardListComponent;
class ServantFaceIconComponent;
class ServantNpCommandCardComponent;
class SkillIconComponent;
class UICommonButton;
class UIIconLabel;
class UIRangeLabel;
class UserGradeComponent;
struct TreasureDvcInfo;

// What the lent servant's treasure device is called in the shape that this player sees.
std::string deviceNameOf(const ServantLeaderInfo& lent, const TreasureDvcInfo& device);

class FriendIconComponent : public Component {
public:
    using SupportType = OtherUserGameEntity::ReturnSupportServantType;
    Wired<ServantFaceIconComponent> servantFaceIcon;
    Wired<Label> playerNameLabel, loginDataLabel;
    Wired<UIIconLabel> playerLevelIconLabel;
    Wired<UIRangeLabel> servantNameLabel, svtNpTitleLabel;
    Ptr<ServantNpCommandCardComponent> svtNpCommandCard;
    WiredList<GameObject> skillBaseList{3};
    WiredList<SkillIconComponent> skillIconList{3};
    WiredList<UIIconLabel> skillLevelIconLabelList{3};
    WiredList<UICommonButton> skillButtonList;
    Ptr<ServantCommandCardListComponent> svtCommandCardList;
    Ptr<UICommonButton> baseButton;
    Ptr<Sprite> baseSpr;
    Ptr<UserGradeComponent> gradeIcon;

    // `isUseServantStatus`: taps open the servant's status.
    void Set(const Ref<OtherUserGameEntity>& userGameEntity, bool isUseServantStatus, int32_t classPos,
             SupportType displayServantType, Follower::Type ftype);
    void OnClickServantStatus();
    void OnClickSkill1() { OnClickServantStatus(); }
    void OnClickSkill2() { OnClickServantStatus(); }
    void OnClickSkill13() { OnClickServantStatus(); }
    void OnClickEquip() { OnClickServantStatus(); }
    void OnLongPushSkill1() { OpenSkillInfoDialog(0); }
    void OnLongPushSkill2() { OpenSkillInfoDialog(1); }
    void OnLongPushSkill3() { OpenSkillInfoDialog(2); }
    void OnLongPushEquip();
    std::function<void()> onServant, onSupportInfo; // instead of opening the servant's status, or all his supports
    // ---- for lists, before Set()
    Ref<IconLabelInfo> value1, value2; // below the face
    bool isNewMarked = false;          // when the player was never seen before
    void OnClickSupportInfo();
    void SelectShowServantEquip(const Ref<EquipTargetInfo>& equipInfo, AnyKind statusKind);
    GameObject& build() override;
    void wake() override;
    COMPONENT(FriendIconComponent)

protected:
    void EndShowServant(bool isDecide);
    void EndShowServantEquip(bool isDecide);
    void OpenSkillInfoDialog(int32_t skillIndex);

private:
    void showTexts(const Ref<ServantLeaderInfo>& entry, int32_t svtId);
    void showSkills(const Ref<ServantLeaderInfo>& entry);
    void showGrade(const OtherUserGameEntity& player);
    Ref<ServantLeaderInfo> shown() const; // nothing when taps aren't allowed
    Ref<OtherUserGameEntity> userGameEntity;
    int32_t classPos = 0;
    Follower::Type followerType{};
    SupportType displayServantType{};
};
}
