// A quest from its price to its rewards, over a real socket.
#include "game/masterdata/data_manager.h"
#include "game/net/requests/battle_command_spell_request.h"
#include "game/net/requests/battle_result_request.h"
#include "game/net/requests/battle_resume_request.h"
#include "game/net/requests/battle_scenario_request.h"
#include "game/net/requests/battle_setup_request.h"
#include "game/net/requests/battle_use_continue_request.h"
#include "game/net/requests/event_daily_point_request.h"
#include "game/net/requests/event_mission_clear_reward_request.h"
#include "game/net/requests/item_use_request.h"
#include "game/net/requests/servant_equip_set_request.h"
#include "server/rules/battles.h"
#include "server/rules/chance.h"
#include "server/rules/gifts.h"
#include "server/rules/wallet.h"
#include "server/test_player.h"

using namespace server;
using namespace game;
using server::Row;
using Numbers = engine::List<int32_t>;

namespace {
// The ids of the sample world that several tests below share; ids that serve a single test are
// declared inside it.
constexpr int32_t Quest = 1000001, NextQuest = 1000002, EventQuest = 1000010, Event = 80001;
// EnemiesBeaten is a key in userEventMissionConditionDetail, not a count. The count stands in that
// row's progressNum.
constexpr int64_t Lender = 5'000'009'001, EnemiesBeaten = 111;

// A test sets a battle up, reads its id with battle(), then reports a result under that id.
// battle() and success() look at the reply to the latest request, so the id has to be taken before
// anything else is sent.
struct BattleTest : PlayerTest {
    // A fixed seed makes the draws of chance repeat from run to run. A test that needs a certain
    // roll seeds again just before it.
    BattleTest() { chance::seed(1); }
    // The support is Lender in each battle set up here, and 21 is the outfit whose experience is
    // checked later. A refusal comes back as "ng", which the tests compare with.
    const std::string& setUp(int32_t quest, int32_t phase = 1, int32_t itemId = 0) {
        return begin<BattleSetupRequest>(quest, phase, 1, Lender, 0, itemId, 0, 0, 21, 1,
                                         Numbers(std::vector<int32_t>{}), 0, "");
    }
    // A result of 1 is a win, 2 a loss and 3 giving up. The rest of the report is the same for
    // each of them.
    const std::string& report(int64_t battle, int32_t result) {
        Numbers none(std::vector<int32_t>{});
        // The same viewing goes into the report twice, so that a test can see the device end up in
        // tdPlayed once.
        auto film = Value::dictionary({{"userSvtId", 12}, {"seqId", 100200}});
        // These figures can be traced to the player's rows: the pair 100100, 5 sets bit 5 of
        // voicePlayed for servant 100100, and the pair 100100, 2 sets her svtCommonFlag to 2.
        return begin<BattleResultRequest>(battle, result, 1, "", "", engine::List<Numbers>{{100100, 5}}, none,
                                          std::vector<BattleResultRequest::RaidResult>(),
                                          std::vector<BattleResultRequest::SuperBossResult>(), 3, none, 0, Value(),
                                          Value::array({film, film}), BattleResultRequest::IntDict(),
                                          BattleResultRequest::IntDict({{100100, 2}}));
    }
    int64_t battle() { return Row(success())["battleId"]; }
    // Asks the server's own rule for the points, inside a Call, instead of reading a column that
    // the rule may have to interpret.
    int64_t actions() {
        return rules([](Call& call) { return actionPoints(call); });
    }
};
}

