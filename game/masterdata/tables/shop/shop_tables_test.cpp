// What is sold and why not, decided from rows.
#include "game/common/format_text.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/tables/event/event.h"
#include "game/masterdata/tables/event/event_detail.h"
#include "game/masterdata/tables/event/event_item_display.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/shop/bank_shop.h"
#include "game/masterdata/tables/shop/gacha.h"
#include "game/masterdata/tables/shop/gacha_side_tables.h"
#include "game/masterdata/tables/shop/item.h"
#include "game/masterdata/tables/shop/material_folder.h"
#include "game/masterdata/tables/shop/recover.h"
#include "game/masterdata/tables/shop/set_item.h"
#include "game/masterdata/tables/shop/shop.h"
#include "game/masterdata/tables/shop/shop_group.h"
#include "game/masterdata/tables/shop/shop_release.h"
#include "game/masterdata/tables/shop/shop_side_tables.h"
#include "game/masterdata/tables/shop/stone_shop.h"
#include "game/masterdata/test_tables.h"
#include "game/userdata/conditions/cond_type.h"
#include "game/userdata/user_game.h"
#include "game/userdata/user_item.h"
#include "game/userdata/user_quest.h"
#include "game/userdata/user_servant.h"
#include <gtest/gtest.h>

using namespace game;

namespace {
// The tests of this fixture start with the same player, so a condition on quest 7 is met and one
// on quest 9 is not, unless a test says otherwise with its own rows.
struct ShopTables : testing::Test, TestTables {
    ShopTables() { // quest 7 is cleared, 9 is not
        fill<UserQuestMaster>(R"([{"userId":)" + std::to_string(userId()) +
                              R"(,"questId":7,"questPhase":1,"clearNum":1}])");
    }
    void bought(std::initializer_list<std::pair<int32_t, int32_t>> times) { // goods and how often
        std::string rows = "[";
        for (auto [shop, num] : times) {
            // A size above 1 means that a row already follows the bracket, so commas stand only
            // between rows.
            if (rows.size() > 1) rows += ",";
            rows += formatText(R"({"userId":{0},"shopId":{1},"num":{2}})", userId(), shop, num);
        }
        fill<UserShopMaster>(rows + "]");
    }
    // Times are counted from the server's clock, so the tests don't depend on the day they run. A
    // negative number lies in the past.
    std::string at(int64_t seconds) { return std::to_string(serverTime() + seconds); }
};
// The order of the rows is kept, so comparing ids also checks how a query sorts.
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
    // The row for quest 9 is not met, but it has isClosedDisp and so doesn't keep the goods out.
    EXPECT_TRUE(releases.IsOpen(1));
    // The same row fails here, because this query doesn't look at isClosedDisp.
    EXPECT_FALSE(releases.IsAllCondClear(1));
    // The unmet condition is the same as in shop 1, but without isClosedDisp it closes the shop.
    EXPECT_FALSE(releases.IsOpen(2));
    EXPECT_TRUE(releases.IsOpen(4)); // without conditions
    EXPECT_EQ(releases.GetNotClearShopReleaseEntity(1).size(), 1u);
    // The table lists priority 2 before 3, so this fails if the copy isn't sorted.
    EXPECT_EQ(releases.GetEntitiyList_True(1)[0]->priority, 3);

    std::string message, itemName;
    // Priority 3 is asked first, but its quest 7 is cleared and it has nothing to report. Priority
    // 2 waits for quest 9 and gives both its texts.
    EXPECT_TRUE(releases.IsPreparation(message, itemName, 1));
    EXPECT_EQ(message + "/" + itemName, "clear 9/secret");
    // Of shop 1's rows only the one with priority 1 lacks isClosedDisp. It speaks because its
    // condition is met, the reverse of the call above.
    EXPECT_TRUE(releases.TryGetClosedMessage(message, itemName, 1));
    EXPECT_EQ(message, "over");
    EXPECT_FALSE(releases.IsPreparation(message, itemName, 2));
    // The string still held "over" from the call before; finding nothing must empty it.
    EXPECT_EQ(message, "");

