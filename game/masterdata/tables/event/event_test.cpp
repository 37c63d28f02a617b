// When events are open, what they offer, and which of their campaigns belong together.
#include "game/common/format_text.h"
#include "game/common/signed_in.h"
#include "game/masterdata/tables/event/event.h"
#include "game/masterdata/tables/event/event_add.h"
#include "game/masterdata/tables/event/event_campaign.h"
#include "game/masterdata/tables/event/event_detail.h"
#include "game/masterdata/tables/event/event_filter.h"
#include "game/masterdata/tables/event/event_raid.h"
#include "game/masterdata/tables/event/event_up_val_info.h"
#include "game/masterdata/test_tables.h"
#include <gtest/gtest.h>

using namespace game;
// Far beyond the present clock in seconds, and above what 32 bits hold, so it also needs the
// 64-bit time fields.
static constexpr int64_t Forever = 9'000'000'000;

// Joins the ids in list order with a space after each, so one string comparison checks both
// content and order.
template<class Rows> static std::string ids(const Rows& rows) {
    std::string all;
    for (auto& row : rows) all += std::to_string(row->id) + " ";
    return all;
}

// Open type 1 runs from 100 to 100000, the start included and the end not. Type 2 repeats: 2 hours
// open and 1 closed make a cycle of 10800 seconds, so 7301 falls in the gap and 10900 begins the
// second cycle with 7200 left.
TEST(Events, TimeLeft) {
    struct {
        int32_t openType, openHours, intervalHours;
        int64_t at, rest;
    } cases[] = {{1, 0, 0, 99, 0},       {1, 0, 0, 100, 99900}, {1, 0, 0, 100000, 0}, {1, 0, 0, 100001, 0},
                 {2, 2, 1, 100, 7200},   {2, 2, 1, 7299, 1},    {2, 2, 1, 7301, 0},   {2, 2, 1, 10900, 7200},
                 {2, 2, 1, 99999, 4501}, {2, 0, 1, 200, 0},     {2, 2, 0, 200, 0}};
    // At 99999 the event has run 99899 seconds, which is 9 cycles and 2699 seconds, so 7200 - 2699
    // = 4501 remain. The end one second later does not shorten that. Zero open hours or a zero
    // interval give 0.
    for (auto& c : cases) {
        EventEntity event;
        event.openType = c.openType;
        event.openHours = c.openHours;
        event.intervalHours = c.intervalHours;
        event.startedAt = 100;
        EXPECT_EQ(event.GetRestTime(c.at, int64_t(100000)), c.rest) << c.openType << " at " << c.at;
    }
}

TEST(Events, ListsOfWhatIsOpen) {
    TestTables tables;
    std::string rows;
    // Builds the JSON array row by row: the first row brings the opening bracket, later ones a
    // comma, and the closing bracket is added when the table is filled.
    auto add = [&](int32_t id, int64_t startedAt, int64_t endedAt, const char* more) {
        rows += formatText(R"({0}{"id":{1},"type":12,"openType":1,"startedAt":{2},"endedAt":{3},"finishedAt":{4}{5}})",
                           rows.empty() ? "[" : ",", id, startedAt, endedAt, Forever, more);
    };
    add(5, 10, Forever, R"(,"myroomBgId":3)");
    add(3, 20, Forever, R"(,"name":"Old","myroomBgId":4)");
    // Ended at 30 but finished only at Forever, so this event appears just where ended events are
    // asked for.
    add(4, 20, 30, R"(,"myroomBgId":9)");
    // Has not started yet, so it is missing from the lists of open events but still part of the
    // sorted one.
    add(2, Forever, Forever, "");
    add(1, 5, Forever, "");
    auto& events = tables.fill<EventMaster>(rows + "]");
    tables.fill<EventFilterMaster>(R"([{"eventId":3,"buttonText":"b"},{"eventId":1,"openQuestId":77}])");
    // 80 is 64 + 16, so event 3 counts both for the bonus list and as a raid. Event 4 has the 64
    // too, but it has ended.
    tables.fill<EventDetailMaster>(R"([{"eventId":5,"flag":16},{"eventId":3,"flag":80},{"eventId":4,"flag":64}])");
    tables.fill<EventAddMaster>(R"([{"eventId":3,"overwriteType":3,"overwriteText":"New","priority":1},
        {"eventId":3,"overwriteType":3,"overwriteText":"Never","priority":2,"condType":92}])");
    EXPECT_EQ(ids(events.GetEnableEntityList(12, false)), "5 3 1 ");
    EXPECT_EQ(ids(events.GetEnableEntityList(0, true)), "5 3 4 1 ");
    EXPECT_EQ(ids(events.GetFilterEnableEntityList(false)), "5 3 "); // a closed filter hides event 1
    // Latest start first; 3 and 4 both start at 20 and come out as 3, 4.
    EXPECT_EQ(ids(events.GetSortedEntityList()), "2 3 4 5 1 ");
    EXPECT_EQ(events.GetEventValUpEventIdList(false), (List<int32_t>{5, 3}));
    EXPECT_EQ(events.GetRaidEnableEventId(), 3);
    // Events 5 and 3 are both open with a background; the one that started later, 3, wins.
    EXPECT_EQ(events.getMyRoomBgImgId(), 4);
    EXPECT_EQ(events.getEntityFromId(3)->getEventName(), "New");
    // The call also changes the list it is given: 3 and 2 are known events and are taken out,
    // though only 3 is open. The unknown 9 stays.
    List<int32_t> wanted{3, 9, 2};
    EXPECT_EQ(ids(events.GetEnabledEntityListFromIds(0, wanted, 0)), "3 ");
    EXPECT_EQ(wanted, List<int32_t>{9});
    // Bits 31 and 39 do not fit a positive int32_t, so these flags have to be 64 bits wide.
    EXPECT_EQ(int64_t(EventDetailEntity::Flag::EVENT_REVIVAL), 2147483648);
    EXPECT_EQ(int64_t(EventDetailEntity::Flag::IS_MAIN_INTERLUDE), 549755813888);
}

