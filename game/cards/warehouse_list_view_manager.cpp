/*
 * Fills the list for one of four views, two boxes by two kinds of card, and limits how many cards
 * may be picked for the other box. CreateList makes a row for each card, counts the companions and
 * fixes the limit from the room over there. From then on count() shifts two running totals as
 * picks change, and IsSelectEnable reads them to say whether a row may still be picked. The room
 * is read only in CreateList, so the list has to be created anew once cards have moved.
 */
#include "game/cards/warehouse_list_view_manager.h"
#include "game/cards/card_use.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event.h"
#include "game/masterdata/tables/event/event_bonus_filter.h"
#include "game/masterdata/tables/event/event_side_tables.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/userdata/user_event_servant_fatigue.h"
#include "game/userdata/user_game.h"

namespace game {
FIELDS(WarehouseListViewManager)

// ---- a card
WarehouseListViewItem::WarehouseListViewItem(int32_t index, const Ref<UserServantEntity>& card, const CardUse& use,
                                             bool isRecovering)
    : CardListViewItem(index, card, use),
      isRecovering(isRecovering) {}
bool WarehouseListViewItem::IsKeepsake() const { return Servant()->IsFriendShipSvtEquip(); }
// Heroines and event guests don't count, so they can't stand in for the one companion that has to
// stay.
bool WarehouseListViewItem::IsCompanion() const {
    return Servant()->IsOrganization() && !keptBy({Keep::HEROINE, Keep::EVENT_JOIN});
}
CardNotice WarehouseListViewItem::Notice() const {
    auto reason = keptBy({Keep::HEROINE, Keep::EVENT_JOIN, Keep::FAVORITE, Keep::PARTY, Keep::SUPPORT});
    // Recovery is named only when keptBy finds no other reason. IsCanNotSelect goes by this
    // notice, so a reason added here blocks the pick as well.
    if (!reason && isRecovering) reason = "COMMON_FATIGURE_RECOVERY";
    return reason ? CardNotice{CardNotice::Kind::REFUSED, text(reason)} : CardNotice{};
}
// What can go stands before what must stay.
void WarehouseListViewItem::setGroup(const ListViewSort& sort) {
    bool isMarked = IsDispChoice() && sort.IsChoiceSort();
    if (!sort.IsSmartSort()) {
        if (isMarked) sortValue0 = -10;
        return;
    }
    // The first test that holds wins: a favourite who is also in a party gets -20, not -50.
    sortValue0 = IsParty()                                   ? -20
                 : IsUseSupport()                            ? -30
                 : keptBy({Keep::HEROINE, Keep::EVENT_JOIN}) ? -40
                 : IsFavorite()                              ? -50
                                                             : 0;
    // This overrides the group found above: a marked card in a party goes from -20 to -60 and so
    // ends behind the favourites.
    if (isMarked) sortValue0 = -60, sortValue0B = -10;
}
CardListViewItem::Key WarehouseListViewItem::keyOf(ListViewSort& sort) {
    if (sort.Kind() != ListViewSort::SortKind::EVENT_ORDER) return CardListViewItem::keyOf(sort);
    auto events = table<EventBonusFilterMaster>().GetEventIdListBySvtId(SvtId());
    // Set before the early return, so that cards without an event carry it too.
    sortValue1B = SvtId();
    if (events.isEmpty()) return {INT64_MAX, levelLabel()};
    // Only the first event of the list decides the place. If its row is missing the key is -1,
    // while a card with no event at all gets the highest value.
    auto event = table<EventMaster>().getEntityFromId(table<EventGroupMaster>().GetFirstOpenEventId(events[0]));
    return {event ? event->startedAt : -1, levelLabel()};
}

// ---- the boxes
WarehouseListViewManager::Counts WarehouseListViewManager::countsOf(bool isStorage) {
    Counts counts;
    auto& main = table<UserServantMaster>();
    auto& storage = table<UserServantStorageMaster>();
    // One branch is cast to the base so that both have a common type; the two tables are different
    // classes.
    const UserServantBox& box = isStorage ? static_cast<const UserServantBox&>(storage) : main;
    box.getCount(counts.servants, counts.equips, true);
    auto player = UserGameMaster::getSelfUserGame();
    // Without the player's row both rooms stay 0. CreateList then gets a limit of 0, and only
    // keepsakes can be picked.
    if (!player) return counts;
    counts.servantRoom = isStorage ? BalanceConfig::UserServantStorageMax + player->svtStorageAdjust : player->svtKeep;
    counts.equipRoom =
        isStorage ? BalanceConfig::UserServantEquipStorageMax + player->svtEquipStorageAdjust : player->svtEquipKeep;
    return counts;
}
void WarehouseListViewManager::CreateList(Kind kind, const Ref<EventUpValSetupInfo>& setupInfo) {
    using Filters = ServantFilterSelectMenu::Kind;
    using Sorts = ServantSortSelectMenu::Kind;
    // One row for each Kind in the order of the enum, because the kind's number is the index.
    static constexpr struct {
        Sorts sorts;
        const char* empty;
    } boxes[] = {{Sorts::SERVANT_COMBINE_SELECT, "SERVANT_EMPTY"},
                 {Sorts::SERVANT_COMBINE_EQUIP_SELECT, "SERVANT_EQUIP_EMPTY"},
                 {Sorts::SERVANT_NORMAL_SELECT, "SERVANT_WAREHOUSE_EMPTY"},
                 {Sorts::SERVANT_EQUIP_NORMAL_SELECT, "SERVANT_EQUIP_WAREHOUSE_EMPTY"}};
    auto& box = boxes[int32_t(kind)];
    this->kind = kind;
    // The keys run from Warehouse1 to Warehouse4. Reordering Kind would swap them between the
    // views.
    begin({.saveKey = "Warehouse" + std::to_string(int32_t(kind) + 1),
           .kind = isEquip(kind) ? ListViewSort::ListKind::SERVANT_EQUIP : ListViewSort::ListKind::SERVANT,
           .filterMenu = isEquip(kind) ? Filters::SERVANT_EQUIP : Filters::SERVANT_KEEP,
           .sortMenu = box.sorts,
           .isChoiceReverse = true,
           .events = setupInfo,
           .emptyText = box.empty});
    List<int64_t> recovering;
    if (int32_t eventId = 0; table<EventMaster>().IsEnableFatigueEvent(eventId))
        recovering = table<UserEventServantFatigueMaster>().GetRecoverySvtIdList(eventId);
    const CardUse use;
    companions = normalSum = 0;
    auto addAll = [&](const UserServantBox& cards) {
        for (auto& card : isEquip(kind) ? cards.getKeepServantEquipList() : cards.getKeepServantList()) {
            // The ids compared are those of the player's own cards, not of servants, whatever the
            // method's name says.
            bool isRecovering = recovering && std::ranges::count(recovering, card->id);
            add<WarehouseListViewItem>(card, use, isRecovering);
        }
    };
    if (isStorage(kind))
        addAll(table<UserServantStorageMaster>());
    else
        addAll(table<UserServantMaster>());
    eachRow<WarehouseListViewItem>([this](auto& row) { companions += row.IsCompanion(); });

    auto there = countsOf(!isStorage(kind));
    // The other box can hold more than its room: 300 places with 305 cards give -5, which becomes
    // 0. With 290 cards there, 10 may go, or fewer if this list or the fixed maximum is smaller.
    int32_t space = std::max(there.room(isEquip(kind)) - there.sum(isEquip(kind)), 0);
    sendMax = std::min({ItemSum(), space, BalanceConfig::ServantWarehouseSelectMax});
    finish(countsOf(isStorage(kind)).room(isEquip(kind)));
}
bool WarehouseListViewManager::IsSelectEnable(const Row& row) const {
    auto& card = static_cast<const WarehouseListViewItem&>(row);
    constexpr int32_t MinimumKeep = 1;
    // With the limit reached a keepsake can still be picked, since count() leaves it out of
    // normalSum.
    if (normalSum >= sendMax) return card.IsKeepsake();
    // Of three companions two can be picked; companions is then 1 and the third is refused. Stored
    // servants and equipment have no such rule.
    return kind != Kind::SERVANT || !card.IsCompanion() || companions > MinimumKeep;
}
void WarehouseListViewManager::count(const Row& row, int32_t change) {
    auto& card = static_cast<const WarehouseListViewItem&>(row);
    if (!card.IsKeepsake()) normalSum += change;
    if (card.IsCompanion()) companions -= change;
}
}
