// Items by kind and trait, and gifts that take each other's place.
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/shop/gift.h"
#include "game/masterdata/tables/shop/gift_add.h"
#include "game/masterdata/tables/shop/item.h"
#include "game/masterdata/tables/shop/item_select.h"
#include "game/masterdata/test_tables.h"
#include <gtest/gtest.h>

using namespace game;

// Item 2 ended at 5, long before now, while item 3 has the same kind and no end; the pair
// separates lookups that heed the time from those that don't.
TEST(Items, ByKindAndTrait) {
    TestTables tables;
    auto& items = tables.fill<ItemMaster>(
        R"([{"id":1,"type":1,"name":"Money"},{"id":2,"type":10,"individuality":[7,8],"endedAt":5},
        {"id":3,"type":10,"individuality":[8],"unit":"pcs","script":{"isPresent":1}},{"id":4,"type":14}])");
    LocalizationManager::SetTextData({R"({"UNIT_INFO":"{0}x","QP_UNIT":"{0}QP"})"});
    EXPECT_TRUE(items.isQP(1) && items.isEventPoint(4) && !items.isStone(1) && !items.isEventPoint(9));
    // Only item 3 counts here, yet the next lookup returns 2, as it takes the first row in its
    // time or not.
    EXPECT_EQ(items.GetEntityList(ItemType::Type::LIMIT).size(), 1u);
    EXPECT_EQ(items.GetEntityByType(ItemType::Type::LIMIT)->id, 2);
    EXPECT_EQ(items.GetIndividualityList(8).size(), 1u);
    // Item 2 is found again, as the overload for several traits ignores the time.
    EXPECT_EQ(items.GetIndividualityList(List<int32_t>{7, 8}).size(), 2u);
    EXPECT_FALSE(ItemMaster::GetItemData(2));
    EXPECT_TRUE(ItemMaster::GetTimeLimitAfterItemData(2, true));
    EXPECT_FALSE(ItemMaster::GetTimeLimitAfterItemData(2, false));
    // Three ways to write 5: a kind counted with plus, the general wording behind "×", and an own
    // unit without prefix.
    EXPECT_EQ(items.getEntityFromId(1)->GetCountTextWithPrefix(5), "+5QP");
    EXPECT_EQ(items.getEntityFromId(2)->GetCountTextWithPrefix(5), "×5x");
    EXPECT_EQ(items.getEntityFromId(3)->GetCountTextWithPrefix(5), "5pcs");
    EXPECT_TRUE(items.getEntityFromId(3)->IsItemInPresentBox());
}

// list writes each row as its num, an "r" if marked as replaced, and its picture id.
TEST(Gifts, AnotherOneTakesItsPlace) {
    TestTables tables;
    auto& gifts =
        tables.fill<GiftMaster>(R"([{"id":1,"type":2,"objectId":1,"num":1},{"id":2,"type":2,"objectId":2,"num":2},
        {"id":2,"type":2,"objectId":3,"num":3},{"id":2,"type":2,"objectId":4,"num":4}])");
    auto list = [](const GiftMaster::Rows& rows) {
        std::string all;
        for (auto& row : rows)
            all +=
                std::to_string(row->num) + (row->IsReplacedData ? "r" : "") + std::to_string(row->prioredIconId) + " ";
        return all;
    };
    // No replacements are loaded yet, so this is the plain row.
    EXPECT_EQ(list(gifts.GetGiftListById(1)), "10 ");
    // Gift 1 gives way to 2. The reverse row has a condition that does not hold, so gift 2 stays
    // itself.
    tables.fill<GiftAddMaster>(
        R"([{"giftId":1,"priorGiftId":2,"priorGiftIconIds":[55]},{"giftId":2,"priorGiftId":1,"condType":92}])");
    // Both ids end up as 2, whose rows come once; the only picture goes to the first.
    EXPECT_EQ(list(gifts.GetGiftListByIds({1, 2}, true)), "255 30 40 "); // copies: the table stays as it is
    EXPECT_EQ(list({gifts.getDataById(1)}), "2r55 ");
    EXPECT_EQ(list(gifts.GetGiftListById(1)), "2r55 3r0 4r0 ");
    EXPECT_EQ(list(gifts.GetGiftListById(2)), "20 30 40 "); // given for itself it has its own pictures
    EXPECT_EQ(gifts.GetGiftListById(9).size(), 0u);

    auto& tickets = tables.fill<ItemSelectMaster>(
        R"([{"itemId":5,"idx":1,"candidateGiftId":2},{"itemId":5,"idx":2},{"itemId":5,"idx":4}])");
    // The gap at 3 hides idx 4.
    EXPECT_EQ(tickets.GetSelectables(5).size(), 2u);
    EXPECT_EQ(tickets.GetSelectables(5)[0]->GetGiftData().size(), 3u);
}
