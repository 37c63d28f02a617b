// What players of weeks and months meet: limits, next week's missions, the end of an event.
#include "engine/core/test_log.h"
#include "game/net/requests/event_mission_clear_reward_request.h"
#include "game/net/requests/follower_list_request.h"
#include "game/net/requests/purchase_request.h"
#include "server/rules/battles.h"
#include "server/rules/campaigns.h"
#include "server/rules/conditions.h"
#include "server/rules/gifts.h"
#include "server/rules/missions.h"
#include "server/rules/servants.h"
#include "server/test_player.h"

using namespace server;
using namespace game;
using server::Row;

namespace {
// Swordsman is the number of a row in userSvt, not of a card: the test of tiredness finds card
// 100100 behind it. Week is in seconds, 604800, the unit of call.now.
constexpr int64_t Swordsman = 12, Week = 7 * 86400;

// Time moves in two ways here. comeBack shifts the server's clock and goes through a whole
// sign-in, so it shows what a returning player finds. Tests that add to call.now inside act call
// the rules themselves, and must call refreshMissions or mendFigures where a sign-in would be too
// much.
struct LongPlayTest : PlayerTest {
    // The game is started again, so many seconds after the world's beginning.
    void comeBack(int64_t later) {
        // The offset counts from the world's beginning and not from the last visit, so
        // comeBack(60) and then comeBack(120) are one minute apart. It is set first, because the
        // sign-in must already see the new time.
        server.clockOffset(later);
        NetworkManager::Initialize();
        connectTo(server);
        signIn("somebody");
    }
    // rules wants a function that returns something; this lets a test pass one that returns
    // nothing.
    template<class F> void act(F f) {
        rules([&](Call& call) {
            f(call);
            return 0;
        });
    }
};
}

// With each row of mstSvtExceed the cap rises, and the servant is fed up to it. The rows must come
// with rising caps, since his hp is compared with that of the row before.
TEST_F(LongPlayTest, AServantGrowsUpToHisHighestCap) {
    act([](Call& call) {
        auto servant = addServant(call, 100200, 4, 1);
        auto limits = call.master.all("mstSvtExceed", {{"rarity", rarityOf(call, servant)}});
        int64_t before = 0;
        for (auto& limit : limits) {
            servant.set("exceedCount", limit["exceedCount"]);
            // Far more points than the levels ask for, so it is the cap that stops him, and his
            // level must be exactly the cap.
            addExp(call, servant, 100'000'000);
            EXPECT_EQ(servant["lv"], levelCap(call, servant));
            EXPECT_GT(servant["hp"], before) << "each broken cap makes him stronger";
            before = servant["hp"];
        }
        // Whom an older world had made otherwise keeps his level, and has this one's strength.
        servant.set("hp", 1);
        // Both counts are taken back while lv stays at the highest cap. mendFigures must not lower
        // the level to fit the counts: hp has to return to the last value of the loop, and the cap
        // must again be at least 100.
        servant.set("limitCount", 0);
        servant.set("exceedCount", 0);
        // With 0 in this note the player counts as one whose figures are old, so mendFigures has
        // work to do. Each test of changed figures sets it just before the call.
        call.player.notes().set("figures", 0);
        mendFigures(call);
        EXPECT_EQ(servant["hp"], before);
        EXPECT_GE(levelCap(call, servant), 100);
    });
}

// The card is no longer in userSvt when mendFigures runs, so maxHp and maxAtk in the collection
// can't be taken from its row and must be worked out without it.
TEST_F(LongPlayTest, WhomThePlayerHasPartedWithIsRememberedWhenTheFiguresChange) {
    act([](Call& call) {
        for (int64_t card : {100300, 9400030}) {
            auto servant = addServant(call, card, 0, 10);
            // Read before removeServant, as the row is gone afterwards.
            int64_t hp = servant["hp"], atk = servant["atk"];
            removeServant(call, servant["id"]);
            call.player.notes().set("figures", 0);
            mendFigures(call);
            auto known = call.player.find("userSvtCollection", {card});
            // Guards the two comparisons below, which would also hold if everything were 0. The
            // sum is enough, as a card may have only one of the two.
            EXPECT_GT(hp + atk, 0);
            EXPECT_EQ(known["maxHp"], hp);
            EXPECT_EQ(known["maxAtk"], atk);
        }
    });
}

