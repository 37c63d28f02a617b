// What events add to the screens, and the quests and states that they are about.
#include "game/common/format_text.h"
#include "game/masterdata/tables/event/event.h"
#include "game/masterdata/tables/event/event_bulletin_board.h"
#include "game/masterdata/tables/event/event_campaign.h"
#include "game/masterdata/tables/event/event_campaign_release.h"
#include "game/masterdata/tables/event/event_item_display.h"
#include "game/masterdata/tables/event/event_quest.h"
#include "game/masterdata/tables/event/event_status.h"
#include "game/masterdata/tables/event/event_ui.h"
#include "game/masterdata/tables/quest/quest.h"
#include "game/masterdata/test_tables.h"
#include "game/userdata/user_event.h"
#include "game/userdata/user_quest.h"
#include <gtest/gtest.h>

using namespace game;

namespace {
// GoogleTest builds a new fixture for each test, so the user's quests are filled in afresh before
// every body, and a test adds just the tables that it asks about.
struct EventScreens : testing::Test, TestTables {
    EventScreens() { // quest 7 is cleared, 9 is not
        // formatText replaces the numbered braces and leaves those of the JSON alone, which is how
        // the rows can hold run-time values such as the user's id or the server's time.
        auto row = R"([{"userId":{0},"questId":7,"questPhase":1,"clearNum":1}])";
        fill<UserQuestMaster>(formatText(row, userId()));
    }
};
// Writes a space after each id, the last included, so expected texts end with one and no rows give
// an empty text.
template<class Rows> std::string ids(const Rows& rows) {
    std::string all;
    for (auto& row : rows) all += std::to_string(row->id) + " ";
    return all;
}
// Pieces of a row, without braces, to be put into the conditions below: this one holds because the
// fixture clears quest 7, the next fails because it leaves out quest 9.
constexpr const char* Cleared = R"("condType":1,"condTargetId":7)";
constexpr const char* NotCleared = R"("condType":1,"condTargetId":9)";
}

TEST_F(EventScreens, TheHighestReleasedVariantOfAnElementShows) {
    // Element 1 comes in three variants under one id, told apart by priority. Elements 3 and 4 are
    // there to be left out, one for its war and one for its event.
    auto& elements = fill<EventUiMaster>(R"([
        {"id":1,"priority":1,"eventId":5,"warId":1,"mapId":1,"imageId":1},
        {"id":2,"priority":1,"eventId":5,"dispAreaFlag":8,"objectType":2,"spotIds":[40]},
        {"id":1,"priority":2,"eventId":5,"warId":1,"mapId":1},{"id":1,"priority":3,"eventId":5,"warId":1,"mapId":1},
        {"id":3,"eventId":5,"warId":2,"mapId":1},{"id":4,"eventId":6,"dispAreaFlag":2}])");
    // Variant 3 waits; variant 2 has one group that holds beside one that doesn't.
    fill<EventUiReleaseMaster>(formatText(R"([{"eventUiId":1,"priority":3,"idx":1,{1}},
        {"eventUiId":1,"priority":2,"idx":1,"condGroup":1,{0}},{"eventUiId":1,"priority":2,"idx":2,"condGroup":1,{1}},
        {"eventUiId":1,"priority":2,"idx":3,"condGroup":2,{0}}])",
                                          Cleared, NotCleared));
    // Variant 3 asks for quest 9 and fails. Variant 2 fails in group 1, which asks for both
    // quests, but holds in group 2, so it beats variant 1, which asks for nothing.
    auto shown = elements.getDispList(5, 1, 1);
    EXPECT_EQ(ids(shown), "1 2 ");
    EXPECT_EQ(shown[0]->priority, 2);
    // Spot 40 is listed by element 2 and 41 by none, so the answer hangs on the spot alone.
    EXPECT_TRUE(elements.IsDispEventUIForSpot(5, 1, 1, 40));
    EXPECT_FALSE(elements.IsDispEventUIForSpot(5, 1, 1, 41));
    EXPECT_EQ(ids(elements.getDispList(5, 9, 9)), "2 "); // only the map's own elements need the map
}