    // Shop 3 has one row for each of the next three lookups, and they must be told apart by kind:
    // 12 is what to buy first, 6 the group and 5 the quest.
    EXPECT_EQ(releases.GetPurchaseShop(3), 12);
    EXPECT_EQ(releases.GetTargetShopGroupId(3), 6);
    int32_t quest;
    EXPECT_TRUE(releases.isQuestNotClearSet(3, quest));
    EXPECT_EQ(quest, 5);
    EXPECT_TRUE(releases.CondClearCheck(2, CondType::Kind::WEEKDAY)); // has none of the kind
    // Shop 2 does have a row of this kind, and it waits for quest 9.
    EXPECT_FALSE(releases.CondClearCheck(2, CondType::Kind::QUEST_CLEAR));
}

TEST_F(ShopTables, AGroupIsExhaustedByPurchasesAlone) {
    fill<ShopGroupMaster>(R"([{"groupId":6,"shopId":3},{"groupId":6,"shopId":4}])");
    auto isExhausted = [](int32_t limit) { return CondType::IsOpen(CondType::Kind::SHOP_GROUP_LIMIT_NUM, 6, limit); };
    // Zero purchases would reach a limit of 0 by plain comparison, so that limit needs at least
    // one purchase before it counts as exhausted.
    EXPECT_FALSE(isExhausted(0)) << "its goods would never be on sale";
    bought({{3, 1}, {4, 2}});
    // The purchases of both goods are added up: 1 + 2 = 3 reaches the limits 0 and 3 but not 4.
    EXPECT_TRUE(isExhausted(0) && isExhausted(3));
    EXPECT_FALSE(isExhausted(4));
}

TEST_F(ShopTables, StonesAreSpentAndBoughtWithinTheTime) {
    auto& stones = fill<StoneShopMaster>(R"([{"id":1,"effect":2,"openedAt":1},
        {"id":2,"effect":2,"openedAt":1,"closedAt":)" +
                                         at(0) + R"(},{"id":3,"effect":1,"closedAt":)" + at(50) + R"(},
        {"id":4,"effect":2,"openedAt":)" +
                                         at(50) + R"(,"closedAt":)" + at(60) + "}]");
    // Row 2 closes in this very second and still counts, so the end is inclusive. Row 4 opens only
    // in 50 seconds. Row 1 has no closing time, and the list leaves it out.
    EXPECT_EQ(ids(stones.GetEnableEntitiyList()), (std::vector{2, 3}));
    // Row 3 is within its time too but has another effect.
    EXPECT_EQ(ids(stones.GetEnableEntitiyList(StoneShopEffect::Kind::ACT_RECOVER)), std::vector{2});
    EXPECT_TRUE(stones.getEntityFromId(1)->IsEnable(0)); // one by one, no end means no end

    auto& bank = fill<BankShopMaster>(R"([{"id":1,"googleShopId":"a","chargeStoneNum":5,"freeStoneNum":2,
        "getChargeStoneNum":5,"getFreeStoneNum":9,"closedAt":)" +
                                      at(9) + R"(},{"id":2,"googleShopId":"A"}])");
    // As with the stones, the list leaves out a row without a closing time.
    EXPECT_EQ(ids(bank.GetEnableEntitiyList()), std::vector{1});
    // The two product ids differ only in case, so the search must be case-sensitive. It also finds
    // row 2, which the list above left out.
    EXPECT_EQ(bank.SearchProductId("A")->id, 2);
    EXPECT_FALSE(bank.SearchProductId("b"));
    // The usual amount is 5 + 2 = 7. The first purchase has its own pair of numbers, 5 + 9 = 14.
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
    // The row with idx 3 would come first but waits for quest 9, so idx 2 gives the look. The ids
    // below hold both rows whose condition is met, the higher idx first.
    EXPECT_EQ(data.targetEntity->adjustId, 20);
    EXPECT_EQ(data.adjustIds, (std::vector{20, 30}));
    EXPECT_FALSE(looks.GetValidData(data, 3));
    // The data still held the row of summon 1; a failed call must take it away.
    EXPECT_FALSE(data.targetEntity);

    auto& behaviors = fill<GachaBehaviorMaster>(R"([{"gachaId":0,"svtId":5},{"gachaId":1,"svtId":5},
                                                    {"gachaId":2,"svtId":5},{"gachaId":1,"svtId":6}])");
    // The row with gachaId 0 is counted together with the one for summon 1. Those of summon 2 and
    // of servant 6 are not.
    EXPECT_EQ(behaviors.GetGachaBehaviors(1, 5).size(), 2u);
    // What a draw brought has no keys; the server's name finds the table.
    DataManager::updateJsonData(engine::json::parse(R"({"replaced":{"gacha_draw":[{"userSvtIds":[4]}]}})"));
    EXPECT_EQ(DataManager::findTable("gacha_draw")->getEntityList().size(), 1u);
}

