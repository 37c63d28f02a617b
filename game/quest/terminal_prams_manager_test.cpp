#include "engine/core/test_log.h"
#include "engine/device/preferences.h"
#include "game/quest/clear_data.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/userdata/test_player.h"
#include "game/userdata/user_event.h"
#include "game/userdata/user_servant.h"
#include <gtest/gtest.h>

using namespace game;
using Store = TerminalPramsManager;
static engine::Preferences& preferences() { return engine::Preferences::plain(); }

TEST(HubPlace, LastsAsLongAsItIsKept) {
    Store::DispState = Store::eDispState::Map;
    Store::WarId = 100;
    Store::EndTime = 1'700'000'001;
    Store::BeforeTimeEventDailyPoint = 1'700'000'002;
    Store::SetWarStartedId(12);
    Store::SetLastPlayedQuest(7);
    Store::SetFolderLastClickedIdx(100, 3);
    Store::PlayQuestSave_SaveData();

    Store::InitLoad(); // the next start of the game
    EXPECT_EQ(Store::WarId, 0);
    EXPECT_FALSE(Store::IsWarStartedId(12));
    Store::Load_SaveData();
    EXPECT_EQ(Store::DispState, Store::eDispState::Map);
    EXPECT_EQ(Store::WarId, 100);
    EXPECT_EQ(Store::EndTime, 1'700'000'001); // to the second
    EXPECT_EQ(Store::BeforeTimeEventDailyPoint, 1'700'000'002);
    EXPECT_TRUE(Store::IsWarStartedId(12));
    EXPECT_FALSE(Store::IsWarStartedId(1));
    EXPECT_EQ(Store::LastPlayedQuestId, 7);
    EXPECT_EQ(Store::GetFolderLastClickedIdx(100), 3);

    Store::DeleteContinueData();
    Store::Load_SaveData();
    EXPECT_EQ(Store::WarId, 0);
    EXPECT_EQ(Store::LastSelectQuestIndex, 3); // choices in lists stay
}

TEST(HubPlace, ReadsDamagedTextsAsFarAsTheyGo) {
    preferences().setText("SAVEKEY_QuestRandomGroupList", "5:101,x:3,7:0,9");
    Store::LoadQuestRandomGroupList();
    ASSERT_EQ(Store::QuestRandomGroupList->size(), 1u);
    EXPECT_EQ((*Store::QuestRandomGroupList)[5], 101);

    preferences().setText("SAVEKEY_EventRaidDefeatedEffectInfo", "80:1,,2;x:1;81;");
    Store::LoadEventRaidDefeatedEffectInfo();
    Store::UpdateEventRaidDefeatedEffectInfo(80, 2);
    Store::UpdateEventRaidDefeatedEffectInfo(82, 3);
    EXPECT_TRUE(Store::IsPlayedEventRaidDefeatedEffect(80, 2));
    EXPECT_FALSE(Store::IsPlayedEventRaidDefeatedEffect(81, 1));
    EXPECT_EQ(Store::EventRaidDefeatedEffectInfo->ConvertToStringData(), "80:1,2;81:;82:3;");

    preferences().setText("SAVEKEY_TerminalConquestInfos", "[{");
    Store::Load_SaveData();
    EXPECT_NE(takeLog(), "");
}

TEST(HubPlace, ResultsOfABattleSurviveTheEndOfTheGame) {
    auto heroine = make<QuestClearHeroineInfo>();
    heroine->oldUsrSvtData = make<UserServantEntity>();
    heroine->oldUsrSvtData->id = 1'000'000'000'000;
    heroine->oldUsrSvtData->svtId = 800100;
    heroine->oldUsrSvtData->treasureDeviceLv1 = 2;
    heroine->oldFriendShipRank = -1;
    auto reward = make<QuestRewardInfo>();
    reward->objectId = 6;
    Store::mQuestClearHeroineInfo = heroine;
    Store::mQuestRewardInfos = {reward};
    Store::IsQuestClear = Store::IsPhaseClear = true;
    Store::eventTowerReward = make<EventTowerReward>();
    Store::eventTowerReward->eventId = 80;
    Store::eventPointWinReward = make<EventPointWinReward>(); // an empty one
    Store::resultEventTowerRewardInfo = {reward};             // of nobody
    Store::SaveClearDatas();

    auto forget = [] {
        Store::mQuestClearHeroineInfo = nullptr;
        Store::mQuestRewardInfos = {};
        Store::IsQuestClear = Store::IsPhaseClear = Store::IsAutoResume = false;
        Store::eventTowerReward = nullptr;
    };
    forget();
    Store::LoadClearDatas();
    EXPECT_FALSE(Store::IsQuestClear); // what is in memory is newer
    Store::isQuestRewardSetted = false;
    Store::LoadClearDatas();
    EXPECT_EQ(Store::mQuestClearHeroineInfo->oldUsrSvtData->id, 1'000'000'000'000);
    EXPECT_EQ(Store::mQuestClearHeroineInfo->oldUsrSvtData->treasureDeviceLv1, 2);
    EXPECT_FALSE(Store::mQuestClearHeroineInfo->IsUpFriendShipRank());
    EXPECT_EQ(Store::mQuestRewardInfos[0]->objectId, 6);
    EXPECT_EQ(Store::eventTowerReward->eventId, 80);
    EXPECT_FALSE(Store::eventPointWinReward);
    EXPECT_FALSE(Store::resultEventTowerRewardInfo);
    EXPECT_TRUE(Store::IsQuestClear && Store::IsAutoResume);

    forget();
    preferences().setText(ClearData::SAVEKEY_CLEAR_REWARD_DISP, R"({"questClear":true,"questRewardInfos":[{]})");
    Store::LoadClearDatas();
    EXPECT_NE(takeLog(), "");
    EXPECT_FALSE(preferences().has(ClearData::SAVEKEY_CLEAR_REWARD_DISP));
}

TEST(HubPlace, MovesInAHurryWhenItReturnsByItself) {
    Store::IsAutoOpenMasterMission(true);
    EXPECT_TRUE(Store::IsAuto());
    EXPECT_LT(Store::GetIntpTime_AutoResume(0.3f), 0.1f);
    Store::IsMapReturnFolder = true;
    EXPECT_EQ(Store::GetIntpTime_AutoResume(0.3f), 0.3f);
    Store::AutoOff();
    EXPECT_FALSE(Store::IsAuto() || Store::IsAutoOpenMasterMission());
}

TEST(HubPlace, TakesWhatABattleHasChanged) {
    TestPlayer player;
    player.rows(R"("mstWar":[{"id":1,"lastQuestId":7,"flag":32}],"mstQuest":[{"id":7}],
        "userQuest":[{"userId":100,"questId":7,"questPhase":3,"clearNum":1}],
        "userSvt":[{"id":5,"userId":100,"svtId":70,"limitCount":2,"lv":60,"dispLimitCount":4}],
        "userSvtCollection":[{"userId":100,"svtId":70,"friendshipRank":3}],
        "mstEventDetail":[{"eventId":80,"flag":128,"eventGaugeType":2}],"mstQuestGroup":[{"questId":7,"type":1,"groupId":80}],
        "mstEventRaid":[{"eventId":80,"day":1,"groupIndex":1},{"eventId":80,"day":2,"groupIndex":1},{"eventId":80,"day":3,"groupIndex":1}],
        "mstQuestRelease":[{"questId":7,"type":27,"targetId":80,"value":2},{"questId":7,"type":27,"targetId":80,"value":3}])");
    auto receive = [](const char* result, bool isWin = true) {
        Store::ReceiveQuestEndResultInfo(JsonManager::DeserializeArray<QuestEndResult>(std::string("[") + result + "]"),
                                         isWin);
    };
    Store::QuestId = 0;
    receive(R"({"eventId":80,"oldUserQuest":[{"userId":100,"questId":7,"questPhase":2}],"rewardInfos":[],
                "oldUserSvt":[{"id":5,"svtId":70,"limitCount":1,"lv":50}],
                "oldUserSvtCollection":[{"userId":100,"svtId":70,"friendshipRank":2}],
                "raceResult":{"termId":1},"warClearReward":[{"giftId":9}]})");
    EXPECT_EQ(Store::QuestId, 7);
    EXPECT_EQ(Store::PhaseCnt, 2);
    EXPECT_TRUE(Store::IsPhaseClear && Store::IsQuestClear && Store::IsWarClear);
    EXPECT_FALSE(Store::mQuestRewardInfos);
    EXPECT_EQ(Store::mQuestClearHeroineInfo->oldUsrSvtData->limitCount, 1);
    EXPECT_EQ(Store::mQuestClearHeroineInfo->oldUsrSvtData->dispLimitCount, 4);
    EXPECT_TRUE(Store::mQuestClearHeroineInfo->isChangeLimitcnt);
    EXPECT_EQ(Store::mQuestClearHeroineInfo->oldFriendShipRank, 2);
    EXPECT_EQ(Store::clearBattleRaidId, 3); // the last of the days on which its boss stands
    EXPECT_EQ(Store::eventRaceBoost->questId, 7);
    EXPECT_EQ(preferences().getText(Store::AFTER_ACTION_QUEST_KEY), "7,2,True,True");

    receive(R"({"oldUserQuest":[{"userId":100,"questId":7,"questPhase":3,"clearNum":1}]})");
    EXPECT_TRUE(Store::IsPhaseClear);
    EXPECT_FALSE(Store::IsQuestClear);              // it had been cleared before
    EXPECT_EQ(Store::warClearReward[0]->giftId, 9); // stays until it was shown
    receive(R"({"resultDispFlag":256,"oldUserEventSuperBoss":[{"userId":100,"superBossId":4}]})", false);
    EXPECT_FALSE(Store::IsPhaseClear);
    EXPECT_EQ(Store::oldSuperBoss[0]->superBossId, 4);
}