// The first report has to bring everything, and the second report of the same battle nothing more.
TEST_F(BattleTest, AQuestIsPaidFoughtAndRewardedOnce) {
    EXPECT_NE(setUp(Quest), "ng");
    auto id = battle();
    // This quest takes its price when the battle is set up, before anything is won: 40 points
    // become 37.
    EXPECT_EQ(actions(), 40 - 3);
    look([&](Player& player) {
        auto info = player.find("battle", {id}).value("battleInfo");
        EXPECT_EQ(info["myDeck"]["svts"].items().size(), 3) << "two of the player's and the support";
        EXPECT_EQ(info["enemyDeck"].items().size(), 1);
        EXPECT_EQ(info["userSvt"].items().size(), 7);
        std::set<int64_t> unique;
        // The set outlives both rounds of this loop, so a uniqueId that an ally shares with an
        // enemy fails as well as one repeated within a deck.
        for (auto& deck : {info["myDeck"], info["enemyDeck"][size_t(0)]}) {
            for (auto& member : deck["svts"].items()) {
                EXPECT_TRUE(unique.insert(Row(member)["uniqueId"]).second);
                // Id and owner are compared together. The support belongs to another account, so
                // its id alone might point to one of the player's own cards.
                bool hasRecord = std::ranges::any_of(info["userSvt"].items(), [&](auto& fighter) {
                    return Row(fighter)["id"] == Row(member)["userSvtId"] &&
                           Row(fighter)["userId"] == Row(member)["userId"];
                });
                EXPECT_TRUE(hasRecord) << Row(member).text("name");
            }
        }
        // The record is taken by its place, so this relies on the order in which the server writes
        // userSvt.
        auto swordsman = Row(info["userSvt"][size_t(1)]);
        EXPECT_EQ(swordsman["skillId2"], 1001002);
        EXPECT_EQ(swordsman["treasureDeviceId"], 1001001);
        return 0;
    });

    // Taken before the report, because the expectations below are differences from these figures.
    auto qp = user("qp"), exp = user("exp"), stones = user("stone");
    auto points = column("tblUserGame", {}, "friendPoint");
    EXPECT_NE(report(id, 1), "ng");
    auto reward = success();
    // The reply carries the user's row as it was before the rewards, so its qp is still the old
    // figure while the stored one has grown by 1000.
    EXPECT_EQ(Row(reward["oldUserGame"][size_t(0)])["qp"], qp);
    EXPECT_EQ(user("qp"), qp + 500 + 500) << "the phase's, and what an enemy dropped";
    EXPECT_EQ(user("exp"), exp + 60);
    EXPECT_EQ(column("userEquip", {21}, "exp"), 60) << "his outfit learns, too";
    EXPECT_GT(user("stone"), stones) << "the first time brings some";
    EXPECT_EQ(column("userQuest", {Quest}, "clearNum"), 1);
    EXPECT_EQ(column("userSvtCollection", {100100}, "friendship"), 100);
    EXPECT_EQ(column("userSvtCollection", {800100}, "friendship"), 0) << "the road brings the guide closer";
    EXPECT_EQ(column("userSvtCollection", {100100}, "svtCommonFlag"), 2);
    EXPECT_EQ(column("userSvtCollection", {100100}, "voicePlayed"), 1 << 5);
    auto seen = look([](Player& player) { return player.find("userSvtCollection", {100100}).numbers("tdPlayed"); });
    EXPECT_EQ(seen, std::vector<int64_t>{100200}) << "his device needn't be watched again";
    EXPECT_EQ(column("userEventMissionConditionDetail", {EnemiesBeaten}, "progressNum"), 3);
    // Nobody has made the lender a friend here, so the amount for strangers applies. Reading it
    // from the master data keeps the test valid when the figure changes.
    auto thanks = rules([](Call& call) { return call.master.constant("NOT_FRIEND_POINT"); });
    EXPECT_EQ(column("tblUserGame", {}, "friendPoint"), points + thanks) << "for a stranger, whatever the client says";

    // The same id once more: the client is told that the battle is over, and the quest's clearNum
    // stays at 1.
    report(id, 1);
    EXPECT_EQ(ui.dialogs.back().message, "戰鬥已經結束");
    EXPECT_EQ(column("userQuest", {Quest}, "clearNum"), 1);
}