TEST_F(ShopTables, WaysToRecoverAndFoldersOfTheArchive) {
    auto& ways = fill<RecoverMaster>(R"([{"id":1,"target":1,"priority":1},{"id":2,"target":2,"priority":9},
                                         {"id":3,"target":1,"priority":5}])");
    // Row 3 comes before row 1 because the higher priority goes first. Row 2 has the highest of
    // all but another target.
    EXPECT_EQ(ids(ways.getRecvEntityList(1)), (std::vector{3, 1}));
    auto& folders =
        fill<MaterialFolderMaster>(R"([{"id":1,"eventId":4,"condQuestId":7},{"id":2,"eventId":4,"condQuestId":9},
                                                   {"id":3,"eventId":4},{"id":4,"eventId":5}])");
    // Folder 2 waits for quest 9, and folder 4 belongs to another event. Folder 3 names no quest
    // and needs none.
    EXPECT_EQ(ids(folders.getFoldersWithEventID(4)), (std::vector{1, 3}));
}

TEST_F(ShopTables, WhatIsOnSaleNow) {
    auto& shops = fill<ShopMaster>(R"([{"id":1,"baseShopId":1,"shopType":2,"payType":4,"purchaseType":1,"priority":9},
        {"id":2,"baseShopId":1,"shopType":2,"payType":4,"purchaseType":4,"priority":1,"closedAt":)" +
                                   at(0) + R"(},
        {"id":3,"baseShopId":3,"shopType":2,"payType":4,"purchaseType":1,"openedAt":)" +
                                   at(9) + R"(},
        {"id":4,"baseShopId":4,"shopType":2,"payType":4,"purchaseType":1,"closedAt":)" +
                                   at(-1) + R"(},
        {"id":5,"baseShopId":5,"shopType":2,"payType":4,"purchaseType":1,"flag":512,"limitNum":2},
        {"id":6,"baseShopId":6,"shopType":2,"payType":4,"purchaseType":1},
        {"id":7,"baseShopId":7,"shopType":2,"payType":4,"purchaseType":1,"eventId":8},
        {"id":8,"baseShopId":8,"shopType":2,"payType":4,"purchaseType":1,"flag":512}])");
    fill<ShopReleaseMaster>(R"([{"shopId":6,"condType":1,"condValues":[9]}])");
    using Buy = Purchase::Type;
    // The lowest priority comes first here, and a missing one is 0, so 5 and 8 lead, then 2 with 1
    // and 1 with 9. Goods 3 are not open yet, 4 closed a second ago, 6 wait for quest 9, and 7
    // belong to an event.
    EXPECT_EQ(ids(shops.GetEnableEntitiyList(Buy::ALL, ShopType::Type::MANA)), (std::vector{5, 8, 2, 1}));
    EXPECT_EQ(ids(shops.GetEnableEntitiyList(Buy::SERVANT, PayType::Type::MANA)), std::vector{2});
    bought({{5, 2}, {8, 1}});
    // Goods 5 have reached their limit of 2. Goods 8 have no limit but leave the list after one
    // purchase. Goods 2 are of another purchase type.
    EXPECT_EQ(ids(shops.GetEnableEntitiyList(Buy::ITEM, ShopType::Type::MANA)), std::vector{1});
    EXPECT_EQ(ids(shops.GetEnableEventEntitiyList(8)), std::vector{7});
    // The end has passed, and only IsEnable looks at it.
    EXPECT_TRUE(shops.getEntityFromId(4)->IsOpened(0));
    EXPECT_FALSE(shops.getEntityFromId(4)->IsEnable(0));
}

