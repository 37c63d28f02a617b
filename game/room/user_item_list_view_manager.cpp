/*
 * Fills the page of held things and opens the details of the one that is tapped. Entering the page
 * sets the tap handler and builds the rows from the player's record and the item table; leaving
 * destroys them, so the next visit reads the amounts afresh. The list fills a cell from its row,
 * and the cell then keeps its own time label up to date. A tap goes from the cell through onTap to
 * the page, which opens one dialog at a time.
 */
#include "game/room/user_item_list_view_manager.h"
#include "engine/core/answer.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/shop/item.h"
#include "game/room/my_room_control.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/item_detail_info_component.h"
#include "game/ui/parts/item_icon.h"
#include "game/userdata/user_game.h"
#include "game/userdata/user_item.h"

namespace game {
FIELDS(UserItemListViewObject, itemIconInfo, nameTextLabel, numTextLabel, enableTimeLabel)
CALLABLE(UserItemListViewObject, SetEnableTime)
FIELDS(UserItemListViewManager)
CALLABLE(UserItemListViewManager, OnClickListView)
FIELDS(HaveItemListComponent, usrItemListViewManager, itemDetailInfoComp, infoLb)

// ---- the list
void UserItemListViewObject::SetEnableTime() {
    // A cell without a row, an end of 0 and an end at or beyond NoneExpireTime all count as
    // endless: the label is emptied and no further call is asked for.
    auto row = GetItem<UserItemListViewItem>();
    bool isEndless = !row || row->item->endedAt == 0 || row->item->endedAt >= BalanceConfig::NoneExpireTime;
    if (isEndless) return enableTimeLabel->text("");
    auto rest = LocalizationManager::GetRestTime2(row->item->endedAt);
    // The end is recognised by the wording that GetRestTime2 gives, so both sides have to come
    // from the same text key.
    bool isOver = rest == text("TIME_REST2_TIMEOVER");
    enableTimeLabel->text(isOver ? text("TIME_OVER_USER_ITEM") + text("TIME_OVER_WORD")
                                 : text("TIME_REST_USER_ITEM") + rest);
    // SetObjectItem comes here whenever it fills the cell. Without the check each filling would
    // add another timed call to the one already waiting.
    if (!isCallPending("SetEnableTime")) callLater("SetEnableTime", 1, 1);
}
void UserItemListViewManager::SetObjectItem(ListViewObject& obj, ListViewItem& item) {
    ListViewManager::SetObjectItem(obj, item);
    auto& cell = static_cast<UserItemListViewObject&>(obj);
    auto& row = static_cast<UserItemListViewItem&>(item);
    cell.itemIconInfo->SetItem(row.item, -1);
    cell.nameTextLabel->text(row.item->name);
    cell.numTextLabel->text(LocalizationManager::GetUnitInfo(row.num));
    cell.SetEnableTime();
}
void UserItemListViewManager::OnClickListView(ListViewObject* cell) {
    if (auto row = cell->GetItem<UserItemListViewItem>(); row && onTap) onTap(*row);
}
void UserItemListViewManager::CreateList() {
    using Type = ItemType::Type;
    auto& items = table<ItemMaster>();
    auto player = UserGameMaster::getSelfUserGame();
    std::vector<std::pair<Ref<ItemEntity>, int32_t>> held;
    // Drops things that the master data doesn't know and amounts of zero or less, for the player's
    // record and the item rows alike.
    auto add = [&](const Ref<ItemEntity>& item, int32_t num) {
        if (item && num > 0) held.emplace_back(item, num);
    };
    add(items.GetEntityByType(Type::STONE), player->stone); // these three belong to the player's own record
    add(items.GetEntityByType(Type::MANA), player->mana);
    add(items.GetEntityByType(Type::RARE_PRI), player->rarePri);
    for (auto& row : table<UserItemMaster>().getList()) {
        auto item = row->getItemInfo();
        // STONE was added above from the player's record and would appear twice if its row were
        // taken too.
        if (item && !isOneOf(Type(item->type), {Type::QP, Type::STONE, Type::FRIEND_POINT})) add(item, row->num);
    }
    // Smaller priorities come first, and equal ones keep the order in which they were added: 2, 1,
    // 2 becomes 1, 2, 2 with the earlier 2 still ahead.
    std::ranges::stable_sort(held, std::less(), [](auto& thing) { return thing.first->priority; });
    ListViewManager::CreateList(int32_t(held.size()));
    for (auto& [item, num] : held) itemList.add(make<UserItemListViewItem>(ItemSum(), item, num));
    SortItem();
}

// ---- the page
Task HaveItemListComponent::enter() {
    infoLb->text(text("HEADER_NOTICE_MSG"));
    usrItemListViewManager->emptyMessageLabel->text(text("NONITEM_NOTICE"));
    usrItemListViewManager->onTap = [this](auto& row) { openItemDetail(row); };
    usrItemListViewManager->CreateList();
    co_return;
}
Task HaveItemListComponent::leave() {
    usrItemListViewManager->DestroyList();
    co_return;
}
void HaveItemListComponent::openItemDetail(const UserItemListViewItem& row) {
    if (room().isHeld()) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    // The callback owns the hold on the room, so further taps are turned away by isHeld for as
    // long as the dialog keeps the callback.
    auto closed = whileAlive([this, holding = room().hold()](bool) { itemDetailInfoComp->Close(); });
    if (row.item->type == int32_t(ItemType::Type::STONE))
        itemDetailInfoComp->ShowStoneDetail(row.item->name, row.item->detail, UserGameMaster::getSelfUserGame(),
                                            closed);
    else
        itemDetailInfoComp->Open(row.item, closed);
}
}
