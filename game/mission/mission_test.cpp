/*
 * Tests how far a mission has come by its conditions, and when banners with news wait, leave and
 * return. The first test fills a condition table and asks MissionInfoMaker. The others work on the
 * manager behind MissionNotifyManager::Instance(), first through its pauses alone, then with real
 * banners in a hub that runs frame by frame. The banner tests call Reboot() so that their news
 * doesn't linger in the manager.
 */
#include "game/common/format_text.h"
#include "game/common/tutorial_flag.h"
#include "game/masterdata/tables/event/event_mission.h"
#include "game/masterdata/tables/shop/gift.h"
#include "game/masterdata/test_tables.h"
#include "game/mission/mission_info_maker.h"
#include "game/mission/mission_notify_component.h"
#include "game/mission/mission_notify_manager.h"
#include "game/ui/common/test_hub.h"
#include "game/userdata/test_player.h"
#include <gtest/gtest.h>

namespace game {
// Conditions are written as level, group and whether they are met; a level is reached when one group is whole.
TEST(Missions, AreAsFarAsTheirConditionsSay) {
    using Maker = MissionInfoMaker;
    using Level = Maker::Level;
    using Status = Maker::ProgStatus;
    struct Condition {
        int32_t level, group;
        bool isMet;
    };
    // `isNow` and `ignoresStart` go straight to the maker. For example, with {4,1,true},
    // {4,1,false}, {4,2,false} neither group of level 4 is whole, so the level stays at START,
    // which means PROGRESS while `isNow` holds and END otherwise. In the row after those two,
    // group 2 is whole, and that alone gives CLEAR.
    struct Case {
        std::vector<Condition> conditions;
        bool isNow, ignoresStart;
        Level level;
        Status status;
    } cases[] = {
        {{}, true, false, Level::CLEAR, Status::CLEAR},
        {{{2, 1, false}, {4, 1, true}}, true, false, Level::REGIST, Status::LOCK},
        {{{2, 1, true}, {3, 1, false}, {4, 1, true}}, true, false, Level::OPEN_CONDITION, Status::NOSTART},
        {{{3, 1, false}, {4, 1, true}}, false, true, Level::CLEAR, Status::CLEAR},
        {{{3, 1, false}, {4, 1, true}}, true, true, Level::OPEN_CONDITION, Status::NOSTART},
        {{{4, 1, true}, {4, 1, false}, {4, 2, false}}, true, false, Level::START, Status::PROGRESS},
        {{{4, 1, true}, {4, 1, false}, {4, 2, false}}, false, false, Level::START, Status::END},
        {{{4, 1, false}, {4, 2, true}}, true, false, Level::CLEAR, Status::CLEAR},
        {{{3, 1, true}}, true, false, Level::NONE, Status::LOCK},
    };
    for (auto& c : cases) {
        // New tables for each case, so that rows of the case before can't count.
        TestTables tables;
        std::string rows;
        int32_t id = 0;
        for (auto& condition : c.conditions) {
            constexpr int32_t QuestClear = 1; // of a quest that nobody has cleared, or of none
            // Doubled braces come out as single ones. A met condition wants 0 and names no quest;
            // an unmet one wants 1 and names quest 1. The running id keeps the rows of a case
            // apart.
            rows += (rows.empty() ? "" : ",") +
                    formatText("{{\"missionId\":7,\"missionTargetId\":80,\"id\":{0},\"missionProgressType\":{1},"
                               "\"condGroup\":{2},\"condType\":{3},\"targetNum\":{4},\"targetIds\":[{5}]}}",
                               ++id, condition.level, condition.group, QuestClear, condition.isMet ? 0 : 1,
                               condition.isMet ? "" : "1");
        }
        tables.fill<EventMissionConditionMaster>("[" + rows + "]");
        // 80 and 7 are the missionTargetId and missionId written into the rows above, in that
        // order.
        auto level = Maker::GetMissionProgressType(80, 7, c.isNow, c.ignoresStart);
        // The rows are printed on failure, since the line number is the same for all cases.
        EXPECT_EQ(level, c.level) << rows;
        EXPECT_EQ(Maker::GetProgStatus(80, 7, level, c.isNow), c.status) << rows;
    }
}

TEST(Missions, APauseEndsWithItsHolderAndNeverAnothers) {
    auto& news = MissionNotifyManager::Instance();
    // On the heap, so that it can end in the middle of the test, after `later` has begun.
    auto first = std::make_unique<MissionNotifyPause>();
    {
        MissionNotifyPause second;
        EXPECT_TRUE(news.IsPause());
    }
    // The inner pause is gone, and the count has dropped from two to one, not to none.
    EXPECT_TRUE(news.IsPause());
    news.CancelPause();
    // Begun after the cancelling, so it remembers a newer count of cancels than `first` does. Were
    // `first` to end a pause all the same, it would take this one away.
    MissionNotifyPause later;
    first.reset(); // it was cancelled: the later one isn't its own
    EXPECT_TRUE(news.IsPause());
}

// No frame runs here, so the pause has to begin and end within the very calls that add the hold
// and hide the window.
TEST(Missions, NewsWaitWhileAWindowIsOpen) {
    auto& news = MissionNotifyManager::Instance();
    auto& window = world().addRoot(new GameObject("window"));
    window.ensure<MissionNotifyHold>();
    EXPECT_TRUE(news.IsPause());
    window.isActive(false);
    EXPECT_FALSE(news.IsPause());
}

TEST_F(HubTest, ABannerMakesRoomForAWindowAndComesAgainUnread) {
    TestPlayer player;
    player.rows(R"("userGame":[{"userId":100,"name":"旅人"}])");
    TutorialFlag::Set(TutorialFlag::Id::TUTORIAL_LABEL_END);
    auto& news = MissionNotifyManager::Instance();
    auto isSeen = [&] { return hub.gameObject().getBelow<MissionNotifyComponent>() != nullptr; };
    // Empty news will do, since this test asks only whether a banner is there.
    news.RequestDisp(make<MissionNotifyDispInfo>());
    frames(0.8);
    EXPECT_TRUE(isSeen());
    {
        MissionNotifyPause window;
        // Long enough for the banner to leave, but it had stood too briefly to count as read, so
        // it is expected again below.
        frames(0.5);
        EXPECT_FALSE(isSeen());
    }
    frames(1.8);
    EXPECT_TRUE(isSeen());
    {
        MissionNotifyPause window; // by now he has read it
        frames(0.5);
    }
    // The pause is over by now, so a missing banner means that it was read, not that it is held
    // back.
    frames();
    EXPECT_FALSE(isSeen());
    news.Reboot();
}

TEST_F(HubTest, ABannersWordsLeaveTheirPlaceToTheReward) {
    TestPlayer player;
    TestTables tables;
    player.rows(R"("userGame":[{"userId":100,"name":"旅人"}])");
    tables.fill<EventMissionMaster>(
        R"([{"id":1,"type":1,"flag":16,"giftId":5},{"id":2,"type":2,"flag":16,"giftId":5}])");
    tables.fill<GiftMaster>(R"([{"id":5,"type":2,"objectId":1,"num":3}])");
    TutorialFlag::Set(TutorialFlag::Id::TUTORIAL_LABEL_END);
    // Mission 1 has type 1 and mission 2 has type 2, and the banner writes their names into
    // different labels. Both lead to gift 5, so both must leave room for a reward.
    for (int32_t mission : {1, 2}) {
        auto news = make<MissionNotifyDispInfo>();
        news->eventMissionId = mission;
        // Long on purpose: a short text would fit beside the reward without being shrunk or cut.
        news->message = "在祭典的夜晚與三位不同職階的夥伴一起通關「星之祭」十次以上，並且全員生還";
        news->progressTo = news->condition = 1;
        MissionNotifyManager::Instance().RequestDisp(news);
        frames();
        auto banner = hub.gameObject().getBelow<MissionNotifyComponent>();
        // Stops the test here, because the lines below follow the pointer.
        ASSERT_TRUE(banner);
        EXPECT_TRUE(banner->rewardMessage->isActive());
        auto& words = mission == 1 ? *banner->missionNameLabel : *banner->masterMissionNameLabel;
        EXPECT_LE(words.printedSize().x, MissionNotifyComponent::MISSION_NAME_SIZE_WITH_ITEM);
        // Clears the first banner away, so that the next round finds its own.
        MissionNotifyManager::Instance().Reboot();
        frames();
    }
}
}
