// What the server hands to a battle is what the player's own screens have shown him.
#include "engine/core/content.h"
#include "engine/core/test_log.h"
#include "game/common/kinds/image_limit_count.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/json_manager.h"
#include "game/masterdata/tables/servant/servant_leader_info.h"
#include "game/masterdata/tables/servant/servant_treasure_dvc.h"
#include "game/net/requests/battle_result_request.h"
#include "game/net/requests/battle_setup_request.h"
#include "game/net/wire/compression.h"
#include "game/userdata/random_limit_count_manager.h"
#include "game/userdata/user_servant.h"
#include "server/rules/chance.h"
#include "server/rules/servants.h"
#include "server/test_player.h"

using namespace server;
using namespace game;
using server::Row;
using Numbers = engine::List<int32_t>;

namespace {
// The first three are ids of the player's own userSvt rows, not kinds of servants. Aoba is the id
// of another person in the world, who helps unless a test names somebody else.
constexpr int64_t Guide = 11, Swordsman = 12, Card = 13, Aoba = 5'000'009'001;

// Tests change the server's tables through rules, begin a battle with the client's own request and
// compare its record with what the client's getters or the master rows say. The record is read
// from the server's table, so it is what was really handed over.
struct HandedToBattle : PlayerTest {
    // With a fixed seed, chance draws the same in each run.
    HandedToBattle() { chance::seed(1); }
    // Needed after changes made through rules if a test then asks the client's own tables, which
    // would otherwise still hold the earlier state. The masters come from the packed file that the
    // server serves for its present version.
    void comeBack() { // all tables as the client has them at a start
        signIn("somebody");
        MasterData master(engine::contentPath("served"));
        DataManager::load(
            wire::bunzip2(engine::readContent("served/MasterDataCachesOutput/" + master.version() + "/data.bin")));
        BalanceConfig::Initialize();
        takeLog();
    }
    // Writes the rows directly, so that later quests can be begun without fighting the earlier
    // ones.
    void clear(std::initializer_list<int64_t> quests) {
        rules([&](Call& call) {
            for (auto id : quests) {
                auto quest = call.player.edit("userQuest", {id});
                quest.set("clearNum", 1);
                quest.set("questPhase", 1);
            }
            return 0;
        });
    }
    // Begins a battle, and gives its record.
    Row fight(int32_t quest, int32_t supportsLook = 0, const std::string& looks = "") {
        // The last two are looks that chance has drawn on the client: one number for the helper's
        // servant, and a JSON text from userSvt id to look for the player's own, such as
        // {"11":12}.
        begin<BattleSetupRequest>(quest, 1, 1, helper, 0, 0, 0, 0, 21, 1, Numbers(std::vector<int32_t>{}), supportsLook,
                                  looks);
        // The message is read only when the check fails, so back() isn't called on an empty list.
        EXPECT_TRUE(ui.dialogs.empty()) << ui.dialogs.back().message;
        auto id = Row(success())["battleId"];
        // Copied, since the record is used after look has returned.
        return look([&](Player& player) { return player.find("battle", {id}).copy(); });
    }
    // An id of a servant means something only together with its owner, so both have to match. The
    // default owner is asked for at each call and thus follows signIn. Gives an empty row if
    // nobody matches.
    static Row fighterOf(const Row& battle, int64_t userSvtId, int64_t userId = NetworkManager::UserId()) {
        for (auto& each : battle.value("battleInfo")["userSvt"].items())
            if (Row(each)["id"] == userSvtId && Row(each)["userId"] == userId) return Row(each);
        return {};
    }
    // The deck only marks the helper's place; his values stand in userSvt. He is looked up there
    // under the owner whom the deck names, as he doesn't belong to the player.
    static Row support(const Row& battle) {
        for (auto& member : battle.value("battleInfo")["myDeck"]["svts"].items())
            if (Row(member)["isFollowerSvt"]) return fighterOf(battle, Row(member)["userSvtId"], Row(member)["userId"]);
        return {};
    }
    // standing holds the uniqueId of each enemy who is still there at the end. An empty list
    // therefore means that all have fallen.
    void win(const Row& battle, const Numbers& standing) {
        Numbers none(std::vector<int32_t>{});
        begin<BattleResultRequest>(battle["id"], 1, 1, "", "", engine::List<Numbers>{}, standing,
                                   std::vector<BattleResultRequest::RaidResult>(),
                                   std::vector<BattleResultRequest::SuperBossResult>(), 3, none, 0, Value(),
                                   Value::array(), BattleResultRequest::IntDict(), BattleResultRequest::IntDict());
    }
    // Read by fight at each start, so a test sets it beforehand; 0 asks for nobody.
    int64_t helper = Aoba;
};
}

