/*
 * Checks the tables of a player's servants, equipment and command codes against a small world
 * written as JSON rows. The fixture loads master and player rows before each test, and a test then
 * asks the table singletons or single rows for levels, lists, pictures, prices and archive
 * entries. Calling player.rows again replaces the tables it names and leaves the rest, so later
 * expectations in a test depend on the reloads and the edits to rows made before them. Expected
 * numbers follow from the JSON, so a changed fixture row can move results in several tests.
 */
#include "game/common/format_text.h"
#include "game/common/kinds/image_limit_count.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/tables/battle/treasure_dvc_info.h"
#include "game/userdata/seen_records.h"
#include "game/userdata/test_player.h"
#include "game/userdata/user_command_code.h"
#include "game/userdata/user_servant.h"
#include "game/userdata/user_servant_collection.h"
#include <gtest/gtest.h>

using namespace game;

// 500 is a servant, 502 a variant of it, 501 the heroine, 510 material, 600 equipment, 601 equipment of friendship.
struct OwnedServants : testing::Test {
    TestPlayer player;
    OwnedServants() {
        // The player is user 100. Some rows are there to be left out: 3 has status 4 and counts as
        // gone, 5 has status 16, 8 belongs to user 9, and 9 names a servant without master data.
        player.rows(R"("mstSvt":[
                {"id":500,"baseSvtId":500,"type":1,"limitMax":4,"cost":12,"friendshipId":3,"maxFriendshipRank":10,"sellQp":100},
                {"id":501,"baseSvtId":501,"type":2,"limitMax":4},{"id":502,"baseSvtId":500,"type":1,"limitMax":4},
                {"id":510,"baseSvtId":510,"type":3},{"id":600,"baseSvtId":600,"type":6,"limitMax":4,"sellQp":10},
                {"id":601,"baseSvtId":601,"type":6,"flag":4,"limitMax":4}],
            "mstSvtLimit":[{"svtId":500,"limitCount":4,"rarity":5,"lvMax":90},{"svtId":500,"limitCount":3,"rarity":5,"lvMax":80},
                           {"svtId":600,"limitCount":2,"rarity":3,"lvMax":20}],
            "mstSvtExceed":[{"rarity":5,"exceedCount":1,"addLvMax":2},{"rarity":5,"exceedCount":2,"addLvMax":4}],
            "mstFriendship":[{"id":3,"rank":11}],
            "userSvt":[{"id":1,"userId":100,"svtId":500,"limitCount":4,"lv":92,"exceedCount":1,"treasureDeviceLv1":2,"isLock":1},
                       {"id":2,"userId":100,"svtId":502,"limitCount":3,"lv":10,"treasureDeviceLv1":3},
                       {"id":3,"userId":100,"svtId":500,"limitCount":3,"lv":99,"status":4},
                       {"id":4,"userId":100,"svtId":510},{"id":5,"userId":100,"svtId":510,"status":16},
                       {"id":6,"userId":100,"svtId":600,"limitCount":2},{"id":7,"userId":100,"svtId":601},
                       {"id":8,"userId":9,"svtId":500,"lv":100},{"id":9,"userId":100,"svtId":999}],
            "userSvtStorage":[{"id":20,"userId":100,"svtId":500,"lv":5}],
            "userGame":[{"userId":100,"svtKeep":4,"svtEquipKeep":1}],
            "userPresentBox":[{"receiveUserId":100,"presentId":1,"giftType":1,"objectId":500,"num":1}])");
        ImageLimitCount::Initialize();
    }
    // Hands out the stored row itself, so edits made through it are seen by later calls. The id
    // must exist in userSvt, since the result is dereferenced unchecked; row 20 is in the storage
    // table instead.
    static UserServantEntity& row(int64_t id) { return *table<UserServantMaster>().getEntityFromId(id); }
    // Keeps order and duplicates, so comparing the ids also checks how a list is sorted.
    static std::vector<int64_t> ids(const UserServantBox::Rows& rows) {
        std::vector<int64_t> ids;
        for (auto& each : rows) ids.push_back(each->id);
        return ids;
    }
};
using Ids = std::vector<int64_t>;