// Level and rank are kept, and the points are moved into the range that belongs to them now.
// Player level and friendship follow the same rule.
TEST_F(LongPlayTest, WhoPlaysKeepsHisLevelWhenTheFiguresChange) {
    for (int64_t points : {1, 100'000'000}) { // less than the level begins with now, and more than it ends with
        act([&](Call& call) {
            auto user = call.user(), known = call.player.edit("userSvtCollection", {100100});
            user.set("lv", 9);
            user.set("exp", points);
            known.set("friendshipRank", 4);
            known.set("friendship", points);
            call.player.notes().set("figures", 0);
            mendFigures(call);
            // The exp of a row is the total at which its level ends, so a level begins with the
            // exp of the row before it. mstFriendship is read the same way.
            auto levelEnds = [&](int64_t lv) { return call.master.find("mstUserExp", {{"lv", lv}})["exp"]; };
            auto rankEnds = [&](int64_t rank) {
                return call.master.find("mstFriendship", {{"id", 1}, {"rank", rank}})["friendship"];
            };
            EXPECT_EQ(user["lv"], 9);
            // Level 9 reaches from levelEnds(8) to levelEnds(9) - 1. One point is too few and is
            // lifted to the first of these; 100,000,000 are too many and are cut to the last,
            // since one more would already be level 10.
            EXPECT_EQ(user["exp"], points == 1 ? levelEnds(8) : levelEnds(9) - 1);
            EXPECT_EQ(known["friendshipRank"], 4);
            EXPECT_EQ(known["friendship"], points == 1 ? rankEnds(3) : rankEnds(4) - 1);
        });
    }
}

TEST_F(LongPlayTest, TheGuideRisesWithTheRoadWhereverSheIsKept) {
    constexpr int64_t guide = 11;
    for (auto table : {"userSvt", "userSvtStorage"}) {
        act([&](Call& call) {
            // A copy, because the row itself is removed before it is put into the table under
            // test. In the first pass that is the same table again.
            auto kept = call.player.find("userSvt", {guide}).copy();
            kept.set("limitCount", 0);
            call.player.remove("userSvt", {guide});
            call.player.put(table, kept);
            // The victories are written straight into the table, without winPhase, so the rise has
            // to come from the sign-in.
            for (auto questId : {1000004, 1000006}) call.player.edit("userQuest", {questId}).set("clearNum", 1);
        });
        comeBack(60);
        // Two quests won, so from 0 to 2. The second pass sets limitCount back to 0 with the same
        // victories still there and must reach 2 again, while a second sign-in without new
        // victories adds nothing.
        EXPECT_EQ(column(table, {guide}, "limitCount"), 2) << table;
        comeBack(120);
        EXPECT_EQ(column(table, {guide}, "limitCount"), 2) << table << ", each victory once";
    }
}

TEST_F(LongPlayTest, MissionsCountFromTheirFirstDayToTheirLast) {
    act([](Call& call) {
        // Missions begin once this last quest of the prologue is won, so a test that doesn't play
        // it has to mark it.
        call.player.edit("userQuest", {call.master.constant("TUTORIAL_QUEST_ID4")}).set("clearNum", 1);
        auto won = [&](int64_t detail) { return countOf(call.player, 22, detail); };
        // refreshMissions comes before countDeed, here and after each step in time: it brings in
        // the missions that run now, and the deed is then counted for them.
        refreshMissions(call);
        countDeed(call, deed::QuestWon, 1, 1000001);
        EXPECT_EQ(won(21), 1);
        EXPECT_EQ(won(511), 0) << "next week's";
        call.now += Week;
        refreshMissions(call);
        countDeed(call, deed::QuestWon, 1, 1000001);
        // Detail 21 belongs to the first week and 511 to the second. Each victory is counted in
        // one of them: 1 and 0 after the first, 1 and 1 after the second.
        EXPECT_EQ(won(21), 1) << "it is over";
        EXPECT_EQ(won(511), 1);
        call.now += 100 * Week; // and so on for years
        refreshMissions(call);
        auto running = call.player.all("userEventMission");
        // One weekly mission that runs now is enough, 101 weeks after the beginning. Both its
        // first and its last second belong to it.
        EXPECT_TRUE(std::ranges::any_of(running, [&](auto& row) {
            // Rows name their mission in missionId, or, where that is 0, in eventMissionId.
            auto mission =
                call.master.find("mstEventMission", row["missionId"] ? row["missionId"] : row["eventMissionId"]);
            return mission["type"] == 2 && mission["startedAt"] <= call.now && call.now <= mission["endedAt"];
        }));
    });
}