TEST_F(HandedToBattle, SkillsDevicesAndPassivesAreThoseThatTheStatusShows) {
    // Six cards are made of each kind that has a collection number: three looks, each at limit 0
    // with level 1 and at the highest limit with level 60. A kind whose limitMax is 0 gets level 1
    // both times.
    auto cards = rules([](Call& call) { // everybody new and risen, in each look
        std::vector<int64_t> ids;
        for (auto& kind : call.master.rows("mstSvt")) {
            if (kind["collectionNo"] < 1) continue;
            for (int64_t look : {0, 1, 12}) {
                for (int64_t limit : {int64_t(0), kind["limitMax"]}) {
                    auto card = addServant(call, kind["id"], limit, limit ? 60 : 1);
                    card.set("dispLimitCount", look);
                    ids.push_back(card["id"]);
                }
            }
        }
        return ids;
    });
    // Nothing is told yet; one story after the other is begun, then told.
    std::vector<std::pair<int64_t, int64_t>> stories{{0, 0}};
    // This makes nine rounds: one with nothing told, then each story with 0 and with 1. The rows
    // stay from round to round, so a later story is checked with the earlier ones already told.
    for (int64_t story : {5100002, 5500001, 1000005, 1000007})
        for (int64_t times : {0, 1}) stories.emplace_back(story, times);
    for (auto [story, times] : stories) {
        if (story)
            rules([&](Call& call) {
                auto quest = call.player.edit("userQuest", {story});
                quest.set("questPhase", times);
                quest.set("clearNum", times);
                return 0;
            });
        // The getters below work on the client's tables, which have to learn of the changed story
        // first.
        comeBack();
        for (auto id : cards) {
            auto card = table<UserServantMaster>().getEntityFromId(id);
            std::vector<int64_t> shown, handed;
            // Both lists are compared as a whole, so order counts: three skills, then the device,
            // then the passives. A servant without a device gives 0 in its place.
            for (auto skill : card->getSkillIdList()) shown.push_back(skill);
            auto device = table<ServantTreasureDvcMaster>().getUseEntity(card->svtId, card->userId, card->lv,
                                                                         card->limitCount, card->getDispLimitCount(),
                                                                         card->getFriendshipRank(), -1);
            shown.push_back(device ? device->treasureDeviceId : 0);
            Numbers passives;
            engine::List<std::string> titles, texts;
            card->getPassiveSkillInfo(passives, titles, texts);
            for (auto passive : orEmpty(passives))
                if (passive) shown.push_back(passive);
            rules([&](Call& call) {
                // setAbilities writes into a copy, so the player's row stays as it was for the
                // next round.
                auto described = call.player.find("userSvt", {id}).copy();
                setAbilities(call.master, &call.player, described, call.now);
                for (auto column : {"skillId1", "skillId2", "skillId3", "treasureDeviceId"})
                    handed.push_back(described[column]);
                for (auto passive : described.numbers("classPassive")) handed.push_back(passive);
                return 0;
            });
            EXPECT_EQ(handed, shown) << card->svtId << " at " << card->limitCount << " after " << story;
        }
    }
}

TEST_F(HandedToBattle, EachPassiveSkillCountsOnce) {
    auto battle = fight(1000001);
    for (auto& fighter : {fighterOf(battle, Swordsman), support(battle)}) {
        // Equal to the master's list, entry by entry: a passive skill that was added a second time
        // would make it longer.
        EXPECT_EQ(fighter.numbers("classPassive"), rowOf("mstSvt", fighter["svtId"]).numbers("classPassive"));
        EXPECT_FALSE(fighter.value("passiveSkill")) << "it would come on top";
    }
}

TEST_F(HandedToBattle, WhoHelpsAtTheFestivalIsTheOneWhoWasChosen) {
    clear({1000001, 1000002, 1000003});
    auto battle = fight(1000010);
    // The festival has a list of its own, eventUserSvtLeaderHash, and its first entry is the one
    // who was offered. Taking him from the ordinary list could bring somebody else.
    auto offered = server.look(
        [](World& world) { return Row(world.findPerson(Aoba).value("eventUserSvtLeaderHash")[size_t(0)]); });
    EXPECT_EQ(support(battle)["svtId"], offered["svtId"]);
    // The card that he wears must be the offered one as well, not just the servant.
    EXPECT_EQ(support(battle).numbers("equipTargetIds")[0], Row(offered.value("equipTarget1"))["userSvtId"]);

    helper = 5002; // the quest's own, who has another name there
    std::string name;
    // The name is taken from the deck, because that is where the follower's own name is handed
    // over.
    for (auto& member : fight(1000010).value("battleInfo")["myDeck"]["svts"].items())
        if (Row(member)["isFollowerSvt"]) name = Row(member).text("name");
    EXPECT_EQ(name, rowOf("npcSvtFollower", 6002).text("name"));
}

