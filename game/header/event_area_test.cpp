// Which event the header shows, its counters, and the turns that panels take.
#include "game/common/signed_in.h"
#include "game/header/event_help.h"
#include "game/header/title_info_control.h"
#include "game/header/title_info_event_item.h"
#include "game/masterdata/tables/event/event.h"
#include "game/masterdata/tables/map/war.h"
#include "game/masterdata/tables/shop/shop.h"
#include "game/masterdata/test_tables.h"
#include "game/ui/common/test_hub.h"
#include "game/userdata/user_quest.h"

namespace game {
using Screen = TitleInfoControl::ScreenFlag;

// GoogleTest makes a new fixture for each test, so no header or panel carries over from one to the
// next. A test fills the tables first and then asks the header, whose choice of event and counters
// depends on those rows.
struct EventArea : HubTest, TestTables {
    // Base classes are constructed before members, so build() can already use the world here. It
    // has to find a header in the tree, as the result is dereferenced at once.
    TitleInfoControl& header = *build();

    TitleInfoControl* build() {
        auto& object = buildTree(readLayout("UIRoot\n  TitleInfo like=CommonUI/TitleInfo\n", "Menu"), "Menu");
        world().addRoot(&object);
        return object.getBelow<TitleInfoControl>();
    }
    // Both end times of an event are equal, so neither event has a span in which it has ended but
    // not finished.
    void events(const std::string& details) { // 5 ends before 6
        fill<EventMaster>(formatText(R"([{"id":5,"name":"E","type":12,"openType":1,"endedAt":{0},"finishedAt":{0}},
                                         {"id":6,"type":12,"openType":1,"endedAt":{1},"finishedAt":{1}}])",
                                     serverTime() + 1000, serverTime() + 2000));
        fill<EventDetailMaster>(details);
    }
    // Needs a count of at least 1: the comma after the last row is what becomes the closing
    // bracket.
    void counters(int32_t count, int32_t titleImageId) {
        std::string rows;
        for (int32_t i = 1; i <= count; ++i)
            rows += formatText(
                R"({"id":{0},"eventId":5,"screenFlag":16,"pointType":1,"targetId":{0},"groupIndex":1,"closedAt":9999999999},)",
                i);
        rows.back() = ']';
        fill<EventItemDisplayMaster>("[" + rows);
        fill<EventItemDisplayGroupMaster>(
            formatText(R"([{"eventId":5,"groupIndex":1,"titleImageId":{0}}])", titleImageId));
    }
    std::vector<TitleInfoEventItemComponent*> panels() const {
        return header.gameObject().allBelow<TitleInfoEventItemComponent>();
    }
    // One digit per panel, in the order panels() finds them: "10" means the first of two is shown
    // and the second hidden.
    std::string shown() const {
        std::string all;
        for (auto panel : panels()) all += panel->gameObject().isShown() ? '1' : '0';
        return all;
    }
};

TEST_F(EventArea, TheLatestToEndIsShownUnlessItsShopIsClosed) {
    events(R"([{"eventId":5,"flag":32},{"eventId":6,"flag":32}])");
    // With 0 as the event the header picks one itself, and 6 wins by ending at +2000 against
    // +1000. Passing 5 below overrides that.
    header.SetActiveEventInfo(true, Screen::TERMINAL, 0, 0, say("ready"));
    EXPECT_EQ(took(), Lines({"ready"}));
    EXPECT_EQ(header.GetActiveEventId(), 6);
    header.SetActiveEventInfo(true, Screen::TERMINAL, 0, 5, say("ready"));
    EXPECT_EQ(header.GetActiveEventId(), 5);
    header.SetActiveEventInfo(false, Screen::TERMINAL, 0, 0, say("gone"));
    // took() has emptied the list once, so this "ready" comes from the second call.
    EXPECT_EQ(took(), Lines({"ready", "gone"}));
    EXPECT_FALSE(header.isEventSetted());
    EXPECT_FALSE(header.mEventRoot->isActive());
}

