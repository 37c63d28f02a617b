// Back from a quest: what it earned comes first, then the hub with its news.
#include "game/common/kinds/gift.h"
#include "game/hub/quest_reward_actions.h"
#include "game/hub/terminal_scene_component.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/shop/item.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/ui/common/notification_dialog.h"
#include "game/ui/common/user_name_entry_component.h"
#include "game/userdata/user_game.h"
#include "journeys/whole_client.h"

namespace journeys {
using Store = game::TerminalPramsManager;
// Runs the whole client by frames and taps the screen at fixed places. A reward is made here by
// hand, so no battle has to be fought before its card can be shown.
struct Hub : WholeClient {
    static game::Ref<game::QuestRewardInfo> item(int32_t id, int32_t count) {
        auto reward = game::make<game::QuestRewardInfo>();
        reward->type = int32_t(game::Gift::Type::ITEM);
        reward->objectId = id;
        reward->num = count;
        return reward;
    }
    // The name is written straight into the player's own data and the entry window closed, without
    // typing. The hub is then entered a second time, so that it starts with the name already
    // there.
    void enterWithAName() {
        enterHub();
        waitForWindow<game::UserNameEntryComponent>();
        game::UserGameMaster::getSelfUserGame()->name = "小燈";
        game::CommonUI::Instance()->CloseUserNameEntry();
        game::MeridelSceneManager::transitionSceneRefresh(game::SceneList::Type::Terminal);
        runUntil([] { return !game::MeridelSceneManager::isBusy(); }, "the end of the change");
    }
    static bool isOpen() {
        auto hub = game::TerminalSceneComponent::Instance();
        return hub && hub->IsTerminalListAreaWait();
    }
    void tapScreen(const std::string& what) {
        using game::QuestRewardAction;
        // The tap waits for the state TOUCH_WAIT, whatever comes before it. After the finger
        // lifts, 30 frames let the action leave that state, or the next call could find the same
        // wait again.
        runUntil(
            [] {
                auto action = world().find<QuestRewardAction>();
                return action && action->GetState() == QuestRewardAction::STATE::TOUCH_WAIT;
            },
            what);
        show(what);
        Input::press(1, {900, 100});
        frames(2);
        Input::lift(1, {900, 100});
        frames(30);
    }
};

// Two rewards stand in the store, so exactly two taps are needed before the hub opens.
TEST_F(Hub, RewardsComeBeforeTheHubAndItsNews) {
    enterWithAName();
    runUntil(isOpen, "the hub");
    frames(30);
    readNotices();
    auto items = game::DataManager::getMasterData<game::ItemMaster>().getEntitys();
    Store::mQuestRewardInfos =
        game::List<game::Ref<game::QuestRewardInfo>>{item(items[0]->id, 3), item(items[1]->id, 1)};
    Store::QuestId = 1000001;
    game::MeridelSceneManager::transitionSceneRefresh(game::SceneList::Type::Terminal);
    tapScreen("reward-1");
    tapScreen("reward-2");
    runUntil(isOpen, "the hub");
    // The rewards must be gone from the store by now, or a later entry could show them again.
    EXPECT_FALSE(Store::mQuestRewardInfos);
    show("hub-after-rewards");
}
}