TEST_F(ShopTables, GoodsWithOneBaseShareTheirPurchases) {
    auto& shops = fill<ShopMaster>(R"([{"id":1,"baseShopId":1,"limitNum":2},{"id":2,"baseShopId":1,"limitNum":3},
        {"id":3,"baseShopId":3},{"id":4,"baseShopId":4,"flag":32768},{"id":5,"baseShopId":5,"limitNum":9,"purchaseType":4}])");
    fill<ShopReleaseMaster>(R"([{"shopId":5,"condType":37,"condValues":[1],"isClosedDisp":true}])");
    auto soldOut = [&] {
        std::string all;
        // The ids are joined without a separator, which stays readable while each has one digit:
        // "145" means goods 1, 4 and 5.
        for (auto& shop : shops.rows()) all += shop.IsSoldOut() ? std::to_string(shop.id) : "";
        return all;
    };
    EXPECT_EQ(soldOut(), "4");
    // Goods 1 and 2 share base 1 and thus the count of 2. That reaches the limit of goods 1 but
    // not the 3 of goods 2. Goods 3 have no limit, so 99 purchases don't sell them out.
    bought({{1, 2}, {3, 99}});
    EXPECT_EQ(soldOut(), "145"); // goods 1 exclude goods 5
    EXPECT_TRUE(shops.getEntityFromId(3)->IsCondType());
    EXPECT_FALSE(shops.getEntityFromId(2)->IsCondType());
}

TEST_F(ShopTables, WhatAPurchaseBrings) {
    fill<ServantMaster>(R"([{"id":10,"type":1},{"id":20,"type":6}])");
    fill<SetItemMaster>(
        R"([{"id":1,"purchaseType":1,"targetId":5,"setNum":3},{"id":1,"purchaseType":4,"targetId":20,"setNum":2},
                            {"id":1,"purchaseType":19,"targetId":7,"setNum":1},{"id":2,"purchaseType":1,"setNum":9}])");
    fill<ShopGroupMaster>(R"([{"groupId":6,"shopId":3},{"groupId":6,"shopId":4},{"groupId":6,"shopId":9}])");
    auto& shops = fill<ShopMaster>(R"([{"id":1,"purchaseType":4,"targetIds":[10],"setNum":2},
        {"id":2,"purchaseType":4,"targetIds":[20],"setNum":1},{"id":3,"purchaseType":6,"targetIds":[7]},
        {"id":4,"purchaseType":1,"targetIds":[5],"setNum":4,"flag":32768},{"id":5,"purchaseType":5,"targetIds":[1]},
        {"id":6,"purchaseType":16,"targetIds":[6]}])");
    // One entry for each row of the shop: the digits are items, servants, equips, codes and
    // quests, and the number after the space is records. Rows 1 and 2 have the same purchase type,
    // but the servant's type makes the second an equip. The set in row 5 adds up the rows with id
    // 1 and leaves out the 9 items of set 2.
    const char* wanted[] = {"02000 0", "00100 0", "00001 0", "40000 0", "30210 2", "00001 0"};
    for (size_t i = 0; i < 6; ++i) {
        // The counters are left uninitialized, so GetSum has to write all six, also those that end
        // as 0.
        int32_t items, servants, equips, codes, quests, records;
        shops.rows()[i].GetSum(items, servants, equips, codes, quests, records);
        EXPECT_EQ(formatText("{0}{1}{2}{3}{4} {5}", items, servants, equips, codes, quests, records), wanted[i]) << i;
    }
}

