/*
 * Lists the opened events that have a shop banner and decides which of them can be entered. A row
 * works out its sale period and whether it is finished or locked once, when CreateList makes it;
 * drawing and tapping just read the results, so a changed state needs a new list. SetObjectItem
 * passes a row to its object to be drawn, and isTaken turns a closed row away with a sound and,
 * for some, a reason.
 */
#include "game/shop/shop_event_list_view_manager.h"
#include "game/assets/atlas_manager.h"
#include "game/common/signed_in.h"
#include "game/header/title_info_control.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event.h"
#include "game/masterdata/tables/event/event_detail.h"
#include "game/masterdata/tables/shop/shop.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/common_ui.h"

namespace game {
FIELDS(ShopEventListViewObject, baseSprite, maskSprite, infoBase, nameTextLabel, messageTextLabel, eventPeriodLabel,
       changePeriodLabel)
FIELDS(ShopEventListViewManager)

// ---- a row
ShopEventListViewItem::ShopEventListViewItem(int32_t index, Ref<EventEntity> shown)
    : ListViewItem(index),
      event(std::move(shown)) {
    auto& shops = table<ShopMaster>();
    auto now = serverTime();
    // Fills both times through its arguments and has to come before the next test, which depends
    // on closedAt.
    shops.GetEnableEventPeriod(openedAt, closedAt, event->id);
    // A closedAt of 0 or -1 never finishes a row, nor does an event that is open for purchase.
    // Otherwise the event's end or the closing of its last goods does: with goods closing at 100
    // and 200, the row is open at 150 and still at 200, and finished at 201.
    if (closedAt >= 1 && !event->isPurchaseEventOpen())
        isFinished = now > event->finishedAt || std::ranges::all_of(shops.GetEventEntitiyList(event->id),
                                                                    [=](auto& shop) { return shop->closedAt < now; });
    auto detail = table<EventDetailMaster>().getEntityFromId(event->id);
    // An event may have no detail, hence the test for null; CloseLimitEventShop can lock it all
    // the same.
    isLocked = (detail && detail->IsExchangeShop() && !TitleInfoControl::IsEnableEventShopButton(detail)) ||
               shops.CloseLimitEventShop(event->id);
}
// An open event counts as 1 against 0, the priority is negated to turn its order round, and the
// index separates rows that are equal in both.
bool ShopEventListViewItem::SetSortValue(ListViewSort&) {
    sortValue0 = event->IsOpen(true);
    sortValue1 = -event->getEventBannerPriority();
    sortValue2 = Index();
    return true;
}
void ShopEventListViewObject::show(const ShopEventListViewItem& row) {
    bool hasBanner = AtlasManager::SetShopBanner(baseSprite, row.event->id);
    if (!hasBanner) baseSprite->spriteName("row");
    // The words stand in for a missing banner. The flag is set either way, so an object that
    // showed another row before doesn't keep its state.
    infoBase->isActive(!hasBanner);
    nameTextLabel->text(row.event->getEventName());
    messageTextLabel->text(row.event->detail);
    // Gives no text when neither bound is set, as with -1 and -1. One bound of 1 or more is enough
    // for a period to be written.
    auto period = [](const char* key, int64_t from, int64_t to, bool isExact) {
        if (from < 1 && to < 1) return std::string();
        return LocalizationManager::Format(key, LocalizationManager::GetPeriod(from, to, false, isExact));
    };
    eventPeriodLabel->text(period("SHOP_EVENT_PERIOD", row.event->startedAt, row.event->endedAt, false));
    changePeriodLabel->text(period("SHOP_EVENT_CHANGE_PERIOD", row.openedAt, row.closedAt, true));
    maskSprite->gameObject().isActive(row.IsClosed());
}

// ---- the list
void ShopEventListViewManager::CreateList() {
    // The base list starts with no rows, since how many there will be is known only after the
    // filtering below.
    ListViewManager::CreateList(0);
    for (auto& event : table<EventMaster>().GetOpenedEventEntityList()) {
        if (!AtlasManager::IsExistShopBanner(event->id)) continue;
        // The index comes from the rows added so far and not from the loop, so events that are
        // skipped leave no gap.
        auto row = make<ShopEventListViewItem>(ItemSum(), event);
        // Both halves matter: a future event stays in the list once its goods have a period, and
        // one that has started stays even without goods.
        bool isStillToCome = row->closedAt < 0 && event->startedAt > serverTime(); // nothing has ever been sold there
        if (!isStillToCome) itemList.add(row);
    }
    emptyMessageLabel->text(text("SHOP_EVENT_LIST_EMPTY"));
    SortItem(-1, false, 3);
}
int32_t ShopEventListViewManager::eventOf(int32_t index) const {
    auto row = GetItem(index);
    return row ? static_cast<ShopEventListViewItem&>(*row).event->id : 0;
}
void ShopEventListViewManager::SetObjectItem(ListViewObject& obj, ListViewItem& item) {
    ListViewManager::SetObjectItem(obj, item);
    static_cast<ShopEventListViewObject&>(obj).show(static_cast<ShopEventListViewItem&>(item));
}
// True lets the tap through. A finished row gets just the warning sound; the dialog is for a row
// that is locked but not finished, and only if its detail has a message, into which the event's
// name is put.
bool ShopEventListViewManager::isTaken(ListViewItem& item) {
    auto& row = static_cast<ShopEventListViewItem&>(item);
    if (!row.IsClosed()) return true;
    SoundManager::playSystemSe(SystemSeKind::WARNING);
    auto detail = table<EventDetailMaster>().getEntityFromId(row.event->id);
    if (row.isLocked && !row.isFinished && detail && !detail->shopCondMessage.empty())
        CommonUI::Instance()->OpenNotificationDialog({},
                                                     formatText(detail->shopCondMessage, row.event->getEventName()));
    return false;
}
}