TEST_F(OwnedServants, LevelsCapsAndStates) {
    // Stage 4 of rarity 5 allows level 90, and one exceed step adds 2.
    EXPECT_EQ(row(1).getLevelMax(), 92);
    EXPECT_TRUE(row(1).isLevelMax());
    // Asks about a step not yet taken: 90 + 4. Step 5 has no mstSvtExceed row, and the answer is
    // the present cap of 92.
    EXPECT_EQ(row(1).getExceedLvMax(2), 94);
    EXPECT_EQ(row(1).getExceedLvMax(5), 92);
    EXPECT_FALSE(row(1).isExceedLvMax());
    // Step 2 is the last one listed for rarity 5, so nothing is left to exceed.
    row(1).exceedCount = 2;
    EXPECT_TRUE(row(1).isExceedLvMax());
    // Stage 3 caps at 80 and the row has level 99; only a level equal to the cap counts as max.
    EXPECT_FALSE(row(3).isLevelMax()); // above it
    EXPECT_FALSE(row(1).isExceedFriendshipMax());

    // A copy keeps the level but not the lock.
    UserServantEntity copy(row(1));
    EXPECT_TRUE(row(1).IsLock());
    EXPECT_FALSE(copy.IsLock());
    EXPECT_EQ(copy.lv, 92);
    // A value of 2 does not read as locked, so asking for a lock still counts as a modification.
    row(1).isLock = 2;
    EXPECT_FALSE(row(1).IsLock());
    EXPECT_TRUE(row(1).IsModifyLock(true));

    EXPECT_TRUE(row(1).IsNew());
    EXPECT_FALSE(row(8).IsNew()); // another player's
    row(1).SetOld();
    EXPECT_FALSE(row(1).IsNew());
}

TEST_F(OwnedServants, ListsAndCounts) {
    auto& box = table<UserServantMaster>();
    EXPECT_EQ(ids(box.getKeepServantList()), (Ids{1, 2, 4, 5}));
    EXPECT_EQ(ids(box.GetCombineMaterialList()), Ids{4});
    EXPECT_EQ(ids(box.getNoneCombineSvt(100)), (Ids{1, 2, 6, 7}));
    EXPECT_EQ(ids(box.getServantEquipList()), (Ids{6, 7}));
    // Row 9 stays although its servant has no master row, and the storage row 20 follows the box.
    EXPECT_EQ(ids(box.getAllList()), (Ids{1, 2, 4, 5, 6, 7, 9, 20}));
    int32_t servants, equipment;
    // The total of 7 takes in rows 1, 2, 4, 5, 6, 7 and 9. The two out parameters split it by
    // kind: 9 falls under neither, and 7 is left out of the equipment because it is equipment of
    // friendship.
    EXPECT_EQ(box.getCount(servants, equipment, true), 7);
    EXPECT_EQ(std::pair(servants, equipment), std::pair(4, 1));
    // True means that there is no room. Four servants against svtKeep 4 still pass with 0 more,
    // while 4 + 1 exceeds it.
    EXPECT_FALSE(box.CheckServantAdd(0)); // just full
    EXPECT_TRUE(box.CheckServantAdd(1));
    // The flag leaves equipment of friendship out: 1 piece fits svtEquipKeep 1, but 2 pieces do
    // not.
    EXPECT_FALSE(box.CheckEquipAdd(0, true));
    EXPECT_TRUE(box.CheckEquipAdd(0, false));
    EXPECT_EQ(box.GetSvtEquipFriendShip(), 1);
    Ref<UserServantEntity> own;
    EXPECT_TRUE(box.TryGetEntityFromSvtId(own, 500));
    EXPECT_EQ(own->id, 1);
    EXPECT_FALSE(box.TryGetEntityFromSvtId(own, 777));

    // Rows 1, 2 and 20 and one present make 4; row 3 has left and row 8 is another player's.
    EXPECT_EQ(box.GetServantHavingCount(500, true), 4); // the variant, the storage and a present count
    EXPECT_EQ(box.GetServantHavingTdLvCount(500), 6);
    // Only row 1 has reached limitMax 4; the variant in row 2 is at stage 3.
    EXPECT_EQ(box.GetServantHavintLimitMaxCount(500), 1);
    // This lookup is not confined to the player's own rows: 8 belongs to user 9.
    EXPECT_EQ(box.getSvtIdBattle(500)->id, 8);
    EXPECT_EQ(box.CostumeTargetEntity(500, false)->id, 1);
    // Leaves row 3 alone in the box and empties the storage. The reference in box is still used
    // afterwards, as the reload changes the table's rows and not the table.
    player.rows(R"("userSvt":[{"id":3,"userId":100,"svtId":500,"status":4}],"userSvtStorage":[])");
    EXPECT_EQ(box.CostumeTargetEntity(500, true)->id, 3); // only who has left
    EXPECT_FALSE(table<UserServantStorageMaster>().isOnList(3));

    player.rows(R"("mstSvt":[{"id":600,"type":6},{"id":602,"type":8}],
                   "userSvt":[{"id":6,"userId":100,"svtId":600},{"id":10,"userId":100,"svtId":602}])");
    EXPECT_EQ(ids(box.getServantEquipList()), Ids{6});
    EXPECT_EQ(ids(box.getKeepServantEquipList()), (Ids{6, 10})); // what strengthens equipment takes room, too
}