TEST_F(LongPlayTest, AllMissionsOfAWeekAreDoneBeforeTheirRewardsAreFetched) {
    act([](Call& call) {
        auto isReached = [&](int64_t mission) {
            // 4 is a mission that is done and whose reward still waits; a test that wants to fetch
            // one sets the same value.
            return call.player.find("userEventMission", {mission})["missionProgressType"] == 4;
        };
        // No reward is fetched in any of the three weeks. The mission for doing all the others
        // must count them as done all the same.
        for (int64_t week = 0; week < 3; ++week, call.now += Week) {
            refreshMissions(call);
            countDeed(call, deed::QuestWon, 10);
            countDeed(call, deed::EnemyDefeated, 50);
            countDeed(call, deed::FriendPointsSummoned, 10);
            countDeed(call, deed::ServantStrengthened, 5);
            Given given;
            give(call, given, gift::ITEM, 202, 5); // however they come
            // Deeds only raise the counts; this call turns them into the progress that isReached
            // reads.
            followMissions(call);
            // One mission for each pass, chosen by week: 15, then 53, then 4001. A longer loop
            // needs more numbers here.
            constexpr int64_t all[] = {15, 53, 4001};
            EXPECT_TRUE(isReached(all[week])) << week;
        }
    });
}

// Whoever is led through the prologue has no missions yet, and finds there later what he did that day and that week.
TEST_F(LongPlayTest, VictoriesOfThePrologueCount) {
    act([](Call& call) {
        constexpr int64_t daily = 11, weekly = 21, summons = 251;
        // The player is put back before the end of the prologue: no missions, no counts, and its
        // last quest not yet won.
        call.player.remove("userEventMission", [](auto&) { return true; });
        call.player.remove("userEventMissionConditionDetail", [](auto&) { return true; });
        auto last = call.master.constant("TUTORIAL_QUEST_ID4");
        call.player.remove("userQuest", {last});
        countDeed(call, deed::QuestWon, 2);
        // The next day must still lie in the same week, or the weekly count below would lose the
        // two victories of the first day.
        call.now += 86400; // he has slept over it
        for (int32_t victory = 0; victory < 3; ++victory) countDeed(call, deed::QuestWon);
        countDeed(call, deed::Summoned, 10);
        EXPECT_EQ(countOf(call.player, 22, daily), 0) << "the badge would tell of it";
        winPhase(call, last, 1, {}); // they begin at once, not when he signs in again
        // Winning the last quest is itself a victory. The day has 3 + 1 = 4, and the week has 2 +
        // 3 + 1 = 6.
        EXPECT_EQ(countOf(call.player, 22, daily), 4);
        EXPECT_EQ(countOf(call.player, 22, weekly), 6);
        EXPECT_EQ(countOf(call.player, 22, summons), 0) << "the mission asks for one more";
        call.now += 86400;
        refreshMissions(call);
        EXPECT_EQ(countOf(call.player, 22, daily), 0);
    });
}

