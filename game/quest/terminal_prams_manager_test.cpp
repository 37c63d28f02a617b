/*
 * Checks how the hub's remembered state is kept, dropped and rebuilt. The tests set the manager's
 * static members, save them, wipe or change memory, and load again, so that what comes back can
 * only have come from the device. Some plant damaged text straight into the preferences to see how
 * much of it is still read. The last one feeds in replies that end a battle and compares the old
 * rows they carry with the rows already in the tables. Because the state is static, each step sees
 * what the steps before it left there, and their order matters.
 */
#include "engine/core/test_log.h"
#include "engine/device/preferences.h"
#include "game/quest/clear_data.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/userdata/test_player.h"
#include "game/userdata/user_event.h"
#include "game/userdata/user_servant.h"
#include <gtest/gtest.h>

using namespace game;
// The store the manager keeps its records in, so a test can plant a text there or read what was
// written.
static engine::Preferences& preferences() { return engine::Preferences::plain(); }

TEST(HubPlace, LastsAsLongAsItIsKept) {
    TerminalPramsManager::DispState = TerminalPramsManager::eDispState::Map;
    TerminalPramsManager::WarId = 100;
    // The last digit matters: a 32-bit float has steps of 128 at this size and would give back
    // 1'700'000'000.
    TerminalPramsManager::EndTime = 1'700'000'001;
    TerminalPramsManager::BeforeTimeEventDailyPoint = 1'700'000'002;
    TerminalPramsManager::SetWarStartedId(12);
    TerminalPramsManager::SetLastPlayedQuest(7);
    TerminalPramsManager::SetFolderLastClickedIdx(100, 3);
    TerminalPramsManager::PlayQuestSave_SaveData();

    // Resets memory but not the device; without it the checks after loading would pass on the old
    // values.
    TerminalPramsManager::InitLoad(); // the next start of the game
    EXPECT_EQ(TerminalPramsManager::WarId, 0);
    EXPECT_FALSE(TerminalPramsManager::IsWarStartedId(12));
    TerminalPramsManager::Load_SaveData();
    EXPECT_EQ(TerminalPramsManager::DispState, TerminalPramsManager::eDispState::Map);
    EXPECT_EQ(TerminalPramsManager::WarId, 100);
    EXPECT_EQ(TerminalPramsManager::EndTime, 1'700'000'001); // to the second
    EXPECT_EQ(TerminalPramsManager::BeforeTimeEventDailyPoint, 1'700'000'002);
    EXPECT_TRUE(TerminalPramsManager::IsWarStartedId(12));
    // War 12 was started and its text begins with 1, so this fails if ids are matched as parts of
    // a text and not whole.
    EXPECT_FALSE(TerminalPramsManager::IsWarStartedId(1));
    EXPECT_EQ(TerminalPramsManager::LastPlayedQuestId, 7);
    EXPECT_EQ(TerminalPramsManager::GetFolderLastClickedIdx(100), 3);

    TerminalPramsManager::DeleteContinueData();
    TerminalPramsManager::Load_SaveData();
    // Loading leaves a value alone when nothing was saved for it, so the 0 shows that deleting has
    // reset memory as well as the kept keys.
    EXPECT_EQ(TerminalPramsManager::WarId, 0);
    // The 3 comes from the folder choice made for war 100 above; the test never assigns this
    // member itself.
    EXPECT_EQ(TerminalPramsManager::LastSelectQuestIndex, 3); // choices in lists stay
}

TEST(HubPlace, ForgetsWhatANewStartHasInterrupted) {
    TerminalPramsManager::IsPlayEventBoardGameArrivalEffectAuto = true; // after a story over the map
    TerminalPramsManager::IsInvisibleConnectAndLoad(true);
    // None of these three is cleared by a change of scene, so a start after an interruption would
    // still find them set.
    TerminalPramsManager::EventBoardGameSquareIndex = 2; // the answer to his throw was lost
    TerminalPramsManager::ForgetBrokenOff();
    EXPECT_EQ(TerminalPramsManager::EventBoardGameSquareIndex, 0) << "the piece stands where the server has put it";
    EXPECT_FALSE(TerminalPramsManager::IsPlayEventBoardGameArrivalEffectAuto);
    EXPECT_FALSE(TerminalPramsManager::IsInvisibleConnectAndLoad());
}

TEST(HubPlace, ReadsDamagedTextsAsFarAsTheyGo) {
    // Only 5:101 survives: x is no number, 7 has a quest of 0, and 9 has no quest at all.
    preferences().setText("SAVEKEY_QuestRandomGroupList", "5:101,x:3,7:0,9");
    TerminalPramsManager::LoadQuestRandomGroupList();
    ASSERT_EQ(TerminalPramsManager::QuestRandomGroupList->size(), 1u);
    EXPECT_EQ((*TerminalPramsManager::QuestRandomGroupList)[5], 101);

    // Events end with a semicolon and their days are parted by commas. The empty day and the event
    // x are dropped, while 81 stays as an event without days.
    preferences().setText("SAVEKEY_EventRaidDefeatedEffectInfo", "80:1,,2;x:1;81;");
    TerminalPramsManager::LoadEventRaidDefeatedEffectInfo();
    // Day 2 is already there, so it must not be added twice; 82 below is a new event and gets an
    // entry of its own.
    TerminalPramsManager::UpdateEventRaidDefeatedEffectInfo(80, 2);
    TerminalPramsManager::UpdateEventRaidDefeatedEffectInfo(82, 3);
    EXPECT_TRUE(TerminalPramsManager::IsPlayedEventRaidDefeatedEffect(80, 2));
    EXPECT_FALSE(TerminalPramsManager::IsPlayedEventRaidDefeatedEffect(81, 1));
    EXPECT_EQ(TerminalPramsManager::EventRaidDefeatedEffectInfo->ConvertToStringData(), "80:1,2;81:;82:3;");

    // A list that breaks off must leave a message in the log and not stop the loading.
    preferences().setText("SAVEKEY_TerminalConquestInfos", "[{");
    TerminalPramsManager::Load_SaveData();
    EXPECT_NE(takeLog(), "");
}

TEST(HubPlace, ResultsOfABattleSurviveTheEndOfTheGame) {
    auto heroine = make<QuestClearHeroineInfo>();
    heroine->oldUsrSvtData = make<UserServantEntity>();
    // Too large for 32 bits, so an id cut short on the way through the text would show.
    heroine->oldUsrSvtData->id = 1'000'000'000'000;
    heroine->oldUsrSvtData->svtId = 800100;
    heroine->oldUsrSvtData->treasureDeviceLv1 = 2;
    // With -1 as the old rank no rise may be reported after loading, though any real rank is
    // higher.
    heroine->oldFriendShipRank = -1;
    auto reward = make<QuestRewardInfo>();
    reward->objectId = 6;
    TerminalPramsManager::mQuestClearHeroineInfo = heroine;
    TerminalPramsManager::mQuestRewardInfos = {reward};
    TerminalPramsManager::IsQuestClear = TerminalPramsManager::IsPhaseClear = true;
    TerminalPramsManager::eventTowerReward = make<EventTowerReward>();
    TerminalPramsManager::eventTowerReward->eventId = 80;
    TerminalPramsManager::eventPointWinReward = make<EventPointWinReward>(); // an empty one
    TerminalPramsManager::resultEventTowerRewardInfo = {reward};             // of nobody
    TerminalPramsManager::SaveClearDatas();

    // Stands in for the end of the game, but leaves isQuestRewardSetted alone, so that the first
    // load below can be seen to do nothing.
    auto forget = [] {
        TerminalPramsManager::mQuestClearHeroineInfo = nullptr;
        TerminalPramsManager::mQuestRewardInfos = {};
        TerminalPramsManager::IsQuestClear = TerminalPramsManager::IsPhaseClear = TerminalPramsManager::IsAutoResume =
            false;
        TerminalPramsManager::eventTowerReward = nullptr;
    };
    forget();
    TerminalPramsManager::LoadClearDatas();
    EXPECT_FALSE(TerminalPramsManager::IsQuestClear); // what is in memory is newer
    // Lowering the flag is what lets the kept record replace memory.
    TerminalPramsManager::isQuestRewardSetted = false;
    TerminalPramsManager::LoadClearDatas();
    EXPECT_EQ(TerminalPramsManager::mQuestClearHeroineInfo->oldUsrSvtData->id, 1'000'000'000'000);
    EXPECT_EQ(TerminalPramsManager::mQuestClearHeroineInfo->oldUsrSvtData->treasureDeviceLv1, 2);
    EXPECT_FALSE(TerminalPramsManager::mQuestClearHeroineInfo->IsUpFriendShipRank());
    EXPECT_EQ(TerminalPramsManager::mQuestRewardInfos[0]->objectId, 6);
    EXPECT_EQ(TerminalPramsManager::eventTowerReward->eventId, 80);
    // The helper above doesn't clear this member or the next, so their being empty is the work of
    // saving and loading.
    EXPECT_FALSE(TerminalPramsManager::eventPointWinReward);
    EXPECT_FALSE(TerminalPramsManager::resultEventTowerRewardInfo);
    // IsAutoResume was never saved as true here; loading results raises it, so that the hub goes
    // back to show them.
    EXPECT_TRUE(TerminalPramsManager::IsQuestClear && TerminalPramsManager::IsAutoResume);

    forget();
    // The list breaks off inside its first entry. The record must go, or each later start would
    // meet the same damage.
    preferences().setText(ClearData::SAVEKEY_CLEAR_REWARD_DISP, R"({"questClear":true,"questRewardInfos":[{]})");
    TerminalPramsManager::LoadClearDatas();
    EXPECT_NE(takeLog(), "");
    EXPECT_FALSE(preferences().has(ClearData::SAVEKEY_CLEAR_REWARD_DISP));
}

TEST(HubPlace, MovesInAHurryWhenItReturnsByItself) {
    TerminalPramsManager::IsAutoOpenMasterMission(true);
    EXPECT_TRUE(TerminalPramsManager::IsAuto());
    // The hurried time is a matter of two frames, about 0.07 seconds at 30 frames a second.
    EXPECT_LT(TerminalPramsManager::GetIntpTime_AutoResume(0.3f), 0.1f);
    // Going back to a folder takes the full time even while IsAutoResume is still set.
    TerminalPramsManager::IsMapReturnFolder = true;
    EXPECT_EQ(TerminalPramsManager::GetIntpTime_AutoResume(0.3f), 0.3f);
    TerminalPramsManager::AutoOff();
    EXPECT_FALSE(TerminalPramsManager::IsAuto() || TerminalPramsManager::IsAutoOpenMasterMission());
}

TEST(HubPlace, TakesWhatABattleHasChanged) {
    TestPlayer player;
    // These rows are the state after the battle and must be in place first, since the replies
    // below carry only the state before it.
    player.rows(R"("mstWar":[{"id":1,"lastQuestId":7,"flag":32}],"mstQuest":[{"id":7}],
        "userQuest":[{"userId":100,"questId":7,"questPhase":3,"clearNum":1}],
        "userSvt":[{"id":5,"userId":100,"svtId":70,"limitCount":2,"lv":60,"dispLimitCount":4}],
        "userSvtCollection":[{"userId":100,"svtId":70,"friendshipRank":3}],
        "mstEventDetail":[{"eventId":80,"flag":128,"eventGaugeType":2}],"mstQuestGroup":[{"questId":7,"type":1,"groupId":80}],
        "mstEventRaid":[{"eventId":80,"day":1,"groupIndex":1},{"eventId":80,"day":2,"groupIndex":1},{"eventId":80,"day":3,"groupIndex":1}],
        "mstQuestRelease":[{"questId":7,"type":27,"targetId":80,"value":2},{"questId":7,"type":27,"targetId":80,"value":3}])");
    auto receive = [](const char* result, bool isWin = true) {
        TerminalPramsManager::ReceiveQuestEndResultInfo(
            JsonManager::DeserializeArray<QuestEndResult>(std::string("[") + result + "]"), isWin);
    };
    // Cleared so that the 7 expected below has to come from the reply's old quest row.
    TerminalPramsManager::QuestId = 0;
    receive(R"({"eventId":80,"oldUserQuest":[{"userId":100,"questId":7,"questPhase":2}],"rewardInfos":[],
                "oldUserSvt":[{"id":5,"svtId":70,"limitCount":1,"lv":50}],
                "oldUserSvtCollection":[{"userId":100,"svtId":70,"friendshipRank":2}],
                "raceResult":{"termId":1},"warClearReward":[{"giftId":9}]})");
    // Phases went from 2 to 3 and clears from none to 1, and quest 7 is the last of war 1, so
    // phase, quest and war all count as cleared. PhaseCnt keeps the old 2.
    EXPECT_EQ(TerminalPramsManager::QuestId, 7);
    EXPECT_EQ(TerminalPramsManager::PhaseCnt, 2);
    EXPECT_TRUE(TerminalPramsManager::IsPhaseClear && TerminalPramsManager::IsQuestClear &&
                TerminalPramsManager::IsWarClear);
    // An empty list in the reply ends up as no list, so the hub has nothing to show.
    EXPECT_FALSE(TerminalPramsManager::mQuestRewardInfos);
    EXPECT_EQ(TerminalPramsManager::mQuestClearHeroineInfo->oldUsrSvtData->limitCount, 1);
    // The old row in the reply lacks this field, so it is filled from the present row, while
    // limitCount keeps its old 1 against the present 2.
    EXPECT_EQ(TerminalPramsManager::mQuestClearHeroineInfo->oldUsrSvtData->dispLimitCount, 4);
    EXPECT_TRUE(TerminalPramsManager::mQuestClearHeroineInfo->isChangeLimitcnt);
    EXPECT_EQ(TerminalPramsManager::mQuestClearHeroineInfo->oldFriendShipRank, 2);
    // The quest's releases name days 2 and 3 of event 80, and the later one wins.
    EXPECT_EQ(TerminalPramsManager::clearBattleRaidId, 3); // the last of the days on which its boss stands
    // The reply gives only a term; the quest is added from the battle.
    EXPECT_EQ(TerminalPramsManager::eventRaceBoost->questId, 7);
    EXPECT_EQ(preferences().getText(TerminalPramsManager::AFTER_ACTION_QUEST_KEY), "7,2,True,True");

    receive(R"({"oldUserQuest":[{"userId":100,"questId":7,"questPhase":3,"clearNum":1}]})");
    // Neither phases nor clears have grown this time, yet a won battle still counts as a cleared
    // phase.
    EXPECT_TRUE(TerminalPramsManager::IsPhaseClear);
    EXPECT_FALSE(TerminalPramsManager::IsQuestClear);              // it had been cleared before
    EXPECT_EQ(TerminalPramsManager::warClearReward[0]->giftId, 9); // stays until it was shown
    receive(R"({"resultDispFlag":256,"oldUserEventSuperBoss":[{"userId":100,"superBossId":4}]})", false);
    EXPECT_FALSE(TerminalPramsManager::IsPhaseClear);
    // The old bosses are taken over even when the battle was lost.
    EXPECT_EQ(TerminalPramsManager::oldSuperBoss[0]->superBossId, 4);
}
