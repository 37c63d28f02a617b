#pragma once
// After a battle with a stranger's support: asks whether to send its owner a friend request, or to follow him.
#include "game/stage/results/result_data.h"
#include "game/stage/results/result_page.h"
#include "game/userdata/friends.h"

namespace engine {
class Grid;
class Label;
}
namespace game {
class ClassButtonControlComponent;
class FriendIconComponent;
class UICommonButton;

class BattleResultFriendComponent : public ResultPage {
public:
    Wired<GameObject> countRoot, followCountRoot;
    Wired<Label> titleLabel, confLabel, errLabel, countLabel, followCountLabel, friendWarningLabel;
    Wired<FriendIconComponent> friendIconComp;
    Ptr<ClassButtonControlComponent> classButtonControl;
    Wired<UICommonButton> leftButton, centerButton, rightButton; // no, be friends, follow

    void Init();
    void setResultData(const resultData& result, bool enableFollow);
    void Open(); // "NEXT" when there is nothing to ask
    void friendOffer();
    void followAssign();
    void ShowServantConf();
    void ChangeSupportScene();
    void OnClickFriend() { tell("CONNECT"); }
    void OnClickFollow() { tell("FOLLOW_CONNECT"); }
    void OnClickNo();
    void OnClickSupportInfo() { tell("CHANGE_SUPPORT"); }
    void ServantConfClick() { tell("OPEN_SERVANT"); }
    void OnClickHelp();
    COMPONENT(BattleResultFriendComponent)

private:
    using List_ = OtherUserGameEntity::Type;
    void Layout(bool canFollow, bool canFriend);
    void changeClass(int32_t classPos);
    int32_t getExistLeaderInfo(int32_t classPos) const;
    void ended(const std::string& reply);
    Ref<OtherUserGameEntity> otherUser;
    int64_t targetId = 0;
    int32_t followerStatus = 0, dispClassId = 0, eventId = 0;
    Follower::Type followerType = Follower::Type::NONE;
    List_ displayServantType{};
    bool enableFollowQuest = false;
};
}