TEST_F(LongPlayTest, ABannerTellsOfHalfAMissionAndOfItsEnd) {
    constexpr int64_t BeatTwenty = 32;
    act([](Call& call) {
        call.player.edit("userQuest", {call.master.constant("TUTORIAL_QUEST_ID4")}).set("clearNum", 1);
        refreshMissions(call);
        std::vector<int64_t> told;
        // One enemy at a time with followMissions after each, so that the banner shows at which
        // count it was told. Ten at once would hide a banner that comes too early.
        for (int32_t enemy = 0; enemy < 20; ++enemy) {
            countDeed(call, deed::EnemyDefeated, 1, 990100);
            followMissions(call);
            for (auto& [name, notice] : call.notices) {
                for (auto& line : notice["eventMissionAnnounce"].items())
                    if (line["eventMissionId"].asInt() == BeatTwenty) told.push_back(line["progressTo"].asInt());
            }
            // Otherwise the banner of the tenth enemy would be read again with the eleventh and
            // each one after.
            call.notices.clear();
        }
        EXPECT_EQ(told, (std::vector<int64_t>{10, 20}));
    });
}

TEST_F(LongPlayTest, EnemiesOfAnEventAreBeatenThere) {
    act([](Call& call) {
        auto beaten = [&] { return countOf(call.player, 22, 1061); };
        // The last number is the event in which the enemy was beaten. The same enemy 990100 counts
        // in 80001 and not in 80005.
        countDeed(call, deed::EnemyDefeated, 1, 990100, 80005);
        EXPECT_EQ(beaten(), 0);
        countDeed(call, deed::EnemyDefeated, 1, 990100, 80001);
        EXPECT_EQ(beaten(), 1);
    });
}

TEST_F(LongPlayTest, BalancesStopAtTheirLimits) {
    act([](Call& call) {
        call.player.clear("userPresentBox");
        auto limit = [&](const char* name) { return call.master.constant(name); };
        auto user = call.user();
        user.set("qp", limit("MAX_QP"));
        // Stones are kept as free ones, paid ones and their sum. The free part fills up what
        // chargeStone leaves, so the parts still add up to the full total.
        user.set("freeStone", limit("MAX_STONE") - user["chargeStone"]);
        user.set("stone", limit("MAX_STONE"));
        call.player.edit("tblUserGame").set("friendPoint", limit("MAX_FRIENDPOINT"));
        // Three presents, each for a balance that is already full, so none of them can be taken
        // in.
        sendPresent(call, gift::ITEM, 1, 1000, "");
        sendPresent(call, gift::ITEM, 2, 1, "");
        sendPresent(call, gift::FRIENDSHIP, 0, 10, "");
    });
    // The list is written by hand: presents 5, 6 and 7 give "[5,6,7", and the request below adds
    // the closing bracket.
    std::string ids;
    look([&](Player& player) {
        for (auto& present : player.all("userPresentBox"))
            ids += (ids.empty() ? "[" : ",") + std::to_string(present["presentId"]);
        return 0;
    });
    ask<wire::action::UserPresentReceive>({{"presentIds", ids + "]"}, {"itemSelectIdx", "0"}, {"itemSelectNum", "1"}});
    EXPECT_EQ(Row(success())["overflowType"], 3);
    EXPECT_EQ(count("userPresentBox"), 3) << "they wait until there is room";

    // So does what comes only once; what he would pay for in vain isn't sold.
    act([](Call& call) { call.player.edit("userEventMission", {1}).set("missionProgressType", 4); });
    // This reward is QP, of which he has the most he may. The request still succeeds, and the
    // reward becomes the fourth present in the box.
    EXPECT_NE(begin<EventMissionClearRewardRequest>(1), "ng");
    EXPECT_EQ(count("userPresentBox"), 4);
    act([](Call& call) { // he is away for two years
        call.now += 104 * Week;
        auto presents = call.player.all("userPresentBox");
        // The first present was sent by sendPresent and has run out; the last is the mission's
        // reward, which stays however long he is away.
        EXPECT_TRUE(isExpired(call, presents.front()));
        EXPECT_FALSE(isExpired(call, presents.back())) << "he had earned it";
    });
    auto price = rowOf("mstShop", 601).numbers("prices")[0];
    // Exactly the price, so a refusal can't come from having too little. The text expected below
    // says that he would hold more than the limit, and the price must still be there afterwards.
    act([&](Call& call) { call.player.edit("userItem", {6}).set("num", price); });
    begin<PurchaseRequest>(601, 1);
    expectRefusal("超過持有上限，無法交換");
    EXPECT_EQ(column("userItem", {6}, "num"), price);
}

