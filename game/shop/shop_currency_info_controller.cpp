/*
 * Shows what the player holds of whatever a list of goods is paid with. RefreshCurrencyInfo stores
 * the kind and the event, then chooses between one panel for a single currency and, for an event
 * with items of its own, a window of item slots. RefreshEventItemInfo sizes and fills that window
 * and ends with UpdateRemainTime, which update also calls whenever the server time has changed.
 * Both read the stored kind and event, so these must be set first.
 */
#include "game/shop/shop_currency_info_controller.h"
#include "game/common/period.h"
#include "game/common/signed_in.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event.h"
#include "game/masterdata/tables/event/event_detail.h"
#include "game/masterdata/tables/event/event_item_display.h"
#include "game/masterdata/tables/shop/item.h"
#include "game/ui/parts/event_item.h"
#include "game/userdata/conditions/cond_type.h"

namespace game {
FIELDS(ShopCurrencyInfoController, currencyWindow, shopEventItemWindowPanel, currency, shopEventItemWindow,
       shopEventItemLimitOverWindow, shopEventItemDrawList, shopEventItemDrawLimitOverList, eventItemTimeLabel)

// Some events sell for what the rest of the shop is paid with.
static ShopBuyItemListViewItem::Kind paidLike(ShopBuyItemListViewItem::Kind kind, int32_t eventId) {
    using Kind = ShopBuyItemListViewItem::Kind;
    auto& shops = table<ShopMaster>();
    // An event whose GetEventItemList has entries stays an EVENT. Without them, the pay type of
    // the first enabled goods stands for the whole event, so later goods with another pay type
    // don't count.
    if (kind != Kind::EVENT || !orEmpty(shops.GetEventItemList(eventId)).isEmpty()) return kind;
    auto goods = orEmpty(shops.GetEnableEventEntitiyList(eventId));
    // With no enabled goods ITEM is assumed, which falls to the default and leaves the kind as
    // EVENT; goods[0] is not touched on an empty list.
    switch (goods.isEmpty() ? PayType::Type::ITEM : goods[0]->GetPayType()) {
    case PayType::Type::MANA: return Kind::MANA;
    case PayType::Type::RARE_PRI: return Kind::RARE_PRI;
    case PayType::Type::STONE_FRAGMENTS: return Kind::STONE_FRAGMENTS;
    case PayType::Type::ANONYMOUS: return Kind::ANONYMOUS;
    default: return kind;
    }
}
// Null means that no single currency fits. EVENT ends there unless paidLike has replaced it, and
// that null is what makes RefreshCurrencyInfo open the item window. Both storage kinds are paid
// with mana and so share its entity.
static Ref<ItemEntity> currencyOf(ShopBuyItemListViewItem::Kind kind) {
    using Kind = ShopBuyItemListViewItem::Kind;
    auto& all = table<ItemMaster>();
    switch (kind) {
    case Kind::MANA:
    case Kind::SERVANT_STORAGE:
    case Kind::EQUIP_STORAGE: return all.GetEntityByType(ItemType::Type::MANA);
    case Kind::RARE_PRI: return all.GetEntityByType(ItemType::Type::RARE_PRI);
    case Kind::STONE_FRAGMENTS: return all.getEntityFromId(all.StoneFragments());
    case Kind::ANONYMOUS: return all.getEntityFromId(all.Anonymous());
    default: return nullptr;
    }
}
// Collects the ids for the item slots, in the order of the display rows. Rows that point to
// something other than an item, or to an item missing from the master data, are dropped before the
// count that sizes the window is taken.
static std::vector<int32_t> itemsOf(int32_t eventId) {
    using Display = EventItemDisplayEntity;
    std::vector<int32_t> shown;
    for (auto& row :
         table<EventItemDisplayMaster>().GetListByEventIdAndScreenFlag(eventId, Display::ScreenFlag::EVENT_SHOP, false))
        if (row->pointType == int32_t(Display::DisplayPoinstType::ITEM) &&
            table<ItemMaster>().isEntityExistsFromId(row->targetId))
            shown.push_back(row->targetId);
    auto goods = orEmpty(table<ShopMaster>().GetEnableEventEntitiyList(eventId));
    if (shown.empty() && !goods.isEmpty()) { // it has no currency of its own
        // The list item is built just to have its prices worked out. A price without an item is
        // passed over, so the result can still be empty.
        for (auto& price : ShopBuyItemListViewItem(0, ShopBuyItemListViewItem::Kind::EVENT, goods[0], -1).prices())
            if (price.item) shown.push_back(price.item->id);
    }
    // The larger window has MOST slots, so further ids are cut off. Taking the smaller of both
    // sizes keeps resize from growing the list with zero ids.
    shown.resize(std::min(shown.size(), size_t(EventItemWindowMaker::MOST)));
    return shown;
}
void ShopCurrencyInfoController::RefreshCurrencyInfo(Kind newKind, int32_t newEventId, bool isEventShop) {
    kind = newKind;
    eventId = newEventId;
    auto paid = currencyOf(paidLike(kind, eventId));
    // At most one of the two displays is on: a currency that was found rules the item window out.
    // For a kind that has neither, the whole object is hidden.
    bool hasItems = kind == Kind::EVENT && !paid;
    gameObject().isActive(paid || hasItems);
    currencyWindow->isActive(bool(paid));
    currency->ShowHeld(paid);
    shopEventItemWindowPanel->isActive(hasItems);
    // Cleared on every refresh, because RefreshEventItemInfo sets it just for the event's own
    // screen; a height left from an earlier event would otherwise still be reported.
    itemBaseWindowHeight.reset();
    if (hasItems) RefreshEventItemInfo(isEventShop);
}
void ShopCurrencyInfoController::RefreshEventItemInfo(bool isEventShop) {
    using Maker = EventItemWindowMaker;
    auto items = itemsOf(eventId);
    auto count = int32_t(items.size());
    bool isForced = table<EventDetailMaster>().HasFlag(eventId, EventDetailEntity::Flag::FORCED_ADJUSTMENT_DIALOG);
    // The same count and isForced go into each of the Maker's calls here, so that the choice of
    // window, its height and the places of its slots agree.
    bool isLarge = Maker::GetIsLimitOverWindow(count, isForced);
    shopEventItemWindow->gameObject().isActive(!isLarge);
    shopEventItemLimitOverWindow->gameObject().isActive(isLarge);
    auto& window = isLarge ? *shopEventItemLimitOverWindow : *shopEventItemWindow;
    auto height = float(Maker::GetEventItemWindowHeight(isEventShop, count, isForced));
    window.size({window.size().x, height});
    // The label follows the height of the window: in the smaller one, a height of 114 puts it at
    // 114 - 13 = 101.
    eventItemTimeLabel->gameObject().localPosition({0, height - (isLarge ? 18.0f : 13.0f), 0});
    auto& slots = isLarge ? shopEventItemDrawLimitOverList : shopEventItemDrawList;
    for (int32_t i = 0; i < int32_t(slots.size()); ++i) {
        auto& slot = slots[size_t(i)];
        // The loop runs over all slots and not just the first `count`, so items left from an event
        // with more of them are cleared.
        if (i >= count) {
            slot.Clear();
            continue;
        }
        slot.Set(items[size_t(i)]);
        slot.gameObject().localPosition(Maker::GetEventItemPosition(isEventShop, i, count, isForced));
    }
    if (isEventShop) {
        auto& panel = *shopEventItemWindowPanel;
        panel.localPosition(Maker::GetPanelPosition(panel.localPosition()));
        itemBaseWindowHeight = Maker::GetItemBaseWindowHeight(count, isForced);
    }
    // Needed here as well as in update, which waits for the server time to change and would leave
    // the previous event's text standing until then.
    UpdateRemainTime();
}
void ShopCurrencyInfoController::update() {
    auto now = serverTime();
    // Compares and remembers in one step, so frames within the same server time cost no table
    // lookups. shownAt starts at 0, which makes the first update draw.
    if (now != std::exchange(shownAt, now)) UpdateRemainTime();
}
void ShopCurrencyInfoController::UpdateRemainTime() {
    // For a kind other than EVENT this is null, and the label is emptied below instead of keeping
    // old text.
    auto event = kind == Kind::EVENT ? table<EventMaster>().getEntityFromId(eventId) : nullptr;
    using Flag = EventDetailEntity::Flag;
    auto& details = table<EventDetailMaster>();
    if (!event || details.HasFlag(eventId, Flag::NOT_DISPLAY_TALVARI)) return eventItemTimeLabel->text("");
    // The player's own status for the event can make its period endless, unless the event carries
    // TIME_STATUS_RECORD; the flag is tested first, so the status is then not even looked up.
    bool isOpenedAgain = !details.HasFlag(eventId, Flag::TIME_STATUS_RECORD) &&
                         CondType::IsUserEventStatus(eventId, int32_t(EventStatus::Type::PURCHASED_RARE_PRI));
    auto end = event->finishedAt;
    int64_t last = 0; // when the last goods go
    // The latest closing decides, not the first. `last` stays 0 when the event has no goods, and
    // the event's own end then stands.
    for (auto& shop : table<ShopMaster>().GetEventEntitiyList(eventId))
        last = std::max(last, endOrNever(shop->closedAt));
    // Whichever comes first ends the sale: with an event finishing at 500, goods closing at 300
    // give 300, and goods closing at 800 give 500.
    if (last > 0) end = std::min(end, last);
    // Goods without an end matter once the event is over. If it finishes at 500 and `last` is
    // Never, the time left until 500 is shown up to then, and the words for an indefinite period
    // afterwards.
    bool isOver = end < serverTime(), isEndless = isOpenedAgain || (isOver && last == Never);
    eventItemTimeLabel->text(text(isEndless || isOver ? "TIME_OVER_EVENTREWARD" : "TIME_REST_EVENTREWARD") + "　" +
                             (isEndless ? text("SHOP_INDEFINITE_PERIOD") : LocalizationManager::GetRestTime2(end)));
}
}
