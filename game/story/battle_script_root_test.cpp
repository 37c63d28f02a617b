// The steps around a battle, of quests without any stories: what is left is the way itself.
#include "engine/device/preferences.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/story/battle_script_root_component.h"
#include "game/story/script_manager.h"
#include "game/ui/common/test_hub.h"
#include "game/userdata/test_player.h"

using namespace game;

namespace {
// Condition 1 has a row that counts as open. Condition 2 has none and counts as closed, which is
// what the branch tests rely on.
struct QuestStory : HubTest, TestPlayer {
    BattleScriptRootComponent& root =
        world().addRoot(new GameObject("BattleScriptScene")).add<BattleScriptRootComponent>();

    QuestStory() {
        rows(R"("mstCommonRelease":[{"id":1,"condType":0}],"mstQuestPhase":[
            {"questId":100,"phase":1,"script":{"condHaving":[1,2,2],"notHavingQuest":[201,202,203],"badEndId":7}},
            {"questId":101,"phase":1,"script":{"condHaving":[1,2],"notHavingQuest":[201]}}])");
    }
    // Returns the very record that the scene walks on with, so a test can read the final qId and
    // phase from it. beginStartUp has to come before StartScript, which reads that record.
    Ref<TalkScriptInfo> tell(int32_t quest, TalkType type, int32_t winLose) {
        auto talk = make<TalkScriptInfo>(1, quest, 1, type, winLose, WinResult::Normal, false);
        root.beginStartUp(talk);
        root.StartScript();
        frames(0.5);
        return talk;
    }
};
}

TEST_F(QuestStory, AfterAWonBattleItGoesOnWithWhatThePlayerLacks) {
    auto talk = tell(100, TalkType::BATTLE_AFTER, 1);
    EXPECT_EQ(talk->qId, 202); // the first that isn't open
    EXPECT_EQ(talk->talkPhase, QuestTalkPhase::GO_TO_TERMINAL);
    EXPECT_FALSE(ScriptManager::GetTalkResumeInfo());
    // Quest 101 has two conditions but only one other quest. The closed condition 2 has no
    // partner, so qId stays 101.
    EXPECT_EQ(tell(101, TalkType::BATTLE_AFTER, 1)->qId, 101) << "nothing stands in for it";
}
TEST_F(QuestStory, ALostBattleHasNoStory) {
    // The flag is static and may still be set by an earlier test.
    TerminalPramsManager::IsAutoResume = false;
    // A winLose of 2 is a lost battle, which leaves before the phase moves.
    EXPECT_EQ(tell(100, TalkType::BATTLE_AFTER, 2)->talkPhase, QuestTalkPhase::AFTER_BATTLE_BEFORE_DEMO);
    EXPECT_TRUE(TerminalPramsManager::IsAutoResume);
    EXPECT_FALSE(ScriptManager::GetTalkResumeInfo());
}
TEST_F(QuestStory, ABadEndIsRemembered) {
    auto& kept = engine::Preferences::plain();
    // Preferences outlast a test run, so an older mark could make the check below pass by itself.
    kept.remove("notMeets7");
    EXPECT_EQ(tell(100, TalkType::NOTMEETS_COND, 0)->talkPhase, QuestTalkPhase::GO_TO_TERMINAL);
    EXPECT_EQ(kept.getInt("notMeets7"), 1);
}
TEST_F(QuestStory, BeginsAtItsFirstLineAlthoughAnotherWasLeftInTheMiddle) {
    auto& kept = engine::Preferences::plain();
    kept.setInt("LastScriptLine", 42);
    TalkScriptInfo talk(1, 100, 1, TalkType::BATTLE_AFTER, 1, WinResult::Normal, false);
    talk.restoreLine = true; // the same story, resumed
    ScriptManager::SaveTalkResumeInfo(talk);
    EXPECT_EQ(ScriptManager::GetLastLineInfo(), 42);
    // Saving without restoreLine drops the line of the earlier story: 42 becomes -1.
    talk.restoreLine = false;
    ScriptManager::SaveTalkResumeInfo(talk);
    EXPECT_EQ(ScriptManager::GetLastLineInfo(), -1);
}