TEST_F(ShopTables, NobodyHasMoreThanTheLimit) {
    fill<ItemMaster>(R"([{"id":1,"type":1},{"id":2,"type":5},{"id":3,"type":3}])");
    fill<UserGameMaster>(formatText(R"([{"userId":{0},"qp":2000000000,"mana":5}])", userId()));
    BalanceConfig::QpMax = 2000000100;
    BalanceConfig::ManaMax = 10;
    auto& shops = fill<ShopMaster>(R"([{"id":1,"purchaseType":1,"targetIds":[3,1],"setNum":10},
                                       {"id":2,"purchaseType":1,"targetIds":[2],"setNum":5}])");
    int32_t check;
    // One purchase brings 10 of each target, so 10 purchases add 100 to the 2000000000 QP and land
    // exactly on the limit. An eleventh goes over it. QP is the second target, so the check must
    // not stop at the first.
    EXPECT_FALSE(shops.rows()[0].isMaxOver(10, check)); // reaching it is allowed
    EXPECT_TRUE(shops.rows()[0].isMaxOver(11, check));
    EXPECT_EQ(check, int32_t(ItemType::Type::QP));
    // The product is 50000000000, so the sum must be made in 64 bits; a narrower one could wrap
    // round and seem to fit.
    EXPECT_TRUE(shops.rows()[0].isMaxOver(5'000'000'000, check)); // beyond 32 bits
    // The player has 5 and gets 5, which is exactly ManaMax.
    EXPECT_FALSE(shops.rows()[1].isMaxOver(1, check));
    EXPECT_EQ(shops.rows()[1].getHoldCount(), 5);
    // The limits are static and outlast this test, so they are cleared for the tests that follow.
    BalanceConfig::QpMax = BalanceConfig::ManaMax = 0;
}

TEST_F(ShopTables, ShopsOfEvents) {
    auto events = R"([{"id":5,"type":12,"openType":1,"startedAt":1,"endedAt":)" + at(50) + R"(,"finishedAt":)" +
                  at(90) + R"(},{"id":4,"type":12,"openType":1,"startedAt":1,"endedAt":)" + at(50) +
                  R"(,"finishedAt":)" + at(90) + "}]";
    auto& table = fill<EventMaster>(events);
    fill<EventDetailMaster>(R"([{"eventId":5,"flag":16777216}])"); // closes when its goods are bought out
    fill<ItemMaster>(R"([{"id":70,"priority":2,"type":14},{"id":71,"priority":1},{"id":72}])");
    auto display = R"([{"id":1,"eventId":5,"screenFlag":8,"pointType":1,"targetId":70,"closedAt":)" + at(9) +
                   R"(},{"id":2,"eventId":5,"screenFlag":8,"pointType":1,"targetId":71,"closedAt":)" + at(9) + "}]";
    fill<EventItemDisplayMaster>(display);
    auto& shops = fill<ShopMaster>(
        R"([{"id":1,"baseShopId":1,"eventId":5,"itemIds":[70,72],"limitNum":1,"openedAt":3,"closedAt":)" + at(60) +
        R"(},{"id":2,"baseShopId":2,"eventId":5,"itemIds":[71],"openedAt":2,"closedAt":)" + at(70) +
        R"(},{"id":3,"baseShopId":3,"eventId":4,"openedAt":2}])");
    // Item 71 has the lower priority number and comes first, although the goods and the display
    // rows name 70 before it. Item 72 has no display row and is missing.
    EXPECT_EQ(shops.GetEventItemList(5), (List<int32_t>{71, 70}));
    EXPECT_FALSE(shops.GetEventItemList(0));
    int64_t opened, closed;
    EXPECT_TRUE(shops.GetEnableEventPeriod(opened, closed, 5));
    // The period spans all goods of the event: the earliest opening, 2 rather than 3, and the
    // latest closing, 70 rather than 60 seconds from now.
    EXPECT_EQ(opened, 2);
    EXPECT_EQ(closed, serverTime() + 70);
    EXPECT_FALSE(shops.GetEnableEventPeriod(opened, closed, 6));
    EXPECT_EQ(shops.GetEnableMainEventId(), 5); // while its goods are there
    EXPECT_FALSE(table.getEntityFromId(5)->IsClosePurchaseShop());
    EXPECT_EQ(ids(table.GetOpenedEventEntityList()), (std::vector{4, 5}));
    // The goods set this time, not the event, whose own times are 50 and 90 seconds from now.
    EXPECT_EQ(table.getEntityFromId(5)->GetShopEndTime(), serverTime() + 70);
    EXPECT_EQ(table.getEntityFromId(4)->GetShopEndTime(), 0); // its goods have none
    bought({{1, 1}});
    // Goods 1 had a limit of 1 and are now bought out. That is enough here, although goods 2 have
    // no limit and were not bought.
    EXPECT_TRUE(shops.CloseLimitEventShop(5));
    EXPECT_TRUE(table.getEntityFromId(5)->IsClosePurchaseShop());
    EXPECT_FALSE(shops.IsEventCloseWithItemPurchase(5)); // goods that stand alone keep it open
}

// Also one whose goods have no limit; but none of an event that doesn't say so.
TEST_F(ShopTables, AnEventsShopClosesOnceSomethingIsBought) {
    fill<EventDetailMaster>(R"([{"eventId":5,"flag":16777216}])");
    auto& shops = fill<ShopMaster>(R"([{"id":1,"baseShopId":1,"eventId":5},{"id":2,"baseShopId":2,"eventId":6}])");
    // The first round has no purchases and the second has one for each event. Event 6 has no
    // detail row, so its shop stays open in both.
    for (bool isBought : {false, true}) {
        if (isBought) bought({{1, 1}, {2, 1}});
        EXPECT_EQ(shops.CloseLimitEventShop(5), isBought);
        EXPECT_FALSE(shops.CloseLimitEventShop(6));
    }
}

TEST_F(ShopTables, StoriesThatPurchasesOpen) {
    auto& scripts = fill<ShopScriptMaster>(R"([{"shopId":1,"scriptId":"a","ignoreEventIds":[5]},
        {"shopId":2,"scriptId":"a","ignoreEventIds":[6]},{"shopId":3,"scriptId":"b","ignoreEventIds":[5]},
        {"shopId":4,"scriptId":"b"},{"shopId":5,"scriptId":"b","ignoreEventIds":[7]},{"shopId":6,"scriptId":"c"}])");
    bought({{1, 1}, {2, 1}, {3, 1}, {4, 1}, {5, 1}});
    auto open = scripts.GetOpenScriptsWithOpenEventIds();
    // This must hold before the lookups below, because operator[] would add a missing story with
    // an empty list. Story "c" is absent since goods 6 were not bought.
    ASSERT_EQ(open.size(), 2u);
    // Both arrays are kept, [5] and [6]. No event stands in both, so the story is closed nowhere.
    EXPECT_EQ(open["a"].size(), 2u);
    EXPECT_TRUE(open["b"].empty()); // one purchase opened it everywhere
    // This lookup doesn't ask whether the goods were bought.
    EXPECT_EQ(ShopScriptMaster::GetScriptId(6), "c");
    EXPECT_FALSE(ShopScriptMaster::GetScriptId(7));
}