TEST_F(LongPlayTest, ACampaignComesBackEachEvening) {
    act([](Call& call) {
        auto experience = [&](int64_t day, int64_t hour) {
            // World::FirstMorning is ten o'clock, so ten hours less is midnight. Days count from
            // 0: day 7 opens the second week, and day 6 is still in the first.
            constexpr int64_t firstMidnight = World::FirstMorning - 10 * 3600;
            call.now = firstMidnight + day * 86400 + hour * 3600;
            return withCampaigns(call, {campaign::CombineExp}, call.player.find("userSvt", {Swordsman}), 1000);
        };
        for (int64_t day : {7, 8, 20}) {
            EXPECT_EQ(experience(day, 19), 1000);
            // Half as much again, 1000 to 1500. The hour from 21:00 is inside, and at 22:00 it is
            // already over.
            EXPECT_EQ(experience(day, 21), 1500);
            EXPECT_EQ(experience(day, 22), 1000);
        }
        EXPECT_EQ(experience(6, 21), 1000) << "it begins in the second week";
    });
}

TEST_F(LongPlayTest, WhoFoughtForTheTeamsNeedsRest) {
    act([](Call& call) {
        auto member = Value::dictionary({{"userSvtId", Swordsman}});
        auto deck = Value::dictionary({{"svts", Value::array({member})}});
        auto fight = [&](int64_t questId) {
            // Both fights carry the event 80005, so it must be the quest that decides whether
            // anyone gets tired.
            tire(call, Row::of({{"questId", questId},
                                {"questPhase", 1},
                                {"eventId", 80005},
                                {"battleInfo", Value::dictionary({{"myDeck", deck}})}}));
        };
        auto tired = [&] { return call.player.find("eventSvtFatigue", {80005}).value("fatigueSvts").items(); };
        call.player.edit("eventSvtFatigue", {80005}).set("fatigueSvts", Value::array());
        fight(1000001);
        EXPECT_EQ(tired().size(), 0) << "an ordinary quest";
        fight(1030003);
        // ASSERT and not EXPECT: the next lines read the first entry, which an empty list doesn't
        // have.
        ASSERT_EQ(tired().size(), 1);
        EXPECT_EQ(Row(tired()[0])["svtId"], 100100);
        // The deck names his row, but the entry names his card. 28800 seconds are eight hours of
        // rest.
        EXPECT_EQ(Row(tired()[0])["recoveryAt"], call.now + 28800);
    });
}

TEST_F(LongPlayTest, AnEventsEndPaysItsRacesAndTakesItsGuests) {
    int64_t guest = 0;
    act([&](Call& call) {
        Given given;
        give(call, given, gift::EVENT_SVT_JOIN, 101100, 1);
        guest = Row(given.rewardInfos[size_t(0)])["userSvtId"];
        // Emptied so that the box holds only what comes from here on.
        call.player.clear("userPresentBox");
        // The guest is made the favourite, so his leaving must also find another one.
        call.user().set("favoriteUserSvtId", guest);
    });
    auto end = rules([](Call& call) { return call.master.find("mstEvent", 80005)["endedAt"] - call.now; });
    comeBack(end + 60);
    // His row stays in userSvt and is marked with both bits, 2 and 4, together 6.
    EXPECT_EQ(column("userSvt", {guest}, "status"), 2 | 4);
    EXPECT_GT(column("userSvt", {user("favoriteUserSvtId")}, "lv"), 0) << "somebody else is the favourite now";
    auto nights = [&] {
        return look([](Player& player) {
            auto presents = player.all("userPresentBox");
            return std::ranges::count_if(presents,
                                         [](auto& row) { return row.text("message").starts_with("星塔之夜"); });
        });
    };
    EXPECT_EQ(nights(), 8) << "four presents for each of the two nights since he came";
    // A later sign-in finds the event still over and must not pay the nights a second time.
    comeBack(end + 86400);
    EXPECT_EQ(nights(), 8) << "once";
}

