#include "engine/core/test_log.h"
#include "engine/device/preferences.h"
#include "game/quest/clear_data.h"
#include "game/quest/terminal_prams_manager.h"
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
