#include "game/shop/shop_currency_info_controller.h"
#include "engine/view/grid.h"
#include "game/common/signed_in.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event.h"
#include "game/masterdata/tables/event/event_detail.h"
#include "game/masterdata/tables/event/event_item_display.h"
#include "game/masterdata/tables/shop/item.h"
#include "game/userdata/conditions/cond_type.h"

namespace game {
FIELDS(ShopCurrencyInfoController, grid, items, eventItemTimeLabel)

// Some events sell for what the rest of the shop is paid with.
static ShopBuyItemListViewItem::Kind paidLike(ShopBuyItemListViewItem::Kind kind, int32_t eventId) {
    using Kind = ShopBuyItemListViewItem::Kind;
    auto& shops = table<ShopMaster>();
    if (kind != Kind::EVENT || !orEmpty(shops.GetEventItemList(eventId)).isEmpty()) return kind;
    auto goods = orEmpty(shops.GetEnableEventEntitiyList(eventId));
    switch (goods.isEmpty() ? PayType::Type::ITEM : goods[0]->GetPayType()) {
    case PayType::Type::MANA: return Kind::MANA;
    case PayType::Type::RARE_PRI: return Kind::RARE_PRI;
    case PayType::Type::STONE_FRAGMENTS: return Kind::STONE_FRAGMENTS;
    case PayType::Type::ANONYMOUS: return Kind::ANONYMOUS;
    default: return kind;
    }
}
std::vector<Ref<ItemEntity>> ShopCurrencyInfoController::currencies() const {
    auto& all = table<ItemMaster>();
    auto of = [&](ItemType::Type type) { return std::vector<Ref<ItemEntity>>{all.GetEntityByType(type)}; };
    switch (paidLike(kind, eventId)) {
    case Kind::MANA:
    case Kind::SERVANT_STORAGE:
    case Kind::EQUIP_STORAGE: return of(ItemType::Type::MANA);
    case Kind::RARE_PRI: return of(ItemType::Type::RARE_PRI);
    case Kind::STONE_FRAGMENTS: return {all.getEntityFromId(all.StoneFragments())};
    case Kind::ANONYMOUS: return {all.getEntityFromId(all.Anonymous())};
    case Kind::EVENT: break;
    default: return {};
    }
    using Display = EventItemDisplayEntity;
    std::vector<Ref<ItemEntity>> shown;
    for (auto& row : table<EventItemDisplayMaster>().GetListByEventIdAndScreenFlag(
             eventId, Display::ScreenFlag::EVENT_SHOP, false)) {
        auto item =
            row->pointType == int32_t(Display::DisplayPoinstType::ITEM) ? all.getEntityFromId(row->targetId) : nullptr;
        if (item) shown.push_back(item);
    }
    auto goods = orEmpty(table<ShopMaster>().GetEnableEventEntitiyList(eventId));
    if (shown.empty() && !goods.isEmpty()) { // it has no currency of its own
        for (auto& price : ShopBuyItemListViewItem(0, kind, goods[0], -1).prices()) shown.push_back(price.item);
    }
    return shown;
}
void ShopCurrencyInfoController::RefreshCurrencyInfo(Kind newKind, int32_t newEventId) {
    kind = newKind;
    eventId = newEventId;
    auto shown = currencies();
    std::erase(shown, nullptr);
    gameObject().isActive(!shown.empty() || kind == Kind::EVENT);
    if (!lineWidth) lineWidth = grid->cellWidth * float(grid->maxPerLine);
    constexpr float Icons = 30; // the one before the number, and half of the next
    bool isForMany = kind == Kind::EVENT &&
                     table<EventDetailMaster>().HasFlag(eventId, EventDetailEntity::Flag::FORCED_ADJUSTMENT_DIALOG);
    auto least = isForMany ? grid->maxPerLine : 3; // fewer have more room for large numbers
    auto inLine = std::clamp(int32_t(shown.size()), least, grid->maxPerLine);
    grid->cellWidth = lineWidth / float(inLine);
    for (size_t i = 0; i < items.size(); ++i) {
        items[i].gameObject().isActive(i < shown.size());
        if (i >= shown.size()) continue;
        items[i].amountLabel->width(int32_t(grid->cellWidth - Icons));
        items[i].ShowHeld(shown[i]);
    }
    grid->reposition();
    UpdateRemainTime();
}
void ShopCurrencyInfoController::update() {
    auto now = serverTime();
    if (now != std::exchange(shownAt, now)) UpdateRemainTime();
}
void ShopCurrencyInfoController::UpdateRemainTime() {
    auto event = kind == Kind::EVENT ? table<EventMaster>().getEntityFromId(eventId) : nullptr;
    using Flag = EventDetailEntity::Flag;
    auto& details = table<EventDetailMaster>();
    if (!event || details.HasFlag(eventId, Flag::NOT_DISPLAY_TALVARI)) return eventItemTimeLabel->text("");
    bool isOpenedAgain = !details.HasFlag(eventId, Flag::TIME_STATUS_RECORD) &&
                         CondType::IsUserEventStatus(eventId, int32_t(EventStatus::Type::PURCHASED_RARE_PRI));
    auto end = event->finishedAt;
    int64_t last = 0; // when the last goods go
    for (auto& shop : table<ShopMaster>().GetEventEntitiyList(eventId)) last = std::max(last, shop->closedAt);
    if (last > 0) end = std::min(end, last);
    eventItemTimeLabel->text(
        text(isOpenedAgain || end < serverTime() ? "TIME_OVER_EVENTREWARD" : "TIME_REST_EVENTREWARD") + "　" +
        (isOpenedAgain ? text("SHOP_INDEFINITE_PERIOD") : LocalizationManager::GetRestTime2(end)));
}
}