TEST_F(LongPlayTest, AllFriendsAreOfferedInTurn) {
    std::set<int64_t> met;
    // Gives the length of the list and gathers in met who was on it. Repeats count in the first
    // and not in the second.
    auto offered = [&] {
        size_t num = 0;
        look([&](Player& player) {
            for (auto& person : player.find("userFollower").value("followerInfo").items()) {
                met.insert(Row(person)["userId"]);
                ++num;
            }
            return 0;
        });
        return num;
    };
    server.look([](World& world) {
        for (int i = 0; i < 50; ++i) {
            auto& other = world.createPlayer();
            other.edit("userGame").set("name", "friend");
        }
        return 0;
    });
    for (bool isAsked : {false, true, true, true}) {
        begin<FollowerListRequest>(isAsked, 1000001, 1);
        EXPECT_EQ(offered(), 20);
    }
    // Four lists of 20 hold 80 places. If the same 20 came each time, met would stay at 20; three
    // lists give 60 at most, so at least three have to bring new people.
    EXPECT_GT(met.size(), 50);
}

TEST_F(LongPlayTest, AQuestThatWasBoughtBackCanBePlayed) {
    act([](Call& call) {
        constexpr int64_t ofLastWeek = 1060001; // it opens on Saturday
        EXPECT_THROW(needPhase(call, ofLastWeek, 1), Refusal);
        // A future expireAt in the player's own row opens the quest although its day hasn't come;
        // a minute is enough.
        call.player.edit("userQuest", {ofLastWeek}).set("expireAt", call.now + 60);
        // No expectation is needed: a Refusal would be thrown out of here and fail the test.
        needPhase(call, ofLastWeek, 1);
    });
}

TEST_F(LongPlayTest, ConditionsOfEachKindAndOfNone) {
    act([](Call& call) {
        // Three quests serve the table: 7 was won twice and stands at phase 3, 8 was never
        // touched, and 9 was won once and then set back, which counts as not won.
        call.player.edit("userQuest", {7}).set("clearNum", 2);
        call.player.edit("userQuest", {7}).set("questPhase", 3);
        call.player.edit("userQuest", {9}).set("clearNum", 1);
        call.player.edit("userQuest", {9}).set("status", Call::SetBack);
        struct {
            int64_t kind, target, value;
            // Some edges: kind 1 ignores its value, so 5 holds with two victories. Kind 12 holds
            // at the very second. Kind 25 compares victories, 2 being enough for 2 and not for 3,
            // and kind 46 does the same with the phase.
            bool isMet;
        } cases[] = {{0, 0, 0, true},  {1, 7, 5, true},   {1, 8, 0, false},  {12, 0, call.now, true},
                     {25, 7, 2, true}, {25, 7, 3, false}, {36, 7, 0, false}, {36, 8, 0, true},
                     {46, 7, 3, true}, {46, 7, 4, false}, {1, 9, 0, false},  {36, 9, 0, true},
                     {57, 9, 0, true}, {74, 9, 0, false}, {113, 1, 0, false}};
        for (auto& c : cases) EXPECT_EQ(isMet(call, c.kind, c.target, c.value), c.isMet) << c.kind;
        // An unknown kind is not met and leaves a line in the log, which takeLog fetches.
        EXPECT_FALSE(isMet(call.player, call.now, 9999, 1, 1));
        EXPECT_NE(takeLog(), "");
        // The last argument lets only unknown kinds pass. A known one is still judged here, as the
        // next line shows with quest 8.
        EXPECT_TRUE(isMet(call, 9999, 1, 1, true)) << "the client has judged it";
        EXPECT_FALSE(isMet(call, 1, 8, 0, true));
    });
}