TEST_F(EventScreens, ItemsInGroups) {
    // Rows 4, 5 and 7 each miss the terminal for one reason: a condition on quest 9, a closing
    // time already past, another screen. Row 2 also names condition 77, which has no row and so
    // doesn't hold it back.
    auto& displays = fill<EventItemDisplayMaster>(formatText(R"([
        {"id":1,"eventId":5,"screenFlag":2,"groupIndex":1,"priority":1,"closedAt":{0}},
        {"id":2,"eventId":5,"screenFlag":18,"groupIndex":2,"priority":3,"closedAt":{0},"conditionDetailIds":[1,77]},
        {"id":3,"eventId":5,"screenFlag":16,"groupIndex":1,"priority":2,"closedAt":{0}},
        {"id":4,"eventId":5,"screenFlag":16,"groupIndex":1,"closedAt":{0},"conditionDetailIds":[2]},
        {"id":5,"eventId":5,"screenFlag":16,"groupIndex":1,"closedAt":{1}},
        {"id":6,"eventId":6,"screenFlag":16,"groupIndex":3,"priority":9,"closedAt":{0}},
        {"id":7,"eventId":5,"screenFlag":8,"closedAt":{0}}])",
                                                             serverTime() + 100, serverTime() - 1));
    fill<EventItemDisplayReleaseMaster>(R"([{"id":1,"condType":1,"targetId":7},{"id":2,"condType":1,"targetId":9}])");
    fill<EventItemDisplayGroupMaster>(R"([{"eventId":5,"groupIndex":1,"priority":4}])");
    using Screen = EventItemDisplayMaster::Screen;
    // Priorities 3, 2 and 1 give the order. Row 1 has only 2 in its screenFlag and row 3 only 16,
    // yet both show on the terminal.
    EXPECT_EQ(ids(displays.GetListByEventIdAndScreenFlag(5, Screen::TERMINAL, false)), "2 3 1 ");
    // At the top of the terminal the event no longer matters, so row 6 of event 6 joins and leads
    // with priority 9.
    EXPECT_EQ(ids(displays.GetListByEventIdAndScreenFlag(5, Screen::TERMINAL, true)), "6 2 3 1 ");
    EXPECT_EQ(ids(displays.GetListByEventIdAndScreenFlag(5, Screen::EVENT_SHOP, false)), "7 ");
    auto groups = displays.GetGroupItemLists(5, Screen::TERMINAL, true);
    // Ends the test here if the count is wrong, as the next line would read past the end.
    ASSERT_EQ(groups.size(), 3u);
    // Group 1 leads through its priority of 4, though its items rank below 2 and 6. Groups 2 and 3
    // have no row of their own, tie at 0 and fall back on the event, 5 before 6.
    EXPECT_EQ(ids(groups[0]) + "/" + ids(groups[1]) + "/" + ids(groups[2]), "3 1 /2 /6 ");
}

TEST_F(EventScreens, MessagesOfABoard) {
    auto& board =
        fill<EventBulletinBoardMaster>(R"([{"id":1,"eventId":5,"message":"a"},{"id":2,"eventId":5,"message":"b"},
                                                     {"id":3,"eventId":6,"message":"c"}])");
    // Message 1 and the only message of event 6 wait for quest 9; message 2 has no condition and
    // is available at once.
    fill<EventBulletinBoardReleaseMaster>(
        formatText(R"([{"bulletinBoardId":1,{0}},{"bulletinBoardId":3,{0}}])", NotCleared));
    EXPECT_EQ(board.GetAvailableMessages(5), List<std::string>{"b"});
    EXPECT_TRUE(board.GetAvailableMessages(6)); // a board without messages
    // No row names event 7, so the list itself is absent, unlike the empty one above.
    EXPECT_FALSE(board.GetAvailableMessages(7));
}

