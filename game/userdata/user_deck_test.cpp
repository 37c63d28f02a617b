/*
 * Checks what parties report about their members and equipment, who represents the player, and how
 * support decks are put together. Each test starts from the Parties fixture, which loads rows as
 * JSON, and may load further tables or replace one before it asks. The tables are reached through
 * the global table function, so a test sees what the fixture loaded. The helper ids writes 0 for
 * an empty place, which lets the expected lists show positions as well as servants.
 */
#include "game/masterdata/balance_config.h"
#include "game/userdata/test_player.h"
#include "game/userdata/user_deck.h"
#include "game/userdata/user_game.h"
#include "game/userdata/user_servant.h"
#include "game/userdata/user_servant_leader.h"
#include <gtest/gtest.h>

using namespace game;
using Ids = List<int64_t>;

// Servants 1 to 4 and 9, the heroine; equipment 11 and 12. Party 1 holds 1 with 11 and the support at its second place,
// party 3 the heroine, 2 and 77, who has left.
struct Parties : testing::Test {
    TestPlayer player;
    Parties() {
        BalanceConfig::DeckMax = 10;
        // The order of rows matters: party 3 stands before party 1, so lists gathered in table
        // order begin with the heroine. activeDeckId 31 means party 3 by its row id. The row of
        // user 7 must stay out of the lists asked for user 100.
        player.rows(R"("mstSvt":[{"id":500,"type":1},{"id":501,"type":2},{"id":600,"type":6}],
            "userSvt":[{"id":1,"userId":100,"svtId":500},{"id":2,"userId":100,"svtId":500},{"id":3,"userId":100,"svtId":500},
                       {"id":4,"userId":100,"svtId":500},{"id":9,"userId":100,"svtId":501},
                       {"id":11,"userId":100,"svtId":600},{"id":12,"userId":100,"svtId":600}],
            "userGame":[{"userId":100,"activeDeckId":31}],
            "userDeck":[{"id":31,"userId":100,"deckNo":3,"deckInfo":{"userEquipId":5,"svts":[
                            {"id":1,"userSvtId":9,"userSvtEquipIds":[0]},{"id":5,"userSvtId":77,"userSvtEquipIds":[12]}]}},
                        {"id":30,"userId":100,"deckNo":1,"deckInfo":{"svts":[
                            {"id":1,"userSvtId":1,"userSvtEquipIds":[11]},
                            {"id":2,"userSvtId":3,"isFollowerSvt":true,"userSvtEquipIds":[12]},
                            {"id":4,"userSvtId":2,"userSvtEquipIds":[99]}]}},
                        {"id":90,"userId":7,"deckNo":2,"deckInfo":{"svts":[{"id":1,"userSvtId":4}]}}])");
    }
    static std::vector<int64_t> ids(const std::vector<Ref<UserServantEntity>>& servants) {
        std::vector<int64_t> ids;
        for (auto& each : servants) ids.push_back(each ? each->id : 0);
        return ids;
    }
};
using Places = std::vector<int64_t>;

TEST_F(Parties, MembersAndWhatTheyWear) {
    auto& party = *table<UserDeckMaster>().getDeck(100, 1);
    // The ids under svts count places from 1, so servant 2 with id 4 comes fourth. The support's
    // place reads as empty.
    EXPECT_EQ(ids(party.GetUserServantList()), (Places{1, 0, 0, 2, 0, 0}));
    // Counts from 1, while the methods below take an index from 0: the support is 2 here and 1
    // there.
    EXPECT_EQ(party.GetFollowerIndex(), 2);
    EXPECT_EQ(party.GetUserServant(0)->id, 1);
    EXPECT_FALSE(party.GetUserServant(1) || party.GetUserServant(2));
    EXPECT_EQ(party.GetEquipList(0), Ids{11});
    EXPECT_EQ(party.GetEquipList(1), Ids{0}); // the support's
    EXPECT_EQ(party.GetEquipList(3), Ids{0}); // no longer there
    // The cast selects the overload that takes a servant's id; a plain 1 would ask for the second
    // place.
    EXPECT_EQ(party.GetEquipList(int64_t(1)), Ids{11});
    int64_t wearer;
    EXPECT_TRUE(party.deckInfo->IsEquip(11, wearer));
    EXPECT_EQ(wearer, 1);
    // Equipment 12 is worn only by the support in this party, and 99 is not among the player's
    // cards.
    EXPECT_FALSE(party.IsEquip(12) || party.IsEquip(99));
    party.deckInfo = nullptr;
    EXPECT_FALSE(party.GetUserServant(0));
    // Without members the answer is a list with a single 0, not an empty list.
    EXPECT_EQ(party.GetEquipList(0), Ids{0});
}

TEST_F(Parties, ListsOfAllParties) {
    auto& parties = table<UserDeckMaster>();
    auto list = parties.getDeckList(100);
    ASSERT_EQ(list.size(), 2u); // there is no second party, and the third finds no place
    EXPECT_EQ(list[0]->id, 30);
    EXPECT_FALSE(list[1]);
    Ids servants, equips;
    parties.getPartyList(servants, equips, 100);
    // Party 3 comes first and gives 9 but not 77, who has left. Party 1 then gives 1, 3 and 2; the
    // support counts here although its place read as empty above.
    EXPECT_EQ(servants, (Ids{9, 1, 3, 2}));
    // 12 follows 11, so it comes from the support in party 1 and not from the place of 77 in party
    // 3.
    EXPECT_EQ(equips, (Ids{11, 12}));
    int32_t number;
    EXPECT_TRUE(parties.IsEquip(11, number));
    EXPECT_EQ(number, 1);
    // Only the support and 77 wear 12, and neither counts. The number still holds 1 from the call
    // before, so -1 shows that a miss resets it.
    EXPECT_FALSE(parties.IsEquip(12, number));
    EXPECT_EQ(number, -1);
}