TEST_F(BattleTest, EverybodyWearsHisCardWithItsSkill) {
    constexpr int64_t Swordsman = 12, Card = 13;
    begin<ServantEquipSetRequest>(ServantEquipSetRequest::SvtEquipInfo{Swordsman, Card});
    setUp(Quest);
    // The id is read from the reply while the lambda is being made, before look() runs it on the
    // server's player. The lambda find below has a parameter of the same name, which hides it
    // there.
    look([&, id = battle()](Player& player) {
        auto info = player.find("battle", {id}).value("battleInfo");
        // An id without a record gives an empty Row, so a missing fighter shows up in the
        // expectations below.
        auto find = [&](int64_t id) {
            for (auto& each : info["userSvt"].items())
                if (Row(each)["id"] == id) return Row(each);
            return Row();
        };
        for (size_t place : {1, 2}) { // his own, and the support
            auto member = Row(info["myDeck"]["svts"][place]);
            auto cards = find(member["userSvtId"]).numbers("equipTargetIds");
            // The deck's member and the fighter's record both list the card that is worn, under
            // different names, and the two lists have to agree.
            EXPECT_EQ(cards, member.numbers("userSvtEquipIds"));
            EXPECT_GT(find(cards[0])["skillId1"], 0) << member.text("name");
        }
        return 0;
    });
}

TEST_F(BattleTest, WhoHadWonTheRoadBeforeFindsTheGuidesKeepsakeAmongHisPresents) {
    // The quest is marked as cleared without a battle, so the keepsake can't have come from
    // winning it and has to come from signing in.
    rules([](Call& call) {
        call.player.edit("userQuest", {1000007}).set("clearNum", 1);
        return 0;
    });
    // Signing in a second time shows that the present isn't added again.
    for (int32_t day = 0; day < 2; ++day) signIn("somebody");
    auto presents = look([](Player& player) { return player.all("userPresentBox"); });
    EXPECT_EQ(std::ranges::count_if(presents, [](auto& row) { return row["objectId"] == 9300020; }), 1);
}

TEST_F(BattleTest, AFriendGivesAKeepsakeOnceThatGrowsWithTheBond) {
    // Sets the rank and a total one point below the figure in that rank's row, so that the next
    // win is enough to pass it.
    auto befriend = [&](int64_t rank) { // up to the edge of the next one
        rules([=](Call& call) {
            auto next = call.master.find("mstFriendship", {{"id", 1}, {"rank", rank}})["friendship"];
            auto known = call.player.edit("userSvtCollection", {100100});
            known.set("friendshipRank", rank);
            known.set("friendship", next - 1);
            return 0;
        });
    };
    // One win from here passes the edge of rank 4 and brings the keepsake.
    befriend(4);
    setUp(Quest);
    report(battle(), 1);
    Row keepsake(success()["friendshipRewardInfos"][size_t(0)]);
    EXPECT_EQ(keepsake["targetSvtId"], 100100);
    EXPECT_EQ(column("userSvt", {keepsake["userSvtId"]}, "svtId"), 9300010);
    // Kept for comparison: when the bond grows further, this same card has to become stronger.
    auto attack = column("userSvt", {keepsake["userSvtId"]}, "atk");
    // A win that passes no such edge has nothing to report about keepsakes.
    setUp(Quest);
    report(battle(), 1);
    EXPECT_TRUE(success()["friendshipRewardInfos"].items().empty());
    // Past the edge of rank 6 the card isn't given a second time. The reply names the same
    // userSvtId, and that card's limitCount and attack have risen.
    befriend(6);
    setUp(Quest);
    report(battle(), 1);
    EXPECT_EQ(Row(success()["friendshipRewardInfos"][size_t(0)])["userSvtId"], keepsake["userSvtId"]);
    EXPECT_EQ(column("userSvt", {keepsake["userSvtId"]}, "limitCount"), 2);
    EXPECT_GT(column("userSvt", {keepsake["userSvtId"]}, "atk"), attack);
    look([](Player& player) {
        auto isKeepsake = [](auto& card) { return card["svtId"] == 9300010; };
        EXPECT_EQ(std::ranges::count_if(player.all("userSvt"), isKeepsake), 1);
        return 0;
    });
    // The comma drops what remove() returns and makes 0 the result of the lambda.
    rules([&](Call& call) { return call.player.remove("userSvt", {keepsake["userSvtId"]}), 0; });
    setUp(Quest);
    report(battle(), 1);
    EXPECT_TRUE(success()["friendshipRewardInfos"].items().empty()) << "whoever parts with it gets no other";
    // The edge of rank 9 brings an item instead of a card, although the keepsake has been removed.
    befriend(9);
    setUp(Quest);
    report(battle(), 1);
    EXPECT_EQ(column("userItem", {1000}, "num"), 1) << "the bond can grow beyond its limit";
    // The total is read after the win that passed the edge, so the next win has to leave it
    // exactly there.
    auto reached = column("userSvtCollection", {100100}, "friendship");
    setUp(Quest);
    report(battle(), 1);
    EXPECT_EQ(column("userSvtCollection", {100100}, "friendship"), reached) << "but not before it is raised";
}

