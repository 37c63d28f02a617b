// What is sold and why not, decided from rows.
#include "game/masterdata/tables/shop/bank_shop.h"
#include "game/masterdata/tables/shop/gacha_side_tables.h"
#include "game/masterdata/tables/shop/material_folder.h"
#include "game/masterdata/tables/shop/recover.h"
#include "game/masterdata/tables/shop/shop_release.h"
#include "game/masterdata/tables/shop/stone_shop.h"
#include "game/masterdata/test_tables.h"
#include "game/userdata/user_quest.h"
#include <gtest/gtest.h>

using namespace game;

namespace {
struct ShopTables : testing::Test, TestTables {
    ShopTables() { // quest 7 is cleared, 9 is not
        fill<UserQuestMaster>(R"([{"userId":)" + std::to_string(userId()) +
                              R"(,"questId":7,"questPhase":1,"clearNum":1}])");
    }
    std::string at(int64_t seconds) { return std::to_string(serverTime() + seconds); }
};
template<class Rows> std::vector<int32_t> ids(const Rows& rows) {
    std::vector<int32_t> all;
    for (auto& row : rows) all.push_back(row->id);
    return all;
}
}

TEST_F(ShopTables, ConditionsKeepGoodsOutOrShowThemAsNotReady) {
    auto& releases = fill<ShopReleaseMaster>(R"([
        {"shopId":1,"condType":1,"condValues":[7],"priority":1,"closedMessage":"over"},
        {"shopId":1,"condType":1,"condValues":[9],"priority":2,"isClosedDisp":true,"closedMessage":"clear 9",
         "closedItemName":"secret"},
        {"shopId":1,"condType":1,"condValues":[7],"priority":3,"isClosedDisp":true,"closedMessage":"clear 7"},
        {"shopId":2,"condType":1,"condValues":[9],"priority":1},
        {"shopId":3,"condType":14,"condValues":[12],"priority":1},
        {"shopId":3,"condType":82,"condValues":[6],"priority":2},
        {"shopId":3,"condType":36,"condValues":[5],"priority":2}])");
    EXPECT_TRUE(releases.IsOpen(1));
    EXPECT_FALSE(releases.IsAllCondClear(1));
    EXPECT_FALSE(releases.IsOpen(2));
    EXPECT_TRUE(releases.IsOpen(4)); // without conditions
    EXPECT_EQ(releases.GetNotClearShopReleaseEntity(1).size(), 1u);
    EXPECT_EQ(releases.GetEntitiyList_True(1)[0]->priority, 3);

    std::string message, itemName;
    EXPECT_TRUE(releases.IsPreparation(message, itemName, 1));
    EXPECT_EQ(message + "/" + itemName, "clear 9/secret");
    EXPECT_TRUE(releases.TryGetClosedMessage(message, itemName, 1));
    EXPECT_EQ(message, "over");
    EXPECT_FALSE(releases.IsPreparation(message, itemName, 2));
    EXPECT_EQ(message, "");

    EXPECT_EQ(releases.GetPurchaseShop(3), 12);
    EXPECT_EQ(releases.GetTargetShopGroupId(3), 6);
    int32_t quest;
    EXPECT_TRUE(releases.isQuestNotClearSet(3, quest));
    EXPECT_EQ(quest, 5);
    EXPECT_TRUE(releases.CondClearCheck(2, CondType::Kind::WEEKDAY)); // has none of the kind
    EXPECT_FALSE(releases.CondClearCheck(2, CondType::Kind::QUEST_CLEAR));
}

TEST_F(ShopTables, StonesAreSpentAndBoughtWithinTheTime) {
    auto& stones = fill<StoneShopMaster>(R"([{"id":1,"effect":2,"openedAt":1},
        {"id":2,"effect":2,"openedAt":1,"closedAt":)" +
                                         at(0) + R"(},{"id":3,"effect":1,"closedAt":)" + at(50) + R"(},
        {"id":4,"effect":2,"openedAt":)" +
                                         at(50) + R"(,"closedAt":)" + at(60) + "}]");
    EXPECT_EQ(ids(stones.GetEnableEntitiyList()), (std::vector{2, 3}));
    EXPECT_EQ(ids(stones.GetEnableEntitiyList(StoneShopEffect::Kind::ACT_RECOVER)), std::vector{2});
    EXPECT_TRUE(stones.getEntityFromId(1)->IsEnable(0)); // one by one, no end means no end

    auto& bank = fill<BankShopMaster>(R"([{"id":1,"googleShopId":"a","chargeStoneNum":5,"freeStoneNum":2,
        "getChargeStoneNum":5,"getFreeStoneNum":9,"closedAt":)" +
                                      at(9) + R"(},{"id":2,"googleShopId":"A"}])");
    EXPECT_EQ(ids(bank.GetEnableEntitiyList()), std::vector{1});
    EXPECT_EQ(bank.SearchProductId("A")->id, 2);
    EXPECT_FALSE(bank.SearchProductId("b"));
    EXPECT_EQ(bank.rows()[0].GetStoneNum(), 7);
    EXPECT_EQ(bank.rows()[0].GetFirstStoneNum(), 14);
}

TEST_F(ShopTables, ASummonsLookFollowsTheStory) {
    auto& looks = fill<GachaStoryAdjustMaster>(R"([
        {"gachaId":1,"idx":3,"adjustId":10,"condType":1,"targetId":9},
        {"gachaId":1,"idx":2,"adjustId":20,"condType":1,"targetId":7},
        {"gachaId":1,"idx":1,"adjustId":30,"condType":1,"targetId":7},{"gachaId":2,"idx":9,"condType":1,"targetId":7}])");
    StoryGachaAdjustData data;
    EXPECT_TRUE(looks.GetValidData(data, 1));
    EXPECT_EQ(data.targetEntity->adjustId, 20);
    EXPECT_EQ(data.adjustIds, (std::vector{20, 30}));
    EXPECT_FALSE(looks.GetValidData(data, 3));
    EXPECT_FALSE(data.targetEntity);

    auto& behaviors = fill<GachaBehaviorMaster>(R"([{"gachaId":0,"svtId":5},{"gachaId":1,"svtId":5},
                                                    {"gachaId":2,"svtId":5},{"gachaId":1,"svtId":6}])");
    EXPECT_EQ(behaviors.GetGachaBehaviors(1, 5).size(), 2u);
    // What a draw brought has no keys; the server's name finds the table.
    DataManager::updateJsonData(engine::json::parse(R"({"replaced":{"gacha_draw":[{"userSvtIds":[4]}]}})"));
    EXPECT_EQ(DataManager::findTable("gacha_draw")->getEntityList().size(), 1u);
}

TEST_F(ShopTables, WaysToRecoverAndFoldersOfTheArchive) {
    auto& ways = fill<RecoverMaster>(R"([{"id":1,"target":1,"priority":1},{"id":2,"target":2,"priority":9},
                                         {"id":3,"target":1,"priority":5}])");
    EXPECT_EQ(ids(ways.getRecvEntityList(1)), (std::vector{3, 1}));
    auto& folders =
        fill<MaterialFolderMaster>(R"([{"id":1,"eventId":4,"condQuestId":7},{"id":2,"eventId":4,"condQuestId":9},
                                                   {"id":3,"eventId":4},{"id":4,"eventId":5}])");
    EXPECT_EQ(ids(folders.getFoldersWithEventID(4)), (std::vector{1, 3}));
}
