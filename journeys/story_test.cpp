// A story as a player reads it: text, a choice, the way back to the screen below.
#include "game/story/script_manager.h"
#include "game/story/script_message_manager.h"
#include "game/story/script_select_dialog.h"
#include "game/ui/common/user_name_entry_component.h"
#include "journeys/journey.h"

namespace journeys {
struct StoryJourney : Journey {
    game::ScriptManager& player() { return *game::ScriptManager::Instance(); }
    void read() { // taps until the next text stands there whole
        auto& window = *player().messageManager;
        runUntil([&] { return window.IsWaitTouch() && !window.IsWaitNextTouchDelay(); }, "the next page");
    }
    void tapWindow() {
        player().messageManager->OnClickWindow();
        frames(10);
    }
};
TEST_F(StoryJourney, ToldBeforeABattleWithAChoice) {
    enterHub();
    waitForWindow<game::UserNameEntryComponent>();
    destroy(&world().find<game::UserNameEntryComponent>()->gameObject()); // the story doesn't wait for a name
    std::optional<bool> isExit;
    game::ScriptManager::PlayBattleStart(1, 1000001, 1, [&](bool exit) { isExit = exit; });
    ASSERT_FALSE(isExit) << "there is no such story";
    read();
    show("story-1-text");
    tapWindow();
    read();
    show("story-2-speaker");
    tapWindow();
    read();
    tapWindow();
    runUntil([&] { return player().waitType == "switchCase2"; }, "the choice");
    show("story-3-choice");
    player().OnSelectSwitchCase(1);
    read();
    EXPECT_EQ(player().messageManager->GetTalkName(), "艾蓮");
    show("story-4-answer");
    player().OnClickBackLog();
    show("story-5-log");
    player().OnEndBackLog();
    player().OnClickSkip();
    show("story-6-skip");
    player().EndSkipConfirm(1);
    runUntil([&] { return isExit.has_value(); }, "the end");
    EXPECT_FALSE(*isExit);
    EXPECT_TRUE(game::MeridelSceneManager::getNowSceneRootComponent()->gameObject().isShown());
}
}