TEST(Events, CampaignsThatDoTheSameAreOne) {
    TestTables tables;
    tables.fill<EventMaster>(
        formatText(R"([{"id":1,"type":5,"endedAt":50,"finishedAt":{0}},{"id":2,"type":5,"endedAt":90,"finishedAt":{0}},
        {"id":3,"type":5,"finishedAt":10},{"id":4,"type":13,"endedAt":70,"finishedAt":{0}},{"id":5,"type":6,"finishedAt":{0}}])",
                   Forever));
    // Events 1 and 2 share the value 200 and become one group although their targets are 2 and 27.
    // Event 4 has the value 300 and stays alone.
    tables.fill<EventCampaignMaster>(
        R"([{"eventId":1,"target":2,"value":200,"targetIds":[11]},{"eventId":2,"target":27,"value":200,"targetIds":[12]},
        {"eventId":3,"target":2,"value":200},{"eventId":4,"target":2,"value":300,"targetIds":[13]},{"eventId":5,"target":2,"value":200}])");
    auto setup = make<EventUpValSetupInfo>(List<int32_t>{7}, false);
    // Event 2 stands for its group, as it ends at 90 and event 1 at 50. The servant lists run
    // parallel to the ids, so {12, 11} belongs to event 2.
    EXPECT_EQ(setup->EventCampaignIdList(), (List<int32_t>{4, 2}));
    EXPECT_EQ(setup->EventCampaignServantIdList(), (List<List<int32_t>>{{13}, {12, 11}}));
    tables.fill<EventCampaignMaster>("[]");
    setup->AnalyzeInfoCampaign();
    EXPECT_EQ(setup->EventCampaignIdList().size(), 2u); // what was found stays
    // With nothing found the list itself is absent, which reads as false.
    EXPECT_FALSE(make<EventUpValSetupInfo>(List<int32_t>(), false)->EventCampaignIdList());
}

TEST(Events, FiltersByList) {
    TestTables tables;
    tables.fill<EventFilterMaster>(R"([{"eventId":1,"flag":4},{"eventId":2,"flag":2},{"eventId":3,"flag":32}])");
    // Event 4 has no filter row and so passes all four lists. Flag 4 keeps event 1 off both
    // servant and support lists, flag 2 keeps event 2 off both support lists, and flag 32 keeps
    // event 3 off the support equip list.
    auto setup = make<EventUpValSetupInfo>(List<int32_t>{1, 2, 3, 4}, false);
    EXPECT_EQ(setup->ServantFilterEventIdList(), (List<int32_t>{2, 3, 4}));
    EXPECT_EQ(setup->SupportFilterEventIdList(), (List<int32_t>{3, 4}));
    EXPECT_EQ(setup->ServantEquipFilterEventIdList(), (List<int32_t>{1, 2, 3, 4}));
    EXPECT_EQ(setup->SupportEquipFilterEventIdList(), (List<int32_t>{1, 4}));
    // With true, event 1 is given although its flag 4 kept it off the support list above.
    EXPECT_EQ(make<EventUpValSetupInfo>(List<int32_t>{1, 2}, true)->SupportFilterEventId(), 1);
}

TEST(Events, RaidsByGroup) {
    TestTables tables;
    auto& raids = tables.fill<EventRaidMaster>(
        R"([{"eventId":1,"day":1,"groupIndex":1,"subGroupIndex":1,"startedAt":10,"maxHp":100},
        {"eventId":1,"day":2,"groupIndex":1,"subGroupIndex":1,"startedAt":20,"maxHp":100},{"eventId":1,"day":3,"groupIndex":2,"subGroupIndex":2}])");
    tables.fill<TotalEventRaidMaster>(
        R"([{"eventId":1,"day":1,"totalDamage":100},{"eventId":1,"day":2,"totalDamage":99}])");
    auto first = raids.getEntityFromId(1, 1), second = raids.getEntityFromId(1, 2);
    EXPECT_TRUE(first->isCleard());
    EXPECT_FALSE(second->isCleard());
    EXPECT_EQ(raids.GetSubGroupNow(second), 1);
    EXPECT_EQ(raids.GetSubGroupMax(second), 2);
    // Day 2 follows day 1 in the same group. Day 3 belongs to group 2, so day 2 has no successor.
    EXPECT_EQ(raids.GetNextSubGroupEntity(first), second);
    EXPECT_FALSE(raids.GetNextSubGroupEntity(second));
    EXPECT_EQ(raids.GetRaidGorupMax(1), 2);
    EXPECT_EQ(raids.GetStartRaidGroupIndex(1), 1);
}