TEST_F(ShopTables, SummonsThatAreOpenAndTheirPrices) {
    auto& summons = fill<GachaMaster>(
        R"([{"id":1,"type":1,"shopId1":1,"shopId2":2,"priority":1,"gachaGroupId":3,"closedAt":)" + at(0) +
        R"(},{"id":2,"type":3,"shopId1":1,"priority":2,"closedAt":)" + at(9) +
        R"(},{"id":3,"type":3,"shopId1":2,"priority":1,"closedAt":)" + at(9) + R"(},{"id":4,"type":1}])");
    fill<StoneShopMaster>(R"([{"id":1,"price":3},{"id":2,"price":30}])");
    fill<ShopMaster>(R"([{"id":1,"payType":3,"prices":[200]},{"id":2,"payType":1,"prices":[200]}])");
    // Summon 1 closes in this second and still counts; summon 4 has no closing time and is left
    // out.
    EXPECT_EQ(ids(summons.getListValidData()), (std::vector{1, 2, 3}));
    EXPECT_EQ(ids(summons.getGachaDataInGroup(3)), std::vector{1});
    // Summons 2 and 3 are both of type 3, and the one with the higher priority is returned.
    EXPECT_EQ(summons.getFriendPointGachaEntity()->id, 2);
    EXPECT_EQ(summons.getVaildPayType(), 3);
    // The shop ids of summon 1 point to stone goods, so its second one gives 30 and not the 200 of
    // the ordinary goods with the same id.
    EXPECT_EQ(summons.rows()[0].getPayMultiTimePrice(), 30);
    EXPECT_EQ(summons.rows()[0].getPrice(), 0);
    // The same id 1 means ordinary goods for summon 2, hence 200 and not 3.
    EXPECT_EQ(summons.rows()[1].getPrice(), 200);
    EXPECT_EQ(summons.rows()[2].getPrice(), 0); // that row asks for stones
    auto& releases =
        fill<GachaReleaseMaster>(R"([{"gachaId":1,"type":1,"targetId":9},{"gachaId":2,"type":1,"targetId":7},
                                                  {"gachaId":3,"type":0}])");
    // Summon 1 waits for quest 9, and the quest of summon 2 is cleared. A release row of type 0
    // keeps summon 3 closed, while summon 4 has no row and is free.
    EXPECT_FALSE(releases.IsEnableRelease(1));
    EXPECT_TRUE(releases.IsEnableRelease(2));
    EXPECT_FALSE(releases.IsEnableRelease(3));
    EXPECT_TRUE(releases.IsEnableRelease(4));
}
