#pragma once
// Goods as a row of a shop, or of an event's: what the player is told of them, and whether he can buy them now.
//
// Every answer is worked out from the tables when it is asked, so a row tells the truth as soon as a purchase is
// through.
#include "game/masterdata/tables/shop/shop.h"
#include "game/ui/list/list_view_item.h"

namespace game {
struct ItemEntity;

int64_t heldOf(const ItemEntity& item); // how much of it the player has, whatever it is

struct ShopBuyItemListViewItem : ListViewItem {
    enum class Kind : int32_t {
        NONE,
        MANA = 2,
        EVENT = 6,
        STONE_FRAGMENTS,
        ANONYMOUS,
        RARE_PRI,
        SERVANT_STORAGE,
        EQUIP_STORAGE,
        SPECIAL_ITEM
    };
    struct Price {
        int32_t amount = 0;
        int64_t held = 0;
        Ref<ItemEntity> item; // what is paid
    };
    struct Check {
        bool isBuyable = true;
        std::string warning; // why not, or what he should know
    };

    Kind ShopKind = Kind::NONE;
    Ref<ShopEntity> Shop;
    int64_t EnterTime = -1; // from which the remaining time counts; below 0: from now

    ShopBuyItemListViewItem(int32_t index, Kind kind, Ref<ShopEntity> shop, int64_t enterTime)
        : ListViewItem(index),
          ShopKind(kind),
          Shop(std::move(shop)),
          EnterTime(enterTime) {}

    int32_t TotalNum() const; // how often he has bought it
    bool isPending() const;   // bought out, but still to be handed out
    bool isClosed() const { return Shop->IsSoldOut() && !isPending(); }
    bool GetIsPreparation() const; // shown, but its conditions aren't met yet
    bool IsExchangeQP() const;
    bool opensShop() const;                                            // also as part of a set
    Ref<ItemEntity> itemEntity() const;                                // the item that is sold, if it is one
    void GetSendType(bool& isTake, bool& isSend, bool& isQuest) const; // comes at once, lies in the present box, opens
    void GetNowPurchaseShopSendType(bool& isTake, bool& isSend, bool& isQuest) const; // the last purchase, if known

    // ---- its words
    std::string NameText() const;
    std::string BulkNameText() const; // QP are counted, not named
    std::string DetailText() const;
    std::string maskText() const; // why it can't be had, over its picture
    bool isMasked() const;
    std::string restCountText() const;
    std::string restTimeText() const;
    std::string placeText(int32_t count = 1) const; // where a purchase goes, or what it enlarges
    bool enlargesStorage() const {
        return isPurchase(Purchase::Type::STORAGE_SVT) || isPurchase(Purchase::Type::STORAGE_SVTEQUIP);
    }
    std::string storageText(const char* part) const; // the words of one storage or the other: "TITLE"

    // ---- buying
    std::vector<Price> prices() const;
    bool isPriceHidden() const;
    std::string priceName(const Price& price, bool isOfMany) const;
    int32_t affordable() const;                // how many he can pay
    int32_t mostAtOnce() const;                // and how many of those are left
    Check check(int32_t count = 1) const;      // of that many
    std::string overflow(int32_t count) const; // what would exceed what he may hold; nothing: all fits

private:
    std::string growthText(int32_t count, int32_t base, int32_t bought) const;
    bool isQuestClosed() const;
    bool isPurchase(Purchase::Type type) const { return Purchase::Type(Shop->purchaseType) == type; }
    int32_t targetId() const { return Shop->TargetId(); }
    bool isKeptBack() const; // for what he has or lacks
    bool IsPrepareTextOnMask() const;
};
}