// The first win makes 120 points, which passes the thresholds at 50 and 100 together and brings
// two presents. The second win starts from 120, past both, and brings none.
TEST_F(BattleTest, PointsInAnEventBringPresents) {
    auto presents = count("userPresentBox");
    setUp(EventQuest);
    report(battle(), 1);
    EXPECT_EQ(column("userEventPoint", {Event, 0}, "value"), 120);
    EXPECT_EQ(count("userPresentBox"), presents + 2) << "what 50 and 100 points bring";
    auto met = look([](Player& player) { return player.find("userQuestInfo", {EventQuest}).numbers("enemyIds"); });
    EXPECT_FALSE(met.empty()) << "the quest's page tells of them from now on";
    setUp(EventQuest);
    report(battle(), 1);
    // As with the user's row, the reply tells the points from before this win, so 120 is the sum
    // that the first battle left.
    EXPECT_EQ(Row(success()["oldUserEventPoint"][size_t(0)])["value"], 120);
    EXPECT_EQ(count("userPresentBox"), presents + 2) << "once";
}

TEST_F(BattleTest, TheRightToACostumeIsNewsOnlyToWhoHasNone) {
    constexpr int64_t Guide = 800100, Robe = 11;
    using Ids = std::vector<int64_t>;
    // The sign tells a costume's state: -11 is bought but not made yet, 11 is made. Either one in
    // the list silences the announcement that an empty list gets.
    for (auto& [costumes, news] : {std::pair(Ids{}, 1), {Ids{-Robe}, 0}, {Ids{Robe}, 0}}) { // none, bought, made
        rules([&](Call& call) {
            auto known = call.player.edit("userSvtCollection", {Guide});
            known.set("maxLimitCount", 1);
            known.setNumbers("costumeIds", costumes);
            // Without its row the quest counts as never won, so each round tests a first win
            // again.
            return call.player.remove("userQuest", {EventQuest}), 0;
        });
        setUp(EventQuest);
        report(battle(), 1);
        EXPECT_EQ(success()["costumeReleaseAnnounce"].items().size(), news);
    }
}

TEST_F(BattleTest, AForgedResultWinsNothing) {
    setUp(Quest);
    auto id = battle();
    auto stones = user("stone");
    auto forged = R"({"battleId":)" + std::to_string(id) + R"(,"battleResult":1,"winResult":1,"battleStatus":"0000"})";
    // The JSON claims a win but is written by hand and sent as a bare field. BattleResultRequest,
    // which puts together the other reports here, has no part in it.
    ask<wire::action::BattleResult>({{"result", forged}});
    expectRefusal("戰鬥結果錯誤");
    EXPECT_EQ(column("userQuest", {Quest}, "clearNum"), 0);
    // The refusal has left the battle standing, so it can still be given up under its id. That
    // removes its row and brings no stone.
    EXPECT_NE(report(id, 3), "ng") << "giving up";
    EXPECT_EQ(user("stone"), stones);
    EXPECT_EQ(count("battle"), 0);
}

