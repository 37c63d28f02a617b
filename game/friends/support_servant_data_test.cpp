/*
 * Checks the support deck and the servant list built on it against a small made-up player. The
 * fixture fills the tables and loads deck 2 before each test, so edits in one test do not reach
 * the next. The tests go from changing the own deck, through matching servants with places, to
 * showing a deck that somebody lends.
 */
#include "game/friends/support_servant_data.h"
#include "game/friends/support_servant_select_menu.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/userdata/test_player.h"
#include <gtest/gtest.h>

using namespace game;

// Servants 1 to 4 of the classes 1 (sword), 13 (its second row), 3 (lance) and 9 (one of the others); equipment 11.
struct SupportDecks : testing::Test {
    // Declared before deck, so it exists first and is destroyed last.
    TestPlayer player;
    SupportServantData deck;
    SupportDecks() {
        // The row for class 3 names card 77, which is not among the cards in userSvt, and class 2
        // has no row at all.
        player.rows(R"("mstSvt":[{"id":501,"type":1,"classId":1},{"id":502,"type":1,"classId":13},
                                 {"id":503,"type":1,"classId":3},{"id":504,"type":1,"classId":9},{"id":600,"type":6}],
            "mstSvtLimit":[{"svtId":501},{"svtId":502},{"svtId":503},{"svtId":504},{"svtId":600}],
            "userSvt":[{"id":1,"userId":100,"svtId":501},{"id":2,"userId":100,"svtId":502},
                       {"id":3,"userId":100,"svtId":503},{"id":4,"userId":100,"svtId":504},
                       {"id":11,"userId":100,"svtId":600}],
            "userSvtLeader":[{"userId":100,"classId":1,"supportDeckId":2,"userSvtId":1,"svtId":501,
                              "equipTarget1":{"userSvtId":11,"svtId":600}},
                             {"userId":100,"classId":3,"supportDeckId":2,"userSvtId":77,"svtId":503}],
            "userSupportDeck":[{"userId":100,"supportDeckId":2,"name":"two"}])");
        // Init reads the tables, so the rows above must be in place first.
        deck.Init(2, nullptr);
    }
    Ref<UserServantEntity> servant(int64_t id) { return table<UserServantMaster>().getEntityFromId(id); }
};

TEST_F(SupportDecks, SendWhatDiffersFromWhatIsStored) {
    EXPECT_EQ(deck.getServant(1), 1);
    EXPECT_EQ(deck.getEquip(1), 11);
    EXPECT_EQ(deck.getServant(3), 0) << "he is the player's no more";
    EXPECT_FALSE(deck.isUpdate());

    // Equipment 11 moves from place 1 to place 3. setEquipData does not take it off its old place,
    // hence the separate removal.
    deck.setServantData(3, servant(3));
    deck.setEquipData(3, 11);
    deck.removeEquipData(1);
    EXPECT_EQ(deck.updateCheck(3), R"({"classId":3,"userSvtId":3,"userSvtEquipId":11})");
    EXPECT_EQ(deck.updateCheck(1), R"({"classId":1,"userSvtId":1,"userSvtEquipId":0})");
    EXPECT_FALSE(deck.updateCheck(2));

    // The ids are compared, not the steps: 0 and 0 at place 3 and 11 at place 1 equal what was
    // loaded.
    deck.removeServantData(3); // as it was
    deck.removeEquipData(3);
    deck.setEquipData(1, 11);
    EXPECT_FALSE(deck.isUpdate());
    // The stored name is "two", so taking the default name is a change by itself.
    deck.ResetDeckName();
    EXPECT_TRUE(deck.isUpdate() && deck.IsDefaultDeckName());
    // Equipment 11 still lies at place 1, so the deck has no servant and yet is not empty.
    deck.removeServantData(1);
    EXPECT_TRUE(deck.IsNoServant() && !deck.IsEmpty());
}

// Every class has its place, and all fit the first one. Who stands in the deck already is refused elsewhere.
TEST_F(SupportDecks, HaveAPlaceForEachClass) {
    ListViewSort sort(ListViewSort::SortKind::LEVEL, false);
    auto fits = [&](int32_t place) {
        std::string ids;
        for (int64_t id = 1; id <= 4; ++id) {
            SupportServantListViewItem row(0, servant(id), deck, place);
            if (row.IsMatchFilter(sort)) ids += std::to_string(id) + (row.IsCanNotSelect() ? "x" : "");
        }
        return ids;
    };
    // Servant 1 stands at place 1, so place 0 refuses him as used elsewhere, while at place 1 he
    // is the present one and gets no x.
    EXPECT_EQ(fits(0), "1x234");
    EXPECT_EQ(fits(1), "12");
    EXPECT_EQ(fits(3), "3");
    EXPECT_EQ(fits(7), "");
    // Class 9 lies outside 1 to 7 and falls to the last place.
    EXPECT_EQ(fits(8), "4");
}

TEST_F(SupportDecks, ShowWhatAnotherPlayerLends) {
    auto lent = make<ServantLeaderInfo>();
    lent->classId = 8;
    lent->svtId = 504;
    lent->userSvtId = 9001;
    auto equipped = make<ServantLeaderInfo>(); // a place with equipment alone
    equipped->classId = 2;
    equipped->equipTarget1 = make<EquipTargetInfo>();
    equipped->equipTarget1->svtId = 600;
    equipped->equipTarget1->userSvtId = 9002;
    FollowerInfo somebody;
    somebody.userSvtLeaderHash.add(lent);
    somebody.userSvtLeaderHash.add(equipped);
    // Loads over the player's own deck, whose servant 1 must be gone for the sum below to be 1.
    deck.Init(somebody, FriendStatus::Kind::FRIEND, true, nullptr, nullptr);
    EXPECT_TRUE(deck.IsFriendInfo() && deck.IsSelectServant());
    EXPECT_EQ(deck.getUserServantLeaderEntity(8)->svtId, 504);
    EXPECT_EQ(deck.getUserServantLeaderEntity(2)->userSvtId, 0);
    EXPECT_EQ(deck.getEquip(2), 9002);
    EXPECT_EQ(deck.getServantSum(), 1);
}