TEST_F(EventArea, ATitleTakesThePlaceOfTwoCounters) {
    events(R"([{"eventId":5,"flag":32}])");
    // A panel holds four counters and a title uses up two places in the first. So 5 without a
    // title split as 4+1, and 7 with one as 2+4+1.
    for (auto [count, title, sizes] : {std::tuple(5, 0, "41"), {7, 3, "241"}, {2, 3, "2"}}) {
        counters(count, title);
        header.SetActiveEventInfo(true, Screen::TERMINAL, 0, 5);
        frames(0.1); // the ones before go
        std::string made;
        for (auto panel : panels()) made += std::to_string(panel->gameObject().allBelow<EventItemComponent>().size());
        EXPECT_EQ(made, sizes);
    }
}

TEST_F(EventArea, AMapHasItsOwnCountersAlsoBesideAGreatBeast) {
    events(R"([{"eventId":5,"flag":1056}])"); // missions and great beasts
    fill<EventItemDisplayMaster>(
        R"([{"id":1,"eventId":5,"screenFlag":16,"pointType":1,"targetId":1,"closedAt":9999999999},
            {"id":2,"eventId":5,"screenFlag":48,"pointType":1,"targetId":2,"closedAt":9999999999}])");
    // 48 is 16+32, so the second row shares bit 16 with the first and adds 32. The terminal
    // expects both, the map just the second. Going back to the terminal checks that the map's
    // choice does not stick.
    for (auto [screen, count] : {std::pair(Screen::TERMINAL, 2u), {Screen::EVENT_MAP, 1u}, {Screen::TERMINAL, 2u}}) {
        header.SetActiveEventInfo(true, screen, 0, 5);
        frames(0.1); // the ones before go
        ASSERT_EQ(panels().size(), 1u);
        EXPECT_EQ(panels()[0]->gameObject().allBelow<EventItemComponent>().size(), count);
    }
}

TEST_F(EventArea, PanelsTakeTurnsUntilThePlayerHoldsTheButton) {
    events(R"([{"eventId":5,"flag":32}])");
    // Six counters make panels of four and two, so there are two to take turns.
    counters(6, 0);
    header.SetActiveEventInfo(true, Screen::TERMINAL, 0, 5);
    frames(2.5);
    EXPECT_EQ(shown(), "10");
    frames(1.5);
    EXPECT_EQ(shown(), "01");
    header.OnPressEventAlphaAnimChangeBtn();
    // Longer than the 4 seconds within which the first turn came, so an unchanged "01" shows that
    // the hold stops the turns.
    frames(6);
    EXPECT_EQ(shown(), "01");
    header.OnReleaseEventAlphaAnimChangeBtn();
    frames(1);
    EXPECT_EQ(shown(), "10");
    header.SetEventGroupIdx(1);
    frames(0.5);
    EXPECT_EQ(shown(), "01");
}

TEST_F(EventArea, ItsShopOpensWithAQuestAndClosesAtTheEnd) {
    events(R"([{"eventId":5,"flag":32,"shopCondQuestId":7},{"eventId":6,"flag":32}])");
    auto isOpen = [&](int32_t eventId, int64_t time) {
        return TitleInfoControl::IsEnableEventShopButton(table<EventMaster>().getEntityFromId(eventId),
                                                         eventDetailOf(eventId), time);
    };
    auto now = serverTime();
    EXPECT_FALSE(isOpen(5, now));
    EXPECT_TRUE(isOpen(6, now));
    // The clock was read after events() set the finish, so this time is at or past it, and the
    // limit itself already counts as closed.
    EXPECT_FALSE(isOpen(6, now + 2000));
    fill<UserQuestMaster>(formatText(R"([{"userId":{0},"questId":7,"questPhase":1,"clearNum":1}])", userId()));
    EXPECT_TRUE(isOpen(5, now));
}
}
