#pragma once
// Goods of the shops: the permanent ones and those of events. Rows with the same `baseShopId` share one purchase count.
//
// Questions that take a time mean now when it is 0. A player who bought an event open again may buy there whatever the
// times and conditions say.
#include "game/common/kinds/icon_kind.h"
#include "game/common/kinds/shop_kinds.h"
#include "game/masterdata/row_index.h"

namespace game {
bool isServantEquip(int32_t svtId); // whether what is sold is equipment for a servant

struct ShopEntity : DataEntityBase {
    int32_t id = 0, baseShopId = 0;
    int32_t eventId = 0;   // 0: a permanent shop
    List<int32_t> itemIds; // what is paid, one item for each of `prices`
    int32_t slot = 0;      // the page of an event's shop
    int32_t flag = 0;      // bits of ShopFlag::Flag
    int32_t purchaseType = 0;
    List<int32_t> targetIds; // what is bought, by purchase type
    int32_t setNum = 0;      // how many of it at once
    int32_t payType = 0, shopType = 0;
    List<int32_t> prices;
    int32_t limitNum = 0; // purchases for one player; 0 or less: no limit
    std::string name, detail;
    int32_t imageId = 0, bgImageId = 0;
    int64_t openedAt = 0, closedAt = 0; // both belong to the sale; 0: no end
    Value script;
    int32_t priority = 0; // lists begin with the lowest
    std::string infoMessage, warningMessage;

    Key getPrimarykey() const override { return key(id); }
    int32_t GetItemCount() const { return int32_t(itemIds.size()); }
    int32_t GetItemID() const { return itemIds.isEmpty() ? 0 : itemIds[0]; }
    int32_t GetItemIDs(int32_t num) const { return itemIds[num]; }
    PayType::Type GetPayType() const { return PayType::Type(payType); }
    ShopType::Type GetShopType() const { return ShopType::Type(shopType); }
    int32_t GetPrice() const { return prices.isEmpty() ? 0 : prices[0]; }
    int32_t GetPrices(int32_t num) const { return prices[num]; }
    int32_t TargetId() const { return targetIds.isEmpty() ? 0 : targetIds[0]; }
    int32_t getTargetId(int32_t index) const { return targetIds[index]; }
    int32_t TargetMax() const { return int32_t(targetIds.size()); }
    bool checkFlag(int32_t anyOf) const { return flag & anyOf; }
    bool checkFlag(ShopFlag::Flag bit) const { return checkFlag(int32_t(bit)); }

    // ---- on sale
    bool IsEnable(int64_t nowTime) const;
    bool IsOpened(int64_t nowTime) const; // the same, also after the end
    bool IsClosed(int64_t nowTime) const;
    bool IsAllCondClear() const;            // also what only shows the goods as not ready
    bool IsNotClearNotShopPurchase() const; // something that excludes it has been bought
    // Texts about the condition that isn't met yet, and about a sale that is over; false: there are none.
    bool IsPreparation(std::string& message, std::string& itemName) const;
    bool TryGetClosedMessage(std::string& message, std::string& itemName) const;
    int32_t GetPurchaseShop() const; // what must be bought before; 0: nothing

    // ---- bought
    bool IsSoldOut() const;
    bool isNotShopPurchase() const;
    bool GetIsNotHavingShopItemReceived() const; // paid for, but still to be handed out
    bool IsHiddenInCaseOfBuying() const;
    bool IsHiddenInCaseOfBuyingShopId() const;
    bool IsCondType() const; // as often as possible; without a limit at least once
    bool IsCondType(int64_t userId) const;
    bool IsQuestHold() const; // the quests have been bought and are there
    bool GetIsAlreadyInPossession(bool isWithoutPresents) const;
    bool GetIsAlreadyInPossessionNotHaving(bool isWithoutPresents) const;

    // ---- notices about a limited time
    bool IsLimitedIconDisplayTarget() const { return showsNotice(ShopFlag::Flag::LIMITED_ICON_DISPLAY_TARGET); }
    bool IsMonthlyIconDisplayTarget() const { return showsNotice(ShopFlag::Flag::MONTHLY_ICON_DISPLAY_TARGET); }
    bool IsExchangeServantIconDisplayTarget() const {
        return showsNotice(ShopFlag::Flag::EXCHANGESERVANT_ICON_DISPLAY_TARGET);
    }
    int32_t GetRemainDays() const;
    std::string GetAddMessage() const;