TEST_F(Parties, WhoStandsForThePlayer) {
    auto& parties = table<UserDeckMaster>();
    EXPECT_EQ(ids(parties.GetUserServantListFromDeck()), (Places{9, 0, 0, 0, 0, 0}));
    // Party 3 has nobody besides the heroine, so party 1 steps in and its gap between 1 and 2 is
    // closed.
    EXPECT_EQ(ids(parties.GetUserServantListFromDeckReaveHeroine()), (Places{1, 2, 0, 0, 0, 0}));
    EXPECT_EQ(ids(parties.GetUserServantListFromDeckIsTerminal()), (Places{9, 0, 0, 0, 0, 0}));
    table<UserGameMaster>().getUserIdEntity()->activeDeckId = 30;
    EXPECT_EQ(ids(parties.GetUserServantListFromDeck()), (Places{1, 0, 0, 2, 0, 0}));
    EXPECT_EQ(ids(parties.GetUserServantListFromDeckIsTerminal()), (Places{1, 2, 0, 0, 0, 0}));
    // Empties only the table of parties; activeDeckId still says 30, which now names no row.
    player.rows(R"("userDeck":[])");
    EXPECT_TRUE(parties.GetUserServantListFromDeckIsTerminal().empty());
    EXPECT_TRUE(parties.GetUserServantListFromDeck().empty());
}

TEST_F(Parties, OfEvents) {
    auto now = serverTime();
    // Times are set around the server's present time, so the events run whenever the test does.
    auto during = R"("startedAt":)" + std::to_string(now - 9) + R"(,"endedAt":)" + std::to_string(now + 9) +
                  R"(,"finishedAt":)" + std::to_string(now + 99);
    player.rows(R"("mstEvent":[{"id":80,"type":12,"openType":1,)" + during + R"(},{"id":81,"type":3,"openType":1,)" +
                during + R"(}],
        "mstQuestPhase":[{"questId":5,"phase":1,"script":{"useEventDeckNo":2}}],
        "userEventDeck":[{"userId":100,"eventId":80,"deckNo":2,"deckInfo":{"svts":[{"id":1,"userSvtId":4,"userSvtEquipIds":[12]}]}},
                         {"userId":100,"eventId":81,"deckNo":1,"deckInfo":{"svts":[{"id":1,"userSvtId":3}]}}])");
    auto& parties = table<UserEventDeckMaster>();
    EXPECT_EQ(parties.getDeckList(100, 80, 5, 1).at(0)->deckNo, 2);
    EXPECT_FALSE(parties.getDeckList(100, 80, 5, 2).at(0)); // asks for the first party, which is missing
    Ids servants, equips;
    table<UserDeckMaster>().getEventPartyList(servants, equips, 100);
    // Servant 4 of event 80 comes after the cards of ordinary parties. Its equipment 12 is already
    // listed and is not repeated.
    EXPECT_EQ(servants, (Ids{9, 1, 3, 2, 4}));
    EXPECT_EQ(equips, (Ids{11, 12}));
}

TEST_F(Parties, SupportDecks) {
    BalanceConfig::SupportDeckMax = 2;
    player.rows(R"("userSvtLeader":[
        {"userId":100,"supportDeckId":2,"classId":3,"userSvtId":1,"svtId":500,"equipTarget1":{"userSvtId":11,"hp":7}},
        {"userId":100,"supportDeckId":2,"classId":4,"userSvtId":77,"svtId":500,"equipTarget1":{"userSvtId":12}},
        {"userId":100,"supportDeckId":2,"classId":5,"userSvtId":2,"equipTarget1":{"userSvtId":99}},
        {"userId":100,"supportDeckId":2,"classId":9,"userSvtId":2}])");
    auto& leaders = table<UserServantLeaderMaster>();
    // The arguments are user, class and support deck, in that order.
    EXPECT_TRUE(leaders.getEntityFromId(100, 3, 2));
    auto deck = leaders.getSupportDeck(2);
    // One place for each class from 0 to 8, stored or not; the row with class 9 adds none.
    ASSERT_EQ(deck.size(), 9u);
    EXPECT_EQ(deck[3]->userServantEntity->id, 1);
    EXPECT_EQ(deck[3]->equipTarget1->hp, 7);
    // The deck has an object of its own here, not the one in the stored row.
    EXPECT_NE(deck[3]->equipTarget1, leaders.rows()[0].equipTarget1);
    EXPECT_EQ(deck[4]->userSvtId, 0); // gone, its equipment is not
    EXPECT_EQ(deck[4]->getEquipUserSvtId(), 12);
    EXPECT_EQ(deck[5]->userSvtId, 2);
    // Equipment 99 is not owned: the target stays, but its card id reads as 0.
    EXPECT_TRUE(deck[5]->equipTarget1);
    EXPECT_EQ(deck[5]->getEquipUserSvtId(), 0);
    EXPECT_FALSE(deck[0]->equipTarget1);
    EXPECT_EQ(deck[8]->classId, 8);
    // Two support decks of nine places each.
    EXPECT_EQ(leaders.getAllSupportDeckList().size(), 18u);

    auto info = make<ServantLeaderInfo>();
    info->svtId = 500;
    info->userSvtId = 99;
    deck[0]->setUserServantEntity(info);
    // Given a leader's info, the place takes its svtId of 500 and not its userSvtId of 99.
    EXPECT_EQ(deck[0]->userSvtId, 500);
}
