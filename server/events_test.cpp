// What events promise, from day to day.
#include "engine/core/content.h"
#include "server/pages.h"
#include "server/rules/battles.h"
#include "server/rules/campaigns.h"
#include "server/rules/factories.h"
#include "server/rules/gifts.h"
#include "server/rules/news.h"
#include "server/rules/races.h"
#include "server/rules/summons.h"
#include "server/test_player.h"

namespace server {
// Moments in these tests are counted in seconds from this Monday, which lies ten hours before
// World::FirstMorning. Monday + 5 * Day + 43200 is thus the Saturday, twelve hours in.
constexpr int64_t Day = 86400, Monday = World::FirstMorning - 10 * 3600;

struct EventsTest : PlayerTest {
    // Sets the moment for one call of the rules only. The call is handed on by reference, so a
    // test may move call.now further while it runs. Tests that send requests or look at pages move
    // the server's own clock with clockOffset instead.
    template<class F> void at(int64_t moment, F act) {
        rules([&](Call& call) {
            call.now = moment;
            act(call);
            return 0;
        });
    }
};

TEST_F(EventsTest, WhoeverIsCheeredWinsHisRace) {
    // Last is the group that comes in after group 1 as long as nobody cheers; the five cheers
    // below turn that round.
    constexpr int64_t Race = 80005, Term = 2, Last = 3;
    auto arrival = [](Call& call, int64_t group) {
        return call.player.find("mstEventRaceResult", {Race, Term, group})["endedAt"];
    };
    at(Monday + Day, [&](Call& call) {
        runRaces(call);
        auto due = arrival(call, Last);
        // The arrival without cheers is kept in due, since the later steps need a moment when
        // everybody has come in.
        EXPECT_GT(due, arrival(call, 1));
        for (int32_t i = 0; i < 5; ++i) EXPECT_TRUE(cheer(call, 1030003, 0).isDictionary());
        auto first = arrival(call, Last);
        EXPECT_LT(first, arrival(call, 1));
        EXPECT_LT(first, arrival(call, 2));

        call.now = first;
        // The very second of the first arrival already counts as decided: now equals endedAt here,
        // and the cheer is refused.
        EXPECT_FALSE(cheer(call, 1030001, 318).isDictionary()) << "the race is decided";
        runRaces(call);
        auto way = [&](int64_t group) { return call.player.find("totalEventRace", {Race, Term, group})["totalPoint"]; };
        EXPECT_EQ(way(Last), 1000);
        EXPECT_LT(way(1), 1000);
        auto atFirst = way(2);
        // Halfway between the winner's arrival and the old one of the last, group 2 must still be
        // gaining points. The totals are read only after another runRaces, which brings them up to
        // the new moment.
        call.now = (first + due) / 2;
        runRaces(call);
        EXPECT_GT(way(2), atFirst) << "he stands still before the goal";
        call.now = due;
        runRaces(call);
        EXPECT_EQ(way(1), 1000);
    });
}

TEST_F(EventsTest, BothSidesOfAMatchCelebrateWhoWon) {
    at(Monday + 6 * Day, [](Call& call) {
        for (auto [celebration, hasFirstWon] : {std::pair(1060003, true), {1060004, false}}) {
            // Counted before the win is told, so that presents must come whichever side has won.
            auto presents = call.player.count("userPresentBox");
            auto told = winPhase(call, celebration, 1, {})["eventPointWinReward"][size_t(0)];
            EXPECT_EQ(Row(told)["winGroup1"], hasFirstWon);
            EXPECT_GT(call.player.count("userPresentBox"), presents);
        }
    });
}

TEST_F(EventsTest, SaturdaysTrialsCostHalf) {
    at(Monday + 5 * Day + 43200, [](Call& call) {
        call.player.edit("userQuest", {1000003}).set("clearNum", 1);
        // Half is taken in whole numbers, so a trial of 15 would have to cost 7.
        for (int64_t id = 1002001; id <= 1002005; ++id) {
            auto trial = call.master.find("mstQuest", id);
            EXPECT_EQ(actionCostOf(call, trial, 1), trial["actConsume"] / 2) << trial.text("name");
        }
    });
}

TEST_F(EventsTest, APlaceBringsSomethingEachDay) {
    for (int64_t day : {0, 1}) {
        server.clockOffset(day * Day);
        // Read after the clock was moved, so that the request carries the moment at which the
        // server itself now stands.
        auto at = std::to_string(server.look([](World& world) { return world.now(); }));
        ask<path::EventLocation>({{"eventId", "80002"}, {"at", at}});
        // The value is 1 on both days, not 1 and then 2.
        EXPECT_EQ(column("userEvent", {80002}, "value"), 1) << "day " << day;
        ask<path::EventLocation>({{"eventId", "80002"}, {"at", at}, {"again", "1"}});
        expectRefusal("今天已經領取過獎勵");
    }
}

// What a quest sends is what the map promises, which knows only the places that he has helped.
TEST_F(EventsTest, WorkshopsBringMorePointsButNoMoreGoods) {
    at(Monday, [](Call& call) {
        auto made = [&] { return Row(produce(call, 80007, 1040002, false)[size_t(0)])["rewardNum"]; };
        auto before = made();
        // With five of them, 10 points become 15, while the goods made stay as many as before.
        call.player.edit("userShop", {1071}).set("num", 5);
        EXPECT_EQ(made(), before);
        EXPECT_EQ(withFactories(call, 80007, 10), 15);
    });
}

TEST_F(EventsTest, FriendsBringSomebodyEachWeekend) {
    // Week 100 lies 700 days on, so the change between Monday and Saturday has to go on long after
    // the first weeks.
    for (int64_t week : {0, 1, 100})
        at(Monday + 7 * week * Day + 43200, [&](Call& call) {
            EXPECT_EQ(variantFor(call, 2), 0) << "Monday, week " << week;
            call.now += 5 * Day;
            EXPECT_EQ(variantFor(call, 2), 1) << "Saturday, week " << week;
        });
}

// Whatever is taken along for an event's spoils is used up in each of its quests.
TEST_F(EventsTest, EachQuestOfTheFestivalBringsItsSand) {
    for (int64_t questId : {1000010, 1000011}) {
        int64_t sand = 0;
        rules([&](Call& call) {
            auto battle = battleOf(call, questId);
            // Each drop of the sand adds one, whatever its amount. The sum starts again at 0 for
            // each quest, so one can't make up for the other.
            for (auto& wave : battle.value("battleInfo")["enemyDeck"].items())
                for (auto& enemy : wave["svts"].items())
                    for (auto& drop : enemy["dropInfos"].items()) sand += Row(drop)["objectId"] == 8001;
            return 0;
        });
        EXPECT_GT(sand, 0) << questId;
    }
}

TEST_F(EventsTest, TheLastWeekendsBoxesHoldTwiceTheSoup) {
    for (auto [day, num] : {std::pair(5, "1"), {12, "2"}}) {
        server.clockOffset(day * Day);
        auto page = server.look([](World& world) { return pageOfBoxes(world); });
        EXPECT_NE(page.find(std::string("大鍋熱湯 ×") + num), page.npos) << "day " << day;
    }
}

TEST_F(EventsTest, NewsLeadToPagesThatHold) {
    std::vector<int64_t> festival, closing; // March and April
    for (int64_t day = 0; day < 60; ++day) {
        server.clockOffset(day * Day);
        server.look([&](World& world) {
            // News and pages are read from the published tables, so these have to be renewed for
            // the new day first.
            if (!world.master().isPublished(world.now())) world.publish();
            auto news = newsOf(world);
            for (auto list : {"bannerList", "dataList"})
                for (auto& entry : news[list].items()) {
                    auto url = Row(entry).text("url");
                    // The name begins at the sixth letter and ends before the first dot: with the
                    // dot at 13, eight letters are left, as in "festival".
                    auto name = url.substr(5, url.find('.') - 5);
                    auto page = pageOf(world.master(), name);
                    EXPECT_FALSE(page.empty()) << url;
                    // Braces left in the page would be a place that nobody has filled in.
                    EXPECT_EQ(page.find("{{"), page.npos) << url;
                    auto title = Row(entry).text("title");
                    EXPECT_NE(page.find("<title>" + title + "</title>"), page.npos) << url << " isn't about " << title;
                    // The festival is counted in dataList alone, but closing in both lists. As
                    // each day is expected once, closing may have just one entry a day.
                    if (list == std::string("dataList") && name == "festival") festival.push_back(day);
                    if (name == "closing") closing.push_back(day);
                }
            auto board = world.master().find("mstBoardMessage", 3); // the hub says so, too
            EXPECT_EQ(board["openedAt"], world.master().find("mstEvent", 80001)["endedAt"]) << "day " << day;
        });
    }
    std::vector<int64_t> expected(28);
    // The festival lasts 14 days and comes again after 35: i = 13 gives day 13, i = 14 gives day
    // 35 and i = 27 gives day 48. The seven days after each run belong to closing.
    for (int64_t i = 0; i < 28; ++i) expected[size_t(i)] = i < 14 ? i : i - 14 + 35;
    EXPECT_EQ(festival, expected);
    EXPECT_EQ(closing, (std::vector<int64_t>{14, 15, 16, 17, 18, 19, 20, 49, 50, 51, 52, 53, 54, 55}));
    // The clock still stands at day 59 after the loop. Day 0 is the first of March, so days 35 to
    // 48 are the 5th to the 18th of April.
    EXPECT_NE(server.look([](World& world) { return pageOf(world.master(), "festival"); }).find("4月5日到4月18日"),
              std::string::npos);
}
}