TEST_F(OwnedServants, PicturesByStageAndChoice) {
    auto& servant = row(1);
    // Chosen 0 means no choice, and the pictures then follow limitCount 4. Other choices count
    // from 1 while card pictures count from 0, so 2 gives card 1 and 4 gives card 3. A figure has
    // fewer pictures, so 4 gives 2 there. A costume such as 11 passes through unchanged.
    struct {
        int32_t chosen, card, figure, stage, display, command;
    } cases[] = {
        {0, 3, 2, 4, 2, 2}, {1, 0, 0, 0, 0, 0}, {2, 1, 1, 2, 1, 1}, {4, 3, 2, 4, 3, 3}, {11, 11, 11, 11, 11, 11}};
    for (auto& each : cases) {
        // All three choices get the same number, so each getter meets it whichever field it reads.
        servant.imageLimitCount = servant.dispLimitCount = servant.commandCardLimitCount = each.chosen;
        EXPECT_EQ(servant.getCardImageLimitCount(), each.card) << each.chosen;
        EXPECT_EQ(servant.getFigureImageLimitCount(), each.figure) << each.chosen;
        EXPECT_EQ(servant.getFigureLimitCount(), each.stage) << each.chosen;
        EXPECT_EQ(servant.getDispLimitCount(), each.display) << each.chosen;
        EXPECT_EQ(servant.getCommandCardLimitCount(), each.command) << each.chosen;
    }
    // Relies on the last case of the loop, which left 11 in the row.
    EXPECT_EQ(servant.getDispSelectLimitCount(), 0); // a costume
    EXPECT_EQ(servant.GetRandomLimitCountList(List<int32_t>{11, 12}), (List<int32_t>{1, 2, 3, 4, 11, 12}));
    // Stages not reached become -1 instead of being dropped, so the list still has four places.
    servant.limitCount = 0;
    EXPECT_EQ(servant.GetRandomLimitCountList({}), (List<int32_t>{1, -1, -1, -1}));
}

TEST_F(OwnedServants, PricesGrowWithWhatWasMerged) {
    // Servants multiply sellQp by the device level, 100 * 2; equipment by stage plus one, 10 * (2
    // + 1).
    EXPECT_EQ(row(1).getSellQp(), 200); // two device levels
    EXPECT_EQ(row(6).getSellQp(), 30);  // equipment: by stage
}

// ---- the collection
TEST_F(OwnedServants, TheCollectionKnowsMoreThanTheBox) {
    player.rows(R"("userSvtCollection":[{"userId":100,"svtId":500,"status":2,"maxLv":60,"voicePlayed":0},
                                        {"userId":100,"svtId":502,"status":1}])");
    auto& collection = table<UserServantCollectionMaster>();
    // A servant without a row still gets an entity with default values, but it is not added to the
    // table, which keeps its 2 rows.
    auto unknown = collection.getEntityFromId(100, 501);
    EXPECT_EQ(std::pair(unknown->status, unknown->skillLv1), std::pair(0, 1));
    EXPECT_EQ(collection.rows().size(), 2u);

    auto& known = *collection.getEntityFromId(100, 500);
    // These flags lie at the seam of two 64-bit fields: 63 is the top bit of voicePlayed, 64 the
    // lowest bit of voicePlayed2 and 127 its top bit. SetPlayed returns true only when the bit was
    // not yet set.
    for (auto flag : {63, 64, 127}) {
        EXPECT_TRUE(known.SetPlayed(flag));
        EXPECT_FALSE(known.SetPlayed(flag));
        EXPECT_TRUE(known.IsPlayed(flag));
    }
    EXPECT_EQ(std::pair(known.voicePlayed, known.voicePlayed2), std::pair(INT64_MIN, INT64_MIN | 1));
    EXPECT_FALSE(known.getCostumeList());
    EXPECT_TRUE(known.IsNew());
    EXPECT_FALSE(collection.getEntityFromId(100, 502)->IsNew()); // found only
    known.SetOld();
    EXPECT_FALSE(known.IsNew());
    int32_t rank, highest;
    EXPECT_TRUE(known.getFriendShipRankInfo(rank, highest));
    EXPECT_EQ(highest, 10);
    // Equipment 600 has no friendship, and rank is set to -1 even though the call returns false.
    EXPECT_FALSE(collection.getEntityFromId(100, 600)->getFriendShipRankInfo(rank, highest));
    EXPECT_EQ(rank, -1);

    collection.continueDeviceUserServantCollection();
    EXPECT_FALSE(UserServantCollectionManager::IsNew(500));
    // The manager still holds 502 as new, although its entity is not shown as new while its status
    // is 1.
    EXPECT_TRUE(UserServantCollectionManager::IsNew(502));
}