TEST_F(HandedToBattle, TheLookThatChanceHasShownIsTheLookOfTheBattle) {
    rules([](Call& call) {
        // He needs the high limit, the costumes and the switch for chance, so that there are
        // several looks to draw from.
        auto guide = call.player.edit("userSvt", {Guide});
        guide.set("limitCount", 4);
        guide.set("randomLimitCount", 1);
        call.player.edit("userSvtCollection", {guide["svtId"]}).setNumbers("costumeIds", {11, 12});
        return 0;
    });
    comeBack();
    std::set<int32_t> seen;
    // Stops as soon as six looks have been seen. Sixty draws are the limit, so a look that never
    // comes fails the count below and doesn't hang the test.
    for (int32_t i = 0; i < 60 && seen.size() < 6; ++i) {
        // Off and on again makes chance draw anew; a look that was seen before is skipped without
        // a battle.
        RandomLimitCountManager::EnableRandomLimitCount(false);
        RandomLimitCountManager::EnableRandomLimitCount(true);
        auto card = table<UserServantMaster>().getEntityFromId(Guide);
        auto drawn = RandomLimitCountManager::GetChoiceLimitCount(card.get());
        if (!seen.insert(drawn).second) continue;
        auto fighter = fighterOf(fight(1000001, 0, "{\"11\":" + std::to_string(drawn) + "}"), Guide);
        // A second card takes the looks from the battle and has its own chance switched off. What
        // it shows therefore comes from the handed columns alone, and must agree with the card for
        // which chance has drawn.
        UserServantEntity there(*card);
        there.randomLimitCount = 0;
        there.dispLimitCount = int32_t(fighter["dispLimitCount"]);
        there.iconLimitCount = int32_t(fighter["iconLimitCount"]);
        there.commandCardLimitCount = int32_t(fighter["commandCardLimitCount"]);
        EXPECT_EQ(there.getDispLimitCount(true), card->getDispLimitCount()) << drawn;
        EXPECT_EQ(there.getIconLimitCount(true), card->getIconLimitCount()) << drawn;
        EXPECT_EQ(there.getCommandCardLimitCount(true), card->getCommandCardLimitCount()) << drawn;
        // Skills can depend on the costume, so they are compared for each look that was drawn.
        EXPECT_EQ(fighter["skillId1"], card->getSkillIdList()[0]) << "of the costume";
    }
    EXPECT_EQ(seen.size(), 6);
    // The client's word isn't enough: a look that the servant doesn't have is answered with 0.
    EXPECT_EQ(fighterOf(fight(1000001, 0, "{\"12\":11}"), Swordsman)["dispLimitCount"], 0) << "he has no such costume";
}