TEST_F(EventScreens, CampaignsForAQuest) {
    // Event 3 differs by its type, 12, and event 4 by having finished long ago; neither may turn
    // up among the campaigns of quest 7.
    fill<EventMaster>(formatText(R"([{"id":1,"type":7,"openType":1,"finishedAt":{0}},
        {"id":2,"type":7,"openType":1,"finishedAt":{0}},{"id":3,"type":12,"openType":1,"finishedAt":{0}},
        {"id":4,"type":7,"openType":1,"finishedAt":1}])",
                                 serverTime() + 100));
    auto& quests =
        fill<EventQuestMaster>(R"([{"eventId":2,"questId":7,"phase":2},{"eventId":1},{"eventId":1,"questId":7},
        {"eventId":3,"questId":7},{"eventId":4,"questId":7}])");
    // Event 1 has two rows but is listed once; event 2 is bound to phase 2 and joins only in the
    // next check.
    EXPECT_EQ(ids(quests.GetEnabledEventCampaignForQuest(7, 1, 0)), "1 ");
    EXPECT_EQ(ids(quests.GetEnabledEventCampaignForQuest(7, 2, 0)), "1 2 ");
    EXPECT_EQ(quests.getData(7, 12)->eventId, 3);
    // Type 0 takes an event of any type, here that of the first row for quest 7.
    EXPECT_EQ(quests.getData(7, 0)->eventId, 2);
    EXPECT_FALSE(quests.getData(8, 0));

    // Half the cost always, and a fixed one for the first time.
    fill<QuestMaster>(R"([{"id":7,"consumeType":1},{"id":8,"consumeType":2}])");
    // Fills in event 1's campaign as given, beside a constant one of event 2 that leaves 500
    // thousandths of the cost.
    auto campaigns = [&](const char* ofEvent1) {
        fill<EventCampaignMaster>(formatText(R"([{"eventId":1,{0}},
            {"eventId":2,"target":12,"calcType":2,"value":500}])",
                                             ofEvent1));
    };
    campaigns(R"("target":25,"calcType":3,"value":3)");
    // No campaign here has the value -1, so it shows whether the call wrote to `fixed`.
    int32_t fixed = -1;
    // With false as third argument the fixed cost of event 1 is passed over, and only the 500 of
    // event 2 remains; with true the 3 wins and is written to `fixed` too.
    EXPECT_EQ(QuestEntity::GetCampaignCostCalcValue(7, 2, false, fixed), 500);
    EXPECT_EQ(fixed, -1);
    EXPECT_EQ(QuestEntity::GetCampaignCostCalcValue(7, 2, true, fixed), 3);
    EXPECT_EQ(fixed, 3);
    EXPECT_EQ(QuestEntity::GetCampaignCostCalcValue(8, 2, true, fixed), 0); // costs no action points
}

TEST_F(EventScreens, CampaignsWaitForWhatTheirFirstGroupAsks) {
    auto& releases = fill<EventCampaignReleaseMaster>(formatText(R"([{"eventId":1,"target":2,"idx":1,"condGroup":1,{1}},
        {"eventId":3,"target":2,"idx":1,"condGroup":1,{1}},{"eventId":3,"target":2,"idx":2,"condGroup":2,{0}}])",
                                                                 Cleared, NotCleared));
    EXPECT_FALSE(releases.isRelease(1, 2));
    // Group 1 waits for quest 9, but group 2 asks only for quest 7, and one group that holds is
    // enough.
    EXPECT_TRUE(releases.isRelease(3, 2));
    EXPECT_TRUE(releases.isRelease(4, 2)); // asks for nothing
}

TEST_F(EventScreens, TheStateOfAnEventIsThePlayers) {
    auto& states =
        fill<EventStatusMaster>(R"([{"eventId":5,"statusId":1,"status":5},{"eventId":5,"statusId":2,"status":130}])");
    // The table has states for event 5, but the player has no row for the event yet, so none is
    // current.
    EXPECT_FALSE(states.getNowEntity(5));
    fill<UserEventMaster>(formatText(R"([{"userId":{0},"eventId":5,"flag":2}])", userId()));
    auto now = states.getNowEntity(5);
    ASSERT_TRUE(now);
    EXPECT_TRUE(now->IsNight() && !now->IsScenario());
    EXPECT_EQ(now->GetDay(), 6);

    // Quest 9 has the higher priority, 2 against 1, but its script puts 0 in that place while it
    // isn't cleared, which sends it behind quest 7.
    auto& quests = fill<EventStatusQuestMaster>(R"([{"eventId":5,"statusId":2,"priority":1,"questId":7},
        {"eventId":5,"statusId":2,"priority":2,"questId":9,"script":{"notClearPriority":0}}])");
    auto ordered = quests.getEntityFromId(5, 2);
    ASSERT_EQ(ordered.size(), 2u);
    EXPECT_EQ(ordered[0]->questId, 7); // quest 9 stands back until it is cleared
}
