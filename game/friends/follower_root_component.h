#pragma once
// The scene before a quest in which the player chooses whose servant comes along.
//
// It hands the quest's setup on to the choice of a party, which lies on top of it, and gets it back from there. Quests
// that take no support, or bring their own, go on to the party at once. The scene's state machine knows three ways out
// of the choice and always comes back to it, so a way that is refused leaves nobody in between.
#include "game/common/scene_root_component.h"
#include "game/friends/follower_select_item_list_view_manager.h"
#include "game/header/title_info_control.h"

namespace game {
class FollowerQuestInfomationDraw;
class SupportInfoJump;

class FollowerRootComponent : public SceneRootComponent {
public:
    Ptr<Sprite> backSkinSprite;
    Wired<FollowerQuestInfomationDraw> followerQuestInfomationDraw;
    Wired<FollowerSelectItemListViewManager> operationItemListViewManager;
    Wired<Label> infomationLabel;
    Wired<GameObject> refreshButtonBase, tutorialMaskBase2;
    Wired<TitleInfoControl> titleInfo;

    void beginInitialize() override;
    void beginStartUp(const Ref<Record>& data) override;
    void beginResume(const Ref<Record>& data) override;
    void beginFinish() override;
    using SceneRootComponent::beginResume;
    using SceneRootComponent::beginStartUp;
    const Ref<BattleSetupInfo>& GetBattleSetupInfo() const { return battleSetupInfo; }

    // ---- for the state machine
    void RequestFollowerList();
    void Init();
    void Quit();
    bool StartBattleSetupMenu();
    bool StartSupportInfoMenu();
    bool ReturnQuestMenu();
    bool ReturnBattleSetupMenu();
    void OnClickBack();
    COMPONENT(FollowerRootComponent)

private:
    using ResultKind = FollowerSelectItemListViewManager::ResultKind;
    enum class State : int32_t {
        INIT,
        INIT_SHOW_FOLLOWER, // rows slide in, or a guide speaks
        INPUT_SHOW_FOLLOWER,
        QUIT_SHOW_FOLLOWER,
        BATTLE_SETUP_SCENE, // the party lies on top
        SUPPORT_SHOW_SCENE  // all supports of one player do
    };
    enum class Guide : int32_t { NONE, FRIEND, NPC };

    // ---- the way in and back
    bool takesNoSupport() const;
    bool offersNothing() const;
    Guide findGuide() const;
    void skip();
    void countFriendPoints();
    void createList();
    void OnMoveEnd();
    Task guide();
    void listen();
    void takeChosen(int32_t classId);
    bool toParty();
    void resumeFromSupports(const SupportInfoJump* jump);

    // ---- what the player does
    void OnSelectFollowerItem(ResultKind kind, int32_t index);
    void refuse();
    void choose();
    void showServant();
    void showSkill(int32_t place);
    void showEquip();
    Task refreshList();
    Ref<FollowerSelectItemListViewItem> chosen() const { return operationItemListViewManager->GetItem(selectItemNum); }

    Ref<BattleSetupInfo> battleSetupInfo;
    Guide guideMode = Guide::NONE;
    State state = State::INIT;
    bool isSkipped = false, isAfterGuide = false; // without a choice; the guide has spoken
    int32_t selectItemNum = -1;
    int32_t friendPointUpVal = 0, friendPointUpMaxVal = 0;
};
}