TEST_F(OwnedServants, ASecretDeviceIsSecretOnTheCardAndInTheArchive) {
    player.rows(R"("mstSvtTreasureDevice":[{"svtId":500,"num":1,"priority":1,"treasureDeviceId":50},
                                           {"svtId":500,"num":1,"priority":2,"treasureDeviceId":51}],
        "mstSvtFlag":[{"svtId":500,"flagId":1,"flagType":1,"args":[50]}])");
    // Writes the collection row anew on each call, then checks that the servant's card and the
    // archive agree on the device. Until the secret is revealed, device 50 from the flag's args is
    // shown; afterwards 51, which has the higher priority.
    auto expectShown = [&](bool isRevealed, int32_t device) {
        player.rows(formatText(R"("userSvtCollection":[{"userId":100,"svtId":500,"status":2,"flag":{0}}])",
                               isRevealed ? 2 : 0));
        Ref<TreasureDvcInfo> onCard, inArchive;
        row(1).getTreasureDeviceInfo(onCard);
        table<UserServantCollectionMaster>().getEntityFromId(100, 500)->getTreasureDeviceInfo(inArchive);
        EXPECT_EQ(std::pair(onCard->id, inArchive->id), std::pair(device, device));
    };
    expectShown(false, 50);
    expectShown(true, 51);
    // Nobody is shown a stronger one than he has.
    player.rows(R"("mstSvtTreasureDevice":[{"svtId":500,"num":1,"priority":0,"treasureDeviceId":49},
                                           {"svtId":500,"num":1,"priority":1,"treasureDeviceId":50,"condLv":99},
                                           {"svtId":500,"num":1,"priority":2,"treasureDeviceId":51,"condLv":99}])");
    // Row 1 has level 92, below the condLv 99 of devices 50 and 51, so 49 remains even though the
    // flag names 50.
    expectShown(false, 49);
}

TEST_F(OwnedServants, CommandCodesOnTheirCards) {
    player.rows(
        R"("mstCommandCode":[{"id":40,"collectionNo":1,"rarity":3},{"id":41,"collectionNo":0},{"id":42,"collectionNo":2}],
        "userCommandCode":[{"id":7,"userId":100,"commandCodeId":40,"status":17},{"id":8,"userId":9,"commandCodeId":41}],
        "userSvtCommandCode":[{"userId":100,"svtId":500,"userCommandCodeIds":[-1,7,0,99,7,8]},
                              {"userId":100,"svtId":501,"userCommandCodeIds":[-1,0]}],
        "userCommandCodeCollection":[{"userId":100,"commandCodeId":40,"status":2},{"userId":100,"commandCodeId":41,"status":2}])");
    auto& cards = table<UserServantCommandCodeMaster>();
    // The list keeps one place per card, with 0 where no code is found: -1, 0 and the unknown 99
    // all become 0. The sixth entry, 8, is not read here.
    EXPECT_EQ(cards.getCommandCodeIdList(100, 500), (List<int32_t>{0, 40, 0, 0, 40}));
    EXPECT_EQ(cards.getUserSvtCommandCodeIdList(100, 500), (List<int64_t>{7, 99, 7}));
    EXPECT_FALSE(cards.getCommandCodeIdList(100, 777));
    List<int64_t> attached;
    cards.getAttachList(attached, 100);
    // Each code is listed once and must have a userCommandCode row, so 99 drops out; 8 stays
    // although it belongs to user 9.
    EXPECT_EQ(attached, (List<int64_t>{7, 8}));
    EXPECT_EQ(cards.GetEquipedCommandCodeList(), (List<int64_t>{7, 99, 7, 8}));
    auto other = cards.getEntityFromId(100, 501);
    // A slot may be open and yet empty: neither -1 nor 0 counts as an equipped code.
    EXPECT_TRUE(other->IsCommandCardSlotOpen());
    EXPECT_FALSE(other->IsEquipedCommandCode());

    // The limit is a static of BalanceConfig, not a row, and must be set before the checks below.
    // As with servants, true means that there is no room.
    BalanceConfig::CommandCodeFrameMax = 2;
    auto& codes = table<UserCommandCodeMaster>();
    EXPECT_FALSE(codes.CheckCommandCodeAdd(0));
    EXPECT_TRUE(codes.CheckCommandCodeAdd(1));
    // Status 17 is 16 + 1, and the one row reads as both locked and chosen.
    EXPECT_TRUE(codes.rows()[0].IsLock() && codes.rows()[0].IsChoice() && codes.rows()[0].IsNew());
    EXPECT_FALSE(codes.rows()[1].IsNew());

    int32_t owned, found;
    auto& ledger = table<UserCommandCodeCollectionMaster>();
    // Lists codes 40 and 42, whether owned or not, and fills both counters. Only 40 adds to them,
    // as 42 has no row in the player's collection.
    EXPECT_EQ(ledger.getCollectionList(owned, found).size(), 2u); // 41 has no number
    EXPECT_EQ(std::pair(owned, found), std::pair(1, 1));
}