// Nobody has to choose a look for that.
TEST_F(HandedToBattle, OthersDontShowHowFarSomebodyComes) {
    constexpr int32_t stargazer = 100500;
    int32_t seen = 0;
    comeBack();
    ImageLimitCount::Initialize();
    rules([&](Call& call) {
        for (auto& lent : call.world.findPerson(5'000'009'002).value("userSvtLeaderHash").items()) {
            // Read in the way of the client, since it is the client's class that hides the later
            // looks.
            auto info = JsonManager::Deserialize<ServantLeaderInfo>(lent);
            if (info->svtId != stargazer) continue;
            info->ChangeLimitCountBySpoilerProtection();
            EXPECT_EQ(info->getDispLimitCount(), 1);
            EXPECT_EQ(info->getIconLimitCount(), 1);
            ++seen;
        }
        return 0;
    });
    // Without this count the test would also pass if she were lent by nobody and nothing had been
    // compared.
    EXPECT_EQ(seen, 2);
}

TEST_F(HandedToBattle, AQuestsCostumeIsWornOnCardsAndFacesToo) {
    constexpr int32_t quest = 1005005;
    constexpr int64_t robe = 12;
    clear({1000001, 1000002, 1000003});
    // No look is sent along, so the robe can only come from the quest.
    auto guide = fighterOf(fight(quest), Guide);
    for (auto column : {"dispLimitCount", "commandCardLimitCount", "iconLimitCount", "portraitLimitCount"})
        EXPECT_EQ(guide[column], robe) << column;
}

TEST_F(HandedToBattle, OnlyTheFallenLeaveSomethingAndMaterialsAreSoldAsWished) {
    // Four neighbouring bits, 13 to 16, which together make 122880. With 0 in their place nothing
    // is sold.
    constexpr int64_t ofAnyStars = 15 << 13;
    clear({1000001, 1000002, 1000003});
    for (bool isSold : {false, true}) {
        rules([=](Call& call) {
            call.user().set("flag", isSold ? ofAnyStars : 0);
            // Set anew in each round, as two battles are begun in each.
            call.user().set("carryOverActPoint", 900);
            return 0;
        });
        auto battle = fight(1002001);
        // The ids are kept for the second battle of the round, in which everybody is reported as
        // still standing.
        std::vector<int32_t> all;
        for (auto& wave : battle.value("battleInfo")["enemyDeck"].items())
            for (auto& enemy : wave["svts"].items()) all.push_back(int32_t(Row(enemy)["uniqueId"]));
        // Cards and QP are taken down before the result is sent, as the drops are given out with
        // it.
        auto cards = count("userSvt");
        auto qp = user("qp");
        win(battle, Numbers(std::vector<int32_t>{}));
        int64_t materials = 0, paid = 0;
        auto drops = success()["resultDropInfos"];
        for (auto& each : drops.items()) {
            Row drop(each);
            // Only drops of type 1 are followed here; the others may come too, but aren't counted.
            if (drop["type"] != 1) continue;
            ++materials;
            paid += drop["sellQp"];
            // What was sold has no card to point to, so its userSvtId is 0; what was kept names
            // its new row.
            EXPECT_EQ(drop["userSvtId"] == 0, isSold);
        }
        EXPECT_GT(materials, 0);
        EXPECT_EQ(paid > 0, isSold);
        // If three materials drop, three new cards have to be there when they are kept, and none
        // when they are sold.
        EXPECT_EQ(count("userSvt"), cards + (isSold ? 0 : size_t(materials)));
        // At least the price, because the battle itself may bring QP as well.
        EXPECT_GE(user("qp"), qp + paid);

        win(fight(1002001), Numbers(all));
        EXPECT_TRUE(success()["resultDropInfos"].items().empty()) << "everybody still stands";
    }
}

TEST_F(HandedToBattle, AQuestsPageNamesAllWhoComeThere) {
    rules([](Call& call) {
        for (auto& page : call.master.rows("mstViewQuestInfo")) {
            // Sets, because somebody who comes in several waves or phases is named once. They have
            // to be equal, so the page may neither leave anybody out nor name one who never comes.
            std::set<int64_t> shown, met;
            for (auto& enemy : call.master.all("mstViewEnemy", {{"questId", page["questId"]}}))
                shown.insert(enemy["svtId"]);
            for (auto& phase : call.master.all("mstQuestPhase", {{"questId", page["questId"]}})) {
                auto battle = battleOf(call, phase["questId"], phase["phase"]);
                // The deck of the enemies holds only their ids; the kind stands in userSvt, where
                // enemies have 0 as their owner.
                for (auto& wave : battle.value("battleInfo")["enemyDeck"].items())
                    for (auto& enemy : wave["svts"].items())
                        met.insert(fighterOf(battle, Row(enemy)["userSvtId"], 0)["svtId"]);
            }
            EXPECT_EQ(shown, met) << page["questId"];
        }
        return 0;
    });
}

TEST_F(HandedToBattle, WhoIsLentComesAsHeIsNow) {
    // Taken before another player signs in, since UserId would then give that one.
    auto owner = NetworkManager::UserId();
    // The support list is set up first and the servant and his card change afterwards. If the
    // values were kept from this moment, the checks below would find the old ones.
    ask<wire::action::FollowerSetup>({{"supportDeckId", "1"},
                                      {"followerData", R"([{"classId":0,"userSvtId":12,"userSvtEquipId":13}])"},
                                      {"mainSupportDeckId", "1"}});
    auto [card, code] = rules([](Call& call) { // later he grows
        auto swordsman = call.player.edit("userSvt", {Swordsman});
        swordsman.set("limitCount", 4);
        // The support has a look of his own, 1, although his limit is 4. With chance switched on
        // for supports, the look sent with the request goes before it.
        swordsman.set("limitCountSupport", 1);
        swordsman.set("randomLimitCountSupport", 1);
        addExp(call, call.player.edit("userSvt", {Card}), 100000);
        auto code = addCommandCode(call, 8400030);
        // The code goes into the second place, with the first left empty, so the order of the
        // places is checked too.
        call.player.edit("userSvtCommandCode", {swordsman["svtId"]}).setNumbers("userCommandCodeIds", {0, code["id"]});
        // The card is copied because it is compared long after this call. Of the code its kind is
        // kept, while the list holds the id of its row.
        return std::pair(call.player.find("userSvt", {Card}).copy(), code["commandCodeId"]);
    });
    EXPECT_EQ(
        Row(look([](Player& player) { return player.find("userSvtLeader", {0, 1}).value("equipTarget1"); }))["lv"],
        card["lv"])
        << "so his own list says, too";
    signIn("another");
    begin<TopSignupRequest>();
    signIn("another");
    helper = owner;
    // The same servant comes in look 2 when the request says so, and in his set look 1 when it
    // says nothing.
    EXPECT_EQ(support(fight(1000001, 2))["dispLimitCount"], 2) << "as chance has shown him";
    auto battle = fight(1000001);
    auto lent = support(battle);
    EXPECT_GT(lent["skillId1"], 0);
    EXPECT_EQ(lent["dispLimitCount"], 1);
    for (auto& each : battle.value("battleInfo")["userSvt"].items()) {
        // The borrower may have cards with the same numbers, so the lent one is found by its owner
        // and kind.
        if (Row(each)["userId"] != owner || Row(each)["svtId"] != card["svtId"]) continue;
        EXPECT_EQ(Row(each)["lv"], card["lv"]);
        EXPECT_EQ(Row(each)["atk"], card["atk"]);
        EXPECT_GT(Row(each)["skillId1"], 0);
    }
    auto codes = lent.numbers("userCommandCodeIds");
    // Has to stop here if it fails, because the second entry is read next.
    ASSERT_EQ(codes.size(), 2);
    // An id alone tells a borrower nothing: the row of the owner's code has to come along in the
    // battle.
    bool isThere = std::ranges::any_of(battle.value("userCommandCode").items(), [&](auto& each) {
        return Row(each)["id"] == codes[1] && Row(each)["commandCodeId"] == code;
    });
    EXPECT_TRUE(isThere);

    signIn("somebody");
    rules([](Call& call) {
        // Chance is now switched off for this servant but on for all whom the player lends,
        // through bit 18 of his flag. The result must be the same as before.
        call.player.edit("userSvt", {Swordsman}).set("randomLimitCountSupport", 0);
        // The comma gives back 0 after the flag is set, as rules hands on what its function
        // returns.
        return call.user().set("flag", 1 << 18), 0;
    });
    signIn("another");
    EXPECT_EQ(support(fight(1000001, 2))["dispLimitCount"], 2) << "as his option shows all whom he lends";
}

TEST_F(HandedToBattle, WhetherSupportsAreSentIsSaidByTheQuestsPhase) {
    constexpr int64_t onlySupports = 1 << 29, npc = 3;
    helper = 0;
    for (int64_t flag : {int64_t(0), onlySupports}) {
        rules([&](Call& call) {
            // The master's row is changed in place between two otherwise equal battles, so only
            // the flag of the phase can make the difference: followerType is 0 without it and 3
            // with it.
            call.master.find("mstQuestPhaseDetail", {{"questId", 1003009}, {"phase", 1}}).set("flag", flag);
            return 0;
        });
        EXPECT_EQ(fight(1003009)["followerType"], flag ? npc : 0);
    }
}

TEST_F(HandedToBattle, WhomTheQuestLendsIsAsThePartyHasShownHim) {
    helper = 0;
    for (int32_t quest : {1003003, 1003008, 1003009, 1003010, 1003012}) {
        auto battle = fight(quest);
        auto offers =
            server.look([&](World& world) { return world.master().all("npcFollower", {{"questId", quest}}); });
        auto& members = battle.value("battleInfo")["myDeck"]["svts"].items();
        // The whole deck is lent in these quests. The sizes must agree before the loop, which
        // reads both lists with one index and so also expects the same order.
        ASSERT_EQ(offers.size(), members.size());
        for (size_t i = 0; i < offers.size(); ++i) {
            // An offer only points to its servant through leaderSvtId; the values that the party
            // screen shows are in that row.
            auto shown = rowOf("npcSvtFollower", offers[i]["leaderSvtId"]),
                 fights = fighterOf(battle, Row(members[i])["userSvtId"]);
            for (auto column : {"svtId", "hp", "atk", "treasureDeviceId", "skillId1", "skillId2", "skillId3"})
                EXPECT_EQ(shown[column], fights[column]) << quest << " " << i << " " << column;
        }
    }
}
