// A story as a player reads it: text, a choice, the way back to the screen below.
#include "game/battle/data/battle_entity.h"
#include "game/quest/quest_check.h"
#include "game/story/battle_script_root_component.h"
#include "game/story/script_manager.h"
#include "game/story/script_message_manager.h"
#include "game/story/script_select_dialog.h"
#include "game/ui/common/user_name_entry_component.h"
#include "journeys/whole_client.h"

namespace journeys {
struct StoryJourney : WholeClient {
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
// A quest that is only told: its story, the server's word, its end, and the hub again.
TEST_F(StoryJourney, AQuestWithoutABattle) {
    enterHub();
    waitForWindow<game::UserNameEntryComponent>();
    destroy(&world().find<game::UserNameEntryComponent>()->gameObject());
    using game::TalkScriptInfo;
    auto talk =
        make<TalkScriptInfo>(1, 1000001, 1, game::TalkType::NOBATTLE_QUEST, 0, TalkScriptInfo::WinResult::None, false);
    game::MeridelSceneManager::changeScene(game::SceneList::Type::BattleScript,
                                           game::MeridelSceneManager::FadeType::BLACK, talk);
    waitFor("BattleScriptScene");
    read();
    EXPECT_EQ(game::ScriptManager::GetTalkResumeInfo()->talkPhase, game::QuestTalkPhase::BEFORE_BATTLE_BEFORE_DEMO);
    show("quest-story");
    player().OnClickSkip();
    player().EndSkipConfirm(1);
    runUntil([&] { return talk->talkPhase == game::QuestTalkPhase::AFTER_BATTLE_BEFORE_DEMO; }, "the server");
    read();
    show("quest-end");
    player().OnClickSkip();
    player().EndSkipConfirm(1);
    waitFor("TerminalScene");
    EXPECT_FALSE(game::ScriptManager::GetTalkResumeInfo());
    EXPECT_TRUE(game::clsQuestCheck::Instance().IsQuestPhaseClear(1000001, 1, false));
    show("quest-hub");
}
TEST_F(StoryJourney, AStoryLeadsIntoItsBattle) {
    enterHub();
    waitForWindow<game::UserNameEntryComponent>();
    destroy(&world().find<game::UserNameEntryComponent>()->gameObject());
    auto setup = make<game::BattleSetupInfo>();
    setup->warId = 1;
    setup->questId = 1000001;
    setup->questPhase = 1;
    setup->deckId = 1;
    auto talk = make<game::TalkScriptInfo>(setup, game::TalkType::BATTLE_BEFORE, 0,
                                           game::TalkScriptInfo::WinResult::None, true);
    game::MeridelSceneManager::changeScene(game::SceneList::Type::BattleScript,
                                           game::MeridelSceneManager::FadeType::BLACK, talk);
    auto battles = [] { return game::DataManager::getMasterData<game::BattleMaster>().getSingleEntity(); };
    runUntil([&] { return battles() != nullptr; }, "the battle");
    EXPECT_EQ(game::BattleData::getResumeBattleId(), battles()->id);
    EXPECT_EQ(battles()->questId, 1000001);
}
}
