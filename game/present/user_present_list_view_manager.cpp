/*
 * Turns the presents that wait into rows, draws each row in a cell and decides which of them a
 * receive takes. CreateList makes the rows, sorts them and numbers the ticks again; SetObjectItem
 * has a cell draw the row it was given. A tick goes from the cell to the manager, which keeps the
 * ids in checkedIdList and writes places and covers back into the rows before the cells show them.
 * Init has to run before CreateList, since the list is sorted by what Init fetches. choose and
 * GetAllPresentStrings read the rows and change nothing.
 */
#include "game/present/user_present_list_view_manager.h"
#include "engine/view/sprite.h"
#include "game/common/helpers/together.h"
#include "game/common/kinds/item_type.h"
#include "game/common/signed_in.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event.h"
#include "game/masterdata/tables/event/event_servant.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/shop/item.h"
#include "game/sound/sound_manager.h"
#include "game/ui/parts/item_icon.h"
#include "game/ui/parts/ui_common_button.h"
#include "game/userdata/user_game.h"
#include "game/userdata/user_item.h"

namespace game {
FIELDS(UserPresentListViewObject, baseSprite, itemIcon, nameTextLabel, msgTextLabel, itemSelectTextLabel, resTimeLb,
       holdNumCntLb, checkCntLabel, importantSprite, limitedPeriod, blockObj, checkRoot, checkObj, friendShipSprite,
       chocolateSprite)
CALLABLE(UserPresentListViewObject, OnClickCheck)
FIELDS(UserPresentListViewManager, sortExplanationSprite)
CALLABLE(UserPresentListViewManager, OnClickListView, OnClickSortAscendingOrder)

using Item = UserPresentListViewItem;
using Box = UserPresentBoxMaster;

// ---- a present
static Ref<ItemEntity> itemOf(const UserPresentBoxEntity& present) {
    // Null for a present that is no item. Whatever asks about the item therefore tests it first,
    // and a servant is neither a ticket nor limited.
    return Gift::Type::ITEM == present.giftType ? table<ItemMaster>().getEntityFromId(present.objectId) : nullptr;
}
Item::UserPresentListViewItem(int32_t index, Ref<UserPresentBoxEntity> present)
    : ListViewItem(index),
      present(present),
      item(itemOf(*present)) {
    present->GetInfo(name, count);
}
bool Item::isTicket() const { return item && ItemType::Type::ITEM_SELECT == item->type; }
bool Item::isLimited() const { return item && endOrNever(item->endedAt) < present->expireAt(); }
bool Item::isImportant() const { return present->IsEnableFlag(Box::IMPORTANT_FOR_EVENT); }
// An event counts only if the present was made strictly between its start and its end. When
// several fit, the last one in the table's order decides; when none does, the caller falls back to
// the present's own end.
std::optional<int64_t> Item::visitEnd() const {
    std::optional<int64_t> end;
    if (Gift::Type::EVENT_SVT_JOIN != present->giftType) return end;
    for (auto& event : table<EventMaster>().GetEnableEntityList(int32_t(GameEventType::TYPE::EVENT_QUEST), true)) {
        if (present->createdAt <= event->startedAt || present->createdAt >= event->endedAt) continue;
        auto visit = table<EventServantMaster>().getEntity(event->id, present->objectId);
        if (visit && EventServantEntity::TYPE::COND_JOIN == visit->type) end = visit->endedAt;
    }
    return end;
}
bool Item::overflowsHeld() const {
    auto held = item ? table<UserItemMaster>().getEntityFromIdNull(userId(), item->id) : nullptr;
    // Widened to 64 bits before adding, so two large counts can't wrap round to a negative sum.
    // Reaching the limit exactly is allowed: were it 100, 95 held and 5 more would pass, while 6
    // more would not. A player without a row for the item passes too.
    return held && int64_t(held->num) + present->num > BalanceConfig::UserItemMax;
}
std::string Item::line() const { return LocalizationManager::Format("PRESENT_INFO", name, count); }
bool Item::SetSortValue(ListViewSort& sort) {
    isTermination = isTerminationSpace = false;
    // 1 only while the filter asks for important presents; otherwise they get 0 like the rest.
    sortValue0 = sort.GetFilter(ListViewSort::PresentBoxFilterKind::IMPORTANT) && isImportant();
    // The sooner the item ends, the larger the value: an item ending at 1,000 gets 500 more than
    // one ending at 1,500. A present that isn't limited gets 0.
    sortValue0B = isLimited() ? BalanceConfig::NoneExpireTime - item->endedAt : 0;
    sortValue1 = present->presentId;
    return true;
}

// ---- its cell
static int64_t held(const ItemEntity& item) {
    // Mana, rarePri and stones are counted in the player's own record, so they are asked for
    // before the table of items. No record and no row both count as 0.
    auto player = UserGameMaster::getSelfUserGame();
    if (!player) return 0;
    if (table<ItemMaster>().isMana(item.id)) return player->mana;
    if (ItemType::Type::RARE_PRI == item.type) return player->rarePri;
    if (ItemType::Type::STONE == item.type) return player->stone;
    auto owned = table<UserItemMaster>().getEntityFromIdNull(userId(), item.id);
    return owned ? owned->num : 0;
}
void UserPresentListViewObject::show() {
    if (!row()) return;
    auto& item = *row();
    auto& present = *item.present;
    itemIcon->SetGift(Gift::Type(present.giftType), present.objectId, -1);
    nameTextLabel->text(item.line());
    auto& items = table<ItemMaster>();
    bool isTicket = item.isTicket();
    // A ticket's detail is shown only if IsItemInPresentBox denies it; an empty text clears what
    // the cell's previous row left there.
    bool tellsOfTicket = isTicket && !item.item->IsItemInPresentBox();
    itemSelectTextLabel->text(tellsOfTicket ? item.item->detail : "");
    msgTextLabel->text(LocalizationManager::ReplaceCommonTag(present.message));
    importantSprite->isActive(item.isImportant());
    // The two marks exclude each other, and the important one wins.
    limitedPeriod->isActive(item.isLimited() && !item.isImportant());
    // Tickets get no box to tick, as choose() would leave them out anyway.
    checkRoot->isActive(!isTicket);
    bool isCounted = item.item && !isTicket && !items.isQP(item.item->id) && !items.isFriendPoint(item.item->id) &&
                     !items.isEventPoint(item.item->id);
    holdNumCntLb->gameObject().isActive(isCounted);
    if (isCounted)
        holdNumCntLb->text(text("SHOP_BUY_ITEM_HOLD") + " " + LocalizationManager::GetNumberFormat(held(*item.item)));
    auto servant =
        Gift::IsServant(present.giftType) ? table<ServantMaster>().getEntityFromId(present.objectId) : nullptr;
    // servant is null for other gifts, which hides both marks again when a cell passes from a
    // servant to an item.
    friendShipSprite->isActive(servant && servant->IsFriendShipSvtEquip());
    chocolateSprite->isActive(servant && servant->IsChocolateSvtEquip());
    showTick();
    showTime();
}
// Apart from show(), since a single tick can change the numbers and covers of many rows while
// their icons and texts stay as they are.
void UserPresentListViewObject::showTick() {
    if (!row()) return;
    checkObj->isActive(row()->checkCount > 0);
    checkCntLabel->text(row()->checkCount > 0 ? std::to_string(row()->checkCount) : "");
    blockObj->isActive(row()->isBlocked);
}
// Callers must have checked row(), which is used here without a test.
void UserPresentListViewObject::showTime() {
    shownTime = serverTime();
    auto& item = *row();
    bool isEndless = item.present->IsEnableFlag(Box::INDEFINITE_PERIOD) && !item.isLimited(); // it goes with its item
    auto title = item.isLimited() ? "TIME_REST_PRESENT_LIMITED"
                 : isEndless      ? "TIME_REST_PRESENT_INDEFINITE_PERIOD"
                                  : "TIME_REST_PRESENT";
    // The item's end goes before the guest's, and the guest's before the present's own. For an
    // endless present this value is not used.
    auto end = item.isLimited() ? item.item->endedAt : item.visitEnd().value_or(item.present->expireAt());
    auto rest = isEndless ? text("TIME_REST_PRESENT_INDEFINITE_PERIOD_TEXT") : LocalizationManager::GetRestTime2(end);
    if (item.isLimited()) rest = text("TIME_REST_STRING") + rest;
    resTimeLb->text(text(title) + " " + rest);
    resTimeLb->colour(item.isLimited() ? Colour(1, 0.92f, 0.3f, 1) : Colour(0.7f, 0.76f, 0.93f, 1));
}
void UserPresentListViewObject::update() {
    ListViewObject::update();
    // The text is made anew only when the server's time has moved on, not on each frame.
    if (row() && shownTime != serverTime()) showTime();
}
void UserPresentListViewObject::OnClickCheck() {
    if (row() && !row()->isBlocked) static_cast<UserPresentListViewManager*>(Manager())->OnClickListCheck(this);
}

// ---- the list
Ref<ListViewSort> UserPresentListViewManager::SortInfo() {
    return ListViewSort::kept("UserPresent", ListViewSort::SortKind::CREATE, false);
}
void UserPresentListViewManager::Init() {
    sort = SortInfo();
    // sort must be set by now: this line and SetSortButtonImage both use it untested.
    sort->ListViewKind(ListViewSort::ListKind::PRESENT_BOX);
    SetSortButtonImage();
}
void UserPresentListViewManager::CreateList(const std::vector<Ref<UserPresentBoxEntity>>& presents) {
    ListViewManager::CreateList(int32_t(presents.size()));
    // The size before the add is the new row's index, so the indices run 0, 1, 2 in the order of
    // the presents, before any sorting.
    for (auto& present : presents) itemList.add(make<Item>(int32_t(itemList.size()), present));
    // Ticks outlive the old rows, but not the presents they stood for. An id left behind would
    // still count towards the limit and leave a gap in the numbers: of the ticks 7, 3, 9, once 3
    // is gone, 9 must show 2. So this comes before updateCheckStatus().
    std::erase_if(checkedIdList, [&](int64_t id) {
        return std::ranges::none_of(presents, [&](auto& present) { return present->presentId == id; });
    });
    SortItem();
    updateCheckStatus();
    if (sortOrderButton) sortOrderButton->SetButtonEnableWithCollider(!presents.empty());
}
void UserPresentListViewManager::DestroyList() {
    ListViewManager::DestroyList();
    // A changed order is written here and not at each tap. sort is null if Init never ran.
    if (sort) sort->Save();
}
std::vector<Item*> UserPresentListViewManager::rows() const {
    std::vector<Item*> all;
    // orEmpty covers the time before the first CreateList. The pointers are borrowed from
    // itemList; don't keep them beyond the next CreateList.
    for (auto& item : orEmpty(itemList)) all.push_back(static_cast<Item*>(item.get()));
    return all;
}
void UserPresentListViewManager::SetObjectItem(ListViewObject& obj, ListViewItem& item) {
    // The base goes first, because show() asks the cell for its row and draws nothing without one.
    ListViewManager::SetObjectItem(obj, item);
    static_cast<UserPresentListViewObject&>(obj).show();
}
void UserPresentListViewManager::SetSortButtonImage() {
    ListViewManager::SetSortButtonImage();
    if (!sortOrderSprite) return;
    bool isOldFirst = sort->IsAscendingOrder();
    sortOrderSprite->spriteName(isOldFirst ? "btn_sort_down" : "btn_sort_up");
    if (sortExplanationSprite) sortExplanationSprite->spriteName(isOldFirst ? "btn_txt_old" : "btn_txt_new");
}
void UserPresentListViewManager::OnClickSortAscendingOrder() {
    if (!isInput) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    sort->SetAscendingOrder(!sort->IsAscendingOrder());
    SetSortButtonImage();
    SortItem();
}

// ---- ticks
void UserPresentListViewManager::resetCheckStatus() {
    checkedIdList.clear();
    updateCheckStatus();
}
void UserPresentListViewManager::updateCheckStatus() {
    bool isFull = int32_t(checkedIdList.size()) >= BalanceConfig::PresentBoxCheckMax;
    // With the ticks 7 and 3, present 7 shows 1 and present 3 shows 2; when 7 is unticked, 3 moves
    // up to 1. A ticked row is never covered, or it could not be unticked. The others are covered
    // once the limit is reached, and tickets from the first tick on.
    for (auto row : rows()) {
        auto place = std::ranges::find(checkedIdList, row->present->presentId);
        bool isTicked = place != checkedIdList.end();
        row->checkCount = isTicked ? int32_t(place - checkedIdList.begin()) + 1 : 0;
        row->isBlocked = !isTicked && (isFull || (!checkedIdList.empty() && row->isTicket()));
    }
    for (auto cell : ObjectList()) static_cast<UserPresentListViewObject*>(cell)->showTick();
    // Runs after the rows and cells are up to date. It is also called when the list is made anew
    // or a tick was refused, so a listener can't take it for a real change.
    if (onTick) onTick();
}
void UserPresentListViewManager::OnClickListCheck(UserPresentListViewObject* cell) {
    auto row = cell->GetItem<Item>();
    if (!isInput || !row) return;
    auto sound = SystemSeKind::DECIDE;
    // Erasing doubles as the test: 0 erased means the row was not ticked, and only then do the
    // conditions for a new tick apply. So a present that has ended meanwhile can still be
    // unticked.
    if (std::erase(checkedIdList, row->present->presentId) == 0) {
        if (row->isOver()) {
            if (onExpired) onExpired();
            return;
        }
        if (row->overflowsHeld() || int32_t(checkedIdList.size()) >= BalanceConfig::PresentBoxCheckMax)
            sound = SystemSeKind::CANCEL;
        else
            checkedIdList.push_back(row->present->presentId);
    }
    SoundManager::playSystemSe(sound);
    updateCheckStatus();
}
void UserPresentListViewManager::OnClickListView(ListViewObject* cell) {
    auto row = cell ? cell->GetItem<Item>() : nullptr;
    if (!row || !isInput) return;
    // While anything is ticked, a tap on a row opens nothing and only sounds. When onSelect is
    // called, no sound is played here.
    if (checkedIdList.empty() && !row->isBlocked && onSelect) return onSelect(*row);
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
}

// ---- what a receive takes
std::vector<Item*> UserPresentListViewManager::allSelected() const { // the oldest, as many as one receive may take
    auto all = rows();
    std::erase_if(all, [](auto row) { return row->isTicket(); });
    // Sorted before the cut, so that the newest are the ones left for another time. Presents made
    // at the same moment keep the order of the list.
    std::ranges::stable_sort(all, {}, [](auto row) { return row->present->createdAt; });
    if (int32_t(all.size()) > BalanceConfig::PresentBoxCheckMax) all.resize(size_t(BalanceConfig::PresentBoxCheckMax));
    return all;
}
std::string UserPresentListViewManager::GetAllPresentStrings() const {
    UserPresentBoxMaster::Rows presents;
    for (auto row : allSelected()) presents.push_back(row->present);
    std::vector<std::string> lines;
    // A row with index 0 is made for each result of together() just to borrow its wording; it
    // never enters the list.
    for (auto& kind : together(presents, &UserPresentBoxEntity::giftType)) lines.push_back(Item(0, kind).line());
    std::ranges::sort(lines);
    std::string all;
    for (auto& line : lines) all += (all.empty() ? "" : "\n") + line;
    return all;
}
std::vector<Item*> UserPresentListViewManager::ticketsOf(int32_t itemId) const {
    auto all = rows();
    // isTicket() is true only with an item, so item->id is reached only where item is set.
    std::erase_if(all, [&](auto row) { return !row->isTicket() || row->item->id != itemId; });
    std::ranges::stable_sort(all, {}, [](auto row) { return row->present->createdAt; });
    return all;
}
UserPresentListViewManager::Choice UserPresentListViewManager::choose(KIND kind) const {
    std::vector<int64_t> ids;
    std::vector<std::string> expired;
    // ALL starts from the same rows that GetAllPresentStrings() describes. For CHECK the ids come
    // in the order of the list, not of the ticks.
    for (auto row : kind == KIND::ALL ? allSelected() : rows()) {
        auto type = Gift::Type(row->present->giftType);
        if (row->isTicket() || (kind == KIND::CHECK && row->checkCount == 0) ||
            (kind == KIND::ITEM && (Gift::IsServant(type) || Gift::IsCommandCode(type))))
            continue;
        // What has ended is kept out of the ids and told by name instead, each name once: two
        // ended "A" and one "B" become "[A][B]".
        if (!row->isOver())
            ids.push_back(row->present->presentId);
        else if (std::ranges::find(expired, row->name) == expired.end())
            expired.push_back(row->name);
    }
    Choice choice{List<int64_t>(std::move(ids)), {}};
    for (auto& name : expired) choice.expired += "[" + name + "]";
    return choice;
}
}