    // ---- on the screen
    std::string getName() const;
    std::string GetCountText() const;
    void GetInfo(std::string& nameText, std::string& countText, bool isSend) const; // `isSend`: the number alone
    IconKind GetPriceIcon() const;                                                  // of what is paid
    IconKind GetPriceUnitIcon() const;
    bool CheckEquipItem(int32_t& imageId) const; // master equipment as a quest's reward, in the player's form
    bool checkHoldDisp() const;                  // shows how many the player has
    int32_t getHoldCount() const;

    // ---- what a purchase brings
    void GetSum(int32_t& buyItemNum, int32_t& buyServantNum, int32_t& buyServantEquipNum, int32_t& buyCmdCodeNum,
                int32_t& buyQuestNum, int32_t& recordNum) const;
    void GetLastPurchaseSum(int32_t& buyItemNum, int32_t& buyServantNum, int32_t& buyServantEquipNum,
                            int32_t& buyCmdCodeNum, int32_t& buyQuestNum) const;
    bool isMaxOver(int64_t buyCount, int32_t& check) const; // more than one can have; `check`: of which ItemType::Type

    // ---- goods that open quests
    bool isQuestNotClear(int32_t& questId, bool checkExpired) const; // the quest that excludes it once cleared
    bool isQuestNotClearItemClosedSub(int32_t questId, bool checkExpired) const;
    bool isQuestNotClearItemClosed(bool checkExpired) const;
    bool isExpireItemClosed() const; // all its quests can be played without it
    bool IsEventQuest() const;
    bool isClosedShopPriorityLowCheck() const;

    // ---- why it isn't sold; of goods of this purchase type
    bool isQuestClear(Purchase::Type type) const; // a quest that is known, but not cleared
    bool isNotQuestClear(Purchase::Type type) const;
    bool isPurchasedRarePri() const;
    bool isNotServantGet() const;
    bool isNotServantHaving() const;
    bool isNotClearTotalTDCond() const;
    bool isNotSvtCostumeReleased() const;
    REFLECTED(ShopEntity)

private:
    bool isPurchase(Purchase::Type type) const { return type == Purchase::Type(purchaseType); }
    bool isOpenedByPurchase() const;
    bool showsNotice(ShopFlag::Flag bit) const;
};

// Lists begin with the lowest priority. Purchase::Type::ALL asks for every purchase type.
class ShopMaster : public MasterTable<ShopEntity> {
public:
    using Rows = List<Ref<ShopEntity>>;
    // ---- what is on sale
    Rows GetEnableEntitiyList(Purchase::Type purchaseType, ShopType::Type shopType) const;
    Rows GetEnableEntitiyList(Purchase::Type purchaseType, PayType::Type payType) const;
    Rows GetEnableEntitiyList(Purchase::Type purchaseType, ShopType::Type shopType, int32_t anyFlag) const;
    Rows GetEventEntitiyList(int32_t eventId) const; // at any time
    Rows GetOpenedEventEntitiyList(int32_t eventId) const;
    Rows GetEnableEventEntitiyList(int32_t eventId) const;
    Rows GetEnableEventEntityList(int32_t eventId, int32_t slot) const;

    // ---- shops of events
    List<int32_t> GetEventItemList(int32_t eventId) const; // its currencies; absent for no event
    bool IsHideItem(int32_t eventId, int32_t id) const;
    bool GetEnableEventPeriod(int64_t& openedAt, int64_t& closedAt, int32_t eventId) const;
    int32_t GetEnableMainEventId() const; // the event that the shop's first page leads to; 0: none
    bool IsEnableEventShop(int32_t eventId) const { return !byEvent_.of(*this, eventId).empty(); } // at any time
    bool IsEventCloseWithItemPurchase(int32_t eventId) const;

    // ---- shops that close when something has been bought out
    bool CheckBuyAfterCloseShop(int32_t eventId) const;
    bool PurchaseCloseEventShop(const ShopEntity& shop) const;
    bool IsOpenPurchaseCloseEventShop(const ShopEntity& shop) const;
    bool IsPurchaseCloseEventShopItem(int32_t baseShopId) const;
    int32_t GetEventShopBaseShopId(int32_t eventId) const;
    bool CloseLimitEventShop(int32_t eventId) const;

    // ---- stones from fragments
    Ref<ShopEntity> GetEntityOfFragmentsShop() const;
    int32_t GetFragmentCountToExchangeForStone() const;

private:
    RowIndex<ShopEntity> byEvent_{[](auto& row) -> int64_t { return row.eventId; }};
    RowIndex<ShopEntity> byBase_{[](auto& row) -> int64_t { return row.baseShopId; }};
};
}
