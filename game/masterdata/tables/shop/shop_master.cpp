// What is asked of all goods together (shop.h).
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/event/event.h"
#include "game/masterdata/tables/event/event_detail.h"
#include "game/masterdata/tables/event/event_item_display.h"
#include "game/masterdata/tables/shop/item.h"
#include "game/masterdata/tables/shop/shop.h"
#include "game/masterdata/tables/shop/shop_group.h"
#include "game/masterdata/tables/shop/shop_release.h"
#include "game/userdata/conditions/cond_type.h"
#include "game/userdata/user_item.h"

namespace game {
TABLE(ShopMaster, "mstShop")

static int32_t timesBought(int32_t shopId) { return table<UserShopMaster>().getEntityFromId(userId(), shopId)->num; }

// Keeps the rows that pass the test and sorts them by ascending priority. The sort is stable, so
// rows of equal priority stay in the order in which they came.
template<class Rows, class Test> static ShopMaster::Rows select(const Rows& rows, Test test) {
    std::vector<Ref<ShopEntity>> list;
    for (auto row : rows) {
        if (test(*row)) list.push_back(row);
    }
    std::ranges::stable_sort(list, {}, [](auto& row) { return row->priority; });
    return ShopMaster::Rows(std::move(list));
}

// ---- what is on sale
static bool accepts(Purchase::Type wanted, const ShopEntity& row) {
    return int32_t(wanted) < 1 || wanted == Purchase::Type(row.purchaseType);
}

ShopMaster::Rows ShopMaster::GetEnableEntitiyList(Purchase::Type purchaseType, ShopType::Type shopType) const {
    auto now = serverTime();
    // Event id 0 selects the permanent shop, so goods of events do not reach this list.
    return select(byEvent_.of(*this, 0), [&](auto& row) {
        return accepts(purchaseType, row) && row.GetShopType() == shopType && row.IsEnable(now) &&
               !row.IsHiddenInCaseOfBuying();
    });
}

ShopMaster::Rows ShopMaster::GetEnableEntitiyList(Purchase::Type purchaseType, PayType::Type payType) const {
    auto now = serverTime();
    return select(byEvent_.of(*this, 0), [&](auto& row) {
        return accepts(purchaseType, row) && row.GetPayType() == payType && row.IsEnable(now) &&
               !row.IsHiddenInCaseOfBuying();
    });
}

ShopMaster::Rows ShopMaster::GetEnableEntitiyList(Purchase::Type purchaseType, ShopType::Type shopType,
                                                  int32_t anyFlag) const {
    auto now = serverTime();
    // Looks through the whole table, events included, so goods of an event shop that has closed
    // after being bought out must be dropped as well. checkFlag looks for any common bit, so an
    // `anyFlag` of 0 matches no row.
    return select(getEntitys(), [&](auto& row) {
        return row.checkFlag(anyFlag) && accepts(purchaseType, row) && row.GetShopType() == shopType &&
               row.IsEnable(now) && !row.IsHiddenInCaseOfBuying() && !IsOpenPurchaseCloseEventShop(row);
    });
}

ShopMaster::Rows ShopMaster::GetEventEntitiyList(int32_t eventId) const {
    return select(byEvent_.of(*this, eventId), [](auto&) { return true; });
}

ShopMaster::Rows ShopMaster::GetOpenedEventEntitiyList(int32_t eventId) const {
    auto now = serverTime();
    // Tests only the start and the conditions, so goods whose sale is over can stay in the list.
    return select(byEvent_.of(*this, eventId), [&](auto& row) { return row.IsOpened(now); });
}

ShopMaster::Rows ShopMaster::GetEnableEventEntitiyList(int32_t eventId) const {
    auto now = serverTime();
    return select(byEvent_.of(*this, eventId), [&](auto& row) { return row.IsEnable(now); });
}

ShopMaster::Rows ShopMaster::GetEnableEventEntityList(int32_t eventId, int32_t slot) const {
    auto now = serverTime();
    return select(byEvent_.of(*this, eventId), [&](auto& row) {
        // Hides by the row's own purchase count, not by the one shared through baseShopId.
        return row.slot == slot && row.IsEnable(now) && !row.IsHiddenInCaseOfBuyingShopId();
    });
}

// ---- shops of events
List<int32_t> ShopMaster::GetEventItemList(int32_t eventId) const {
    if (eventId < 1 || rows().size() == 0) return {};
    std::vector<Ref<ItemEntity>> currencies;
    for (auto row : byEvent_.of(*this, eventId)) {
        for (int32_t itemId : row->itemIds) {
            auto item = table<ItemMaster>().getEntityFromId(itemId);
            // A currency is listed once, however many goods cost it.
            if (item && std::ranges::find(currencies, item) == currencies.end() && !IsHideItem(eventId, itemId)) {
                currencies.push_back(item);
            }
        }
    }
    std::ranges::stable_sort(currencies, {}, [](auto& item) { return item->priority; });
    std::vector<int32_t> ids;
    for (auto& item : currencies) ids.push_back(item->id);
    return List(std::move(ids));
}

bool ShopMaster::IsHideItem(int32_t eventId, int32_t id) const {
    using Display = EventItemDisplayEntity;
    auto shown =
        table<EventItemDisplayMaster>().GetListByEventIdAndScreenFlag(eventId, Display::ScreenFlag::EVENT_SHOP, false);
    // If the event has no rows to show, each item counts as hidden, because none_of is true for an
    // empty list.
    return std::ranges::none_of(shown, [&](auto& row) {
        return row->targetId == id && row->pointType == int32_t(Display::DisplayPoinstType::ITEM);
    });
}

bool ShopMaster::GetEnableEventPeriod(int64_t& openedAt, int64_t& closedAt, int32_t eventId) const {
    openedAt = closedAt = -1;
    auto now = serverTime();
    for (auto row : byEvent_.of(*this, eventId)) {
        // Goods that haven't started yet count neither for the start nor for the end.
        if (row->openedAt > now) continue;
        if (openedAt < 0 || row->openedAt < openedAt) openedAt = row->openedAt;
        // An end of 0 means no end and stays once taken. Goods from 100 to 300 and from 50 to 0
        // give 50 and 0; with 200 in place of that 0 they give 50 and 300.
        if (closedAt != 0 && (row->closedAt == 0 || row->closedAt > closedAt)) closedAt = row->closedAt;
    }
    // If no goods have started, both times are still -1 and the answer is false.
    return openedAt >= 0 && closedAt >= 0;
}

int32_t ShopMaster::GetEnableMainEventId() const {
    auto now = serverTime();
    std::vector<int32_t> closable; // base goods of shops that close when these are bought out
    int32_t first = 0;             // of the other events the lowest id
    for (auto& row : rows()) {
        if (row.eventId == 0 || !row.IsEnable(now)) continue;
        auto event = table<EventMaster>().getEntityFromId(row.eventId);
        // An event counts only while it runs; one whose finishedAt is below 1 is left out
        // altogether.
        if (!event || event->finishedAt < 1 || event->startedAt > now || event->finishedAt < now) continue;
        if (std::ranges::find(closable, row.baseShopId) != closable.end()) continue;
        if (CheckBuyAfterCloseShop(row.eventId)) {
            closable.push_back(row.baseShopId);
        } else if (first == 0 || row.eventId < first) {
            first = row.eventId;
        }
    }
    // The first closing shop that is not bought out yet wins over `first`, even if its event id is
    // higher. The lookup takes baseShopId as the id of a row.
    for (int32_t baseShopId : closable) {
        auto shop = getEntityFromId(baseShopId);
        if (shop && !IsPurchaseCloseEventShopItem(baseShopId)) return shop->eventId;
    }
    return first;
}

bool ShopMaster::IsEventCloseWithItemPurchase(int32_t eventId) const {
    std::map<int32_t, int32_t> bought; // by base goods; what stands alone doesn't close a shop
    for (auto row : byEvent_.of(*this, eventId)) {
        auto times = timesBought(row->id);
        // The first row of a base stores its count negated; a second one turns it positive and
        // adds its own. A pair bought 1 and 0 times goes from -1 to 1 and passes, while a lone row
        // bought 3 times stays at -3 and makes the whole answer false.
        auto [entry, isNew] = bought.try_emplace(row->baseShopId, -times);
        if (!isNew) entry->second = std::abs(entry->second) + times;
    }
    return std::ranges::all_of(bought, [](auto& entry) { return entry.second >= 1; });
}

// ---- shops that close when something has been bought out
bool ShopMaster::CheckBuyAfterCloseShop(int32_t eventId) const {
    return table<EventDetailMaster>().HasFlag(eventId, EventDetailEntity::Flag::CLOSE_PURCHASE_SHOP);
}

bool ShopMaster::PurchaseCloseEventShop(const ShopEntity& shop) const {
    return shop.eventId != 0 && CheckBuyAfterCloseShop(shop.eventId);
}

bool ShopMaster::IsOpenPurchaseCloseEventShop(const ShopEntity& shop) const {
    // True once the base goods of such a shop are bought out.
    return PurchaseCloseEventShop(shop) && IsPurchaseCloseEventShopItem(shop.baseShopId);
}

bool ShopMaster::IsPurchaseCloseEventShopItem(int32_t baseShopId) const {
    auto& goods = byBase_.of(*this, baseShopId);
    // A base without rows counts as bought out; leaving here also keeps goods[0] below valid.
    if (goods.empty()) return true;
    auto& releases = table<ShopReleaseMaster>();
    // Goods that belong to a purchase group are judged by the group's limit instead of their own.
    if (table<ShopGroupMaster>().hasTargetEntityList(releases.GetTargetShopGroupId(baseShopId))) {
        return releases.CondClearCheck(baseShopId, CondType::Kind::SHOP_GROUP_LIMIT_NUM);
    }
    return timesBought(baseShopId) >= std::max(goods[0]->limitNum, 1); // without a limit one purchase is enough
}

int32_t ShopMaster::GetEventShopBaseShopId(int32_t eventId) const {
    // Events whose details lack the closing flag have no such base goods; an event without a
    // detail row still goes on to the search.
    if (table<EventDetailMaster>().getEntityFromId(eventId) && !CheckBuyAfterCloseShop(eventId)) return 0;
    auto goods = GetEnableEventEntitiyList(eventId);
    return goods.isEmpty() ? 0 : goods[0]->baseShopId;
}

bool ShopMaster::CloseLimitEventShop(int32_t eventId) const {
    if (!CheckBuyAfterCloseShop(eventId)) return false;
    auto baseShopId = GetEventShopBaseShopId(eventId);
    // Id 0 has to be ruled out first: a base without rows would count as bought out and close the
    // shop.
    return baseShopId != 0 && IsPurchaseCloseEventShopItem(baseShopId);
}

// ---- stones from fragments
Ref<ShopEntity> ShopMaster::GetEntityOfFragmentsShop() const {
    for (auto& row : rows()) {
        if (row.GetShopType() == ShopType::Type::STONE_FRAGMENTS &&
            row.GetPayType() == PayType::Type::STONE_FRAGMENTS) {
            return &row;
        }
    }
    return {};
}

int32_t ShopMaster::GetFragmentCountToExchangeForStone() const {
    auto shop = GetEntityOfFragmentsShop();
    // Without a fragments shop or a price this gives 0, so a caller must check before dividing by
    // it.
    return shop && !shop->prices.isEmpty() ? shop->GetPrice() : 0;
}
}