TEST_F(BattleTest, ABattleGoesOnAfterTheGameEnded) {
    setUp(Quest);
    auto id = battle();
    Numbers turns(std::vector<int32_t>{});
    // The client may name the battle or send -1 when it doesn't know the id, and gets the running
    // one either way. An id that isn't the running battle's is refused.
    EXPECT_EQ(beginAndRead<BattleResumeRequest>(id, Quest, 1, turns)["battleId"], id);
    EXPECT_EQ(beginAndRead<BattleResumeRequest>(-1, Quest, 1, turns)["battleId"], id);
    begin<BattleResumeRequest>(id + 1, Quest, 1, turns);
    expectRefusal("戰鬥已經結束");

    auto stones = user("stone");
    for (int32_t i = 0; i < 2; ++i) { // the second one repeats the first, from a client that started again
        // Each request gets a key of its own, so the repeat can't be told by its key. It has to be
        // recognised by the battle and the number of the continue or spell, which are the same in
        // both rounds.
        NetworkManager::userKey("key " + std::to_string(i));
        EXPECT_EQ(begin<BattleUseContinueRequest>(id, turns, 1), "ok");
        NetworkManager::userKey("key too " + std::to_string(i));
        EXPECT_EQ(begin<BattleCommandSpellRequest>(id, 1, turns, 1, false), "ok");
    }
    // Two rounds of requests, both answered with "ok", have cost a single stone.
    EXPECT_EQ(user("stone"), stones - 1);
    EXPECT_EQ(rules([](Call& call) { return commandSpells(call); }), 2);
}

TEST_F(BattleTest, QuestsOpenOneAfterTheOther) {
    // Phase 2 is asked for while phase 1 hasn't been played, which is what the refusal is about.
    begin<BattleScenarioRequest>(Quest, 2, Numbers(std::vector<int32_t>{}));
    expectRefusal("關卡尚未開放");
    rules([](Call& call) {
        // Leaves 2 of the 40 points, too few for the next quest.
        payActionPoints(call, 38);
        return 0;
    });
    setUp(NextQuest);
    expectRefusal("AP不足");
    // A refused action changes nothing, so the attempt isn't counted either.
    EXPECT_EQ(column("userQuest", {NextQuest}, "challengeNum"), 0);
    constexpr int64_t OfTheFestival = 1000010;
    // Moves the server's clock 21 days on, past the end of the quest.
    server.clockOffset(21 * 86400); // his map is still open
    begin<BattleScenarioRequest>(OfTheFestival, 1, Numbers(std::vector<int32_t>{}));
    expectRefusal("關卡已經結束");
}

// Both phases are marked as done. Setting up phase 1 starts the quest over, so phase 2, which was
// behind him a moment ago, has to be earned again.
TEST_F(BattleTest, AQuestThatIsFoughtAgainBeginsAnew) {
    constexpr int32_t OfTwoPhases = 1000004;
    rules([](Call& call) {
        call.player.edit("userQuest", {OfTwoPhases}).set("questPhase", 2);
        return 0;
    });
    EXPECT_NE(setUp(OfTwoPhases), "ng");
    setUp(OfTwoPhases, 2);
    expectRefusal("關卡尚未開放");
}

TEST_F(BattleTest, DeedsBringMissionsOn) {
    // Claimed too early at first, so that the claim after the scenario shows that playing it made
    // the difference.
    begin<EventMissionClearRewardRequest>(1);
    expectRefusal("尚未達成任務");
    auto qp = user("qp");
    EXPECT_NE(begin<BattleScenarioRequest>(Quest, 1, Numbers(std::vector<int32_t>{})), "ng");
    // At 4 the reward can be claimed, as the next request does. At 3 the mission is under way.
    EXPECT_EQ(column("userEventMission", {1}, "missionProgressType"), 4);
    EXPECT_EQ(column("userEventMission", {2}, "missionProgressType"), 3) << "one of seven";
    EXPECT_NE(begin<EventMissionClearRewardRequest>(1), "ng");
    // 500 for the quest's phase and 5000 for the mission.
    EXPECT_EQ(user("qp"), qp + 500 + 5000);
    begin<EventMissionClearRewardRequest>(1);
    expectRefusal("已領取獎勵");

    EXPECT_EQ(beginAndRead<EventDailyPointRequest>(80001)["eventDailyPoint"], 100);
    EXPECT_EQ(begin<EventDailyPointRequest>(80001), "{}") << "once a day";
    rules([](Call& call) {
        giveItem(call, 304, 1);
        return 0;
    });
    auto dice = beginAndRead<ItemUseRequest>(304, 1, 80001)["diceValue"];
    EXPECT_TRUE(dice >= 1 && dice <= 6);
}

