#pragma once
// After a battle with a stranger's support: asks whether to send its owner a friend request, or to follow him.
#include "game/stage/results/result_data.h"
#include "game/stage/results/result_page.h"
#include "game/userdata/friends.h"

namespace engine {
class Label;
}
namespace game {
class ClassButtonControlComponent;
class FriendIconComponent;
class UICommonButton;

class BattleResultFriendComponent : public ResultPage {
public:
    Wired<GameObject> countRoot, followCountRoot;
    Ptr<GameObject> help; // while there is something to tell of following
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
    void OnClickFriend() { choose("CONNECT"); }
    void OnClickFollow() { choose("FOLLOW_CONNECT"); }
    void OnClickNo();
    void OnClickSupportInfo() { choose("CHANGE_SUPPORT"); }
    void ServantConfClick() { choose("OPEN_SERVANT"); }
    void OnClickHelp();
    COMPONENT(BattleResultFriendComponent)

private:
    using List_ = OtherUserGameEntity::Type;
    void Layout(bool canFollow, bool canFriend);
    void explainFollowing(); // the first time
    void pointAtFollow();
    void choose(const std::string& event);
    void changeClass(int32_t classPos);
    int32_t getExistLeaderInfo(int32_t classPos) const;
    void ended(const std::string& reply);
    Ref<OtherUserGameEntity> otherUser;
    int64_t targetId = 0;
    int32_t followerStatus = 0, dispClassId = 0, eventId = 0;
    Follower::Type followerType = Follower::Type::NONE;
    List_ displayServantType{};
    bool enableFollowQuest = false, isPointing_ = false;
};
}