TEST_F(BattleTest, ThePieceOfABoardGameStopsWhereAQuestWaits) {
    constexpr int32_t Game = 80006;
    // Puts the piece on a square with the given flag directly, without a roll.
    auto stand = [&](int64_t square, int64_t flag) {
        rules([=](Call& call) {
            auto event = call.player.edit("userEvent", {Game});
            event.set("value", square);
            event.set("flag", flag);
            return 0;
        });
    };
    // Clears a phase through the server's rule alone, with an empty battle and no request.
    auto win = [&](int64_t quest) { rules([=](Call& call) { return winPhase(call, quest, 1, {}); }); };
    stand(20, 128);
    // Seeded after the piece is placed and right before the roll, so that the six is the next
    // draw.
    chance::seed(4); // a six
    begin<ItemUseRequest>(304, 1, Game);
    EXPECT_EQ(column("userEvent", {Game}, "value"), 1) << "past the last square, and held back by the first";
    // The piece stands on a square whose quest isn't won yet, so another roll is refused until
    // win() below has cleared it.
    begin<ItemUseRequest>(304, 1, Game);
    expectRefusal("請先完成這一格的關卡");
    win(1020001);
    EXPECT_EQ(column("userEvent", {Game}, "flag"), 128);
    // No roll follows here. Winning the quest of square 6 moves the piece by itself to 11, and the
    // flag stays at 0 because another quest holds it there.
    stand(6, 0);
    win(1020003);
    EXPECT_EQ(column("userEvent", {Game}, "value"), 11) << "sent on, to where another one waits";
    EXPECT_EQ(column("userEvent", {Game}, "flag"), 0);
}

TEST_F(BattleTest, ANewRoundSetsQuestsBackThatPayOnlyOnce) {
    constexpr int32_t Game = 80006, NewRound = 1020011, Waiting = 1020002;
    // The piece stands on the square of a quest that is already won, so nothing would hold it back
    // before the new round begins.
    rules([](Call& call) {
        call.player.edit("userEvent", {Game}).set("value", 3);
        auto won = call.player.edit("userQuest", {Waiting});
        for (auto column : {"clearNum", "questPhase"}) won.set(column, 1);
        return 0;
    });
    // Playing this scenario sets the quest's phase back to 0, which is why the roll after it is
    // refused.
    begin<BattleScenarioRequest>(NewRound, 1, Numbers(std::vector<int32_t>{}));
    EXPECT_EQ(column("userQuest", {Waiting}, "questPhase"), 0);
    begin<ItemUseRequest>(304, 1, Game);
    expectRefusal("請先完成這一格的關卡");
    // Counted before the quest is won for the second time: its dice must not be paid again, while
    // a piece that he doesn't have yet is still given.
    auto dice = column("userItem", {304}, "num");
    auto pieces = count("userEventBoardGameToken");
    setUp(Waiting);
    report(battle(), 1);
    EXPECT_EQ(column("userQuest", {Waiting}, "questPhase"), 1);
    EXPECT_EQ(column("userItem", {304}, "num"), dice);
    EXPECT_EQ(count("userEventBoardGameToken"), pieces + 1) << "but a piece that he lacks";
}

// Both battles are set up the same way. After the loss the points are as before, and after the win
// the quest's actConsume is missing.
TEST_F(BattleTest, SomeQuestsArePaidOnlyByWhoWins) {
    constexpr int32_t Shore = 1050002;
    auto before = actions();
    setUp(Shore);
    report(battle(), 2);
    EXPECT_EQ(actions(), before);
    setUp(Shore);
    report(battle(), 1);
    EXPECT_EQ(actions(), before - rowOf("mstQuest", Shore)["actConsume"]);
}

TEST_F(BattleTest, WhoeverLendsSomebodyIsThankedAndWhatWasTakenAlongBringsSomething) {
    rules([](Call& call) {
        constexpr int64_t charm = 306;
        auto& lender = call.world.createPlayer();
        auto before = lender.find("tblUserGame", {})["friendPoint"];
        // A copy, so that the lender and the charm set below go into what winPhase() is given and
        // not into the row that battleOf() returned.
        auto battle = battleOf(call, Quest).copy();
        battle.set("followerId", lender.id());
        auto info = battle.value("battleInfo");
        info.set("boostItems", Value::array({Value::dictionary({{"itemId", charm}})}));
        // The changed battleInfo is written back into the copy before winPhase() reads it.
        battle.set("battleInfo", info);
        auto success = winPhase(call, Quest, 1, battle);
        EXPECT_EQ(lender.find("tblUserGame", {})["friendPoint"], before + call.master.constant("NOT_FRIEND_POINT"));
        EXPECT_FALSE(success["resultBoostItemRewardInfos"].items().empty());
        return 0;
    });
}

TEST_F(BattleTest, WhatWasGivenToEachLenderAtAnEventIsCounted) {
    constexpr int32_t charm = 306;
    rules([](Call& call) {
        // The 1 has to be 64 bits wide, since a shift by 36 goes beyond a 32-bit int. The bit is
        // added to the event's flags below with an OR, which keeps the others.
        constexpr int64_t isForFriends = int64_t(1) << 36;
        auto detail = call.master.find("mstEventDetail", {{"eventId", Event}});
        detail.set("flag", detail["flag"] | isForFriends);
        // One charm for each of the two rounds below.
        giveItem(call, charm, 2);
        return 0;
    });
    // The lender is the same both times, so there has to be one entry whose count goes from 1 to
    // 2, not two entries.
    for (int64_t times : {1, 2}) {
        EXPECT_NE(setUp(EventQuest, 1, charm), "ng");
        auto counts =
            look([](Player& player) { return player.find("eventBoostItemUsed", {Event}).value("usedCount"); });
        // This one is an ASSERT because the lines after it read the first entry.
        ASSERT_EQ(counts.items().size(), 1);
        EXPECT_EQ(Row(counts[size_t(0)])["userId"], Lender);
        EXPECT_EQ(Row(counts[size_t(0)])["count"], times);
        report(battle(), 1);
    }
}

TEST_F(BattleTest, AGiftMayChangeWithTheDay) {
    constexpr int64_t Soup = 106, Saturday = 1804867200; // the festival's last
    // Tests the exact edge: one second before the moment the gift is 1, at the moment itself it is
    // 2. Eight hours added to 1804867200 make exactly 20890 days, so it is the first second of a
    // server's day.
    for (auto [now, num] : {std::pair(Saturday - 1, 1), {Saturday, 2}}) {
        rules([=](Call& call) {
            // Changes the moment for this Call alone; the server's clock stays where it is.
            call.now = now;
            EXPECT_EQ(giftRows(call, Soup)[0]["num"], num);
            return 0;
        });
    }
}

TEST_F(BattleTest, TheClientKnowsWhatItIsSent) {
    setUp(Quest);
    report(battle(), 1);
    // A second battle is left running, so that the cache holds a battle's row as well as what the
    // first one brought.
    setUp(Quest);
    // What the server keeps in a row for itself.
    const std::set<std::string> own{"spellNumber", "continueNumber", "followerClassId", "limitCount", "lv"};
    auto cache = look([](Player& player) {
        std::string text;
        engine::json::write(text, player.wholeCache());
        return text;
    });
    auto tables = engine::json::parse(cache)["replaced"];
    for (auto& [name, rows] : tables.members()) {
        auto table = DataManager::findTable(name);
        // An ASSERT, since the table is dereferenced below. A name that the client doesn't know
        // ends the test here.
        ASSERT_TRUE(table) << name;
        if (rows.items().empty()) continue;
        // The first row speaks for its table: a column that appears in a later row alone isn't
        // looked at.
        for (auto& [column, value] : rows[size_t(0)].members())
            EXPECT_TRUE(table->rowType().find(column) || own.contains(column)) << name << "." << column;
    }
}
