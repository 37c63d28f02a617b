/*
 * Holds one player of a list together with the lock and message switches that may still differ
 * from the stored ones. The switches start as copies of what the friend table says, and comparing
 * them with the table again shows whether something waits to be sent. For sorting, it reads the
 * servant at the current place of the player's supports and fills both the sort values and the two
 * labels the row shows. After a change of place, the values stay old until the list sorts again.
 */
#include "game/friends/friend_operation_item_list_view_item.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_class.h"
#include "game/masterdata/tables/servant/servant_limit.h"
#include "game/ui/list/list_view_sort.h"

namespace game {
static constexpr auto Main = OtherUserGameEntity::ReturnSupportServantType::MainQuest;

FriendOperationItemListViewItem::FriendOperationItemListViewItem(int32_t index, Kind kind,
                                                                 const Ref<OtherUserGameEntity>& player,
                                                                 int32_t classPos)
    : ListViewItem(index),
      kind_(kind),
      player(player),
      classPos(classPos) {
    refresh();
}
Ref<ServantLeaderInfo> FriendOperationItemListViewItem::ServantLeader() const {
    return player->getServantLeaderInfo(classPos, Main);
}

// ---- what the player changes
static bool isLockedThere(FriendStatus::Kind kind, int64_t userId) {
    return table<TblFriendMaser>().IsLockUser(int32_t(kind), userId);
}
static bool isMessageShownThere(int64_t userId) {
    return table<TblFriendMaser>().isMessageDisp(int32_t(FriendStatus::Kind::FRIEND), userId);
}
// Compared with the table at each call, so switching a lock on and off again leaves nothing to
// send.
bool FriendOperationItemListViewItem::isLockChanged() const { return isLocked != isLockedThere(kind_, player->userId); }
bool FriendOperationItemListViewItem::isMessageChanged() const {
    return isMessageShown != isMessageShownThere(player->userId);
}
void FriendOperationItemListViewItem::refresh() {
    isLocked = isLockedThere(kind_, player->userId);
    isMessageShown = isMessageShownThere(player->userId);
}

// ---- order
void FriendOperationItemListViewItem::SetClassId(int32_t place) { classPos = place; }
bool FriendOperationItemListViewItem::SetSortValue(ListViewSort& sort) {
    // The same item is sorted again after each change of place or sort kind, so everything from
    // the last pass is wiped first; an empty place would otherwise keep the labels of the servant
    // shown before.
    isTermination = isTerminationSpace = false;
    iconLabelInfo1->Clear();
    iconLabelInfo2->Clear();
    sortValue0 = sortValue0B = sortValue1 = sortValue1B = sortValue2 = sortValue2B = 0;
    auto svtId = player->getSvtId(classPos, Main);
    auto servant = svtId ? table<ServantMaster>().getEntityFromId(svtId) : nullptr;
    if (!servant) {
        sortValue0 = -1; // behind all others
        sortValue1 = player->getUpdatedAt();
        return true;
    }
    auto servantClass = table<ServantClassMaster>().getEntityFromId(servant->classId);
    auto limit = table<ServantLimitMaster>().getEntityFromId(svtId, player->getLimitCount(classPos, Main));
    auto level = IconLabelInfo(IconKind::LEVEL, player->getLv(classPos, Main), player->getMaxLv(classPos, Main));
    // Tells the kinds apart in the friends' list, which holds followed players and friends
    // together.
    sortValue0B = kind_ == Kind::FOLLOW ? 2 : kind_ == Kind::FRIEND ? 1 : 0;
    sortValue1B = servantClass ? servantClass->priority : 0;
    sortValue2 = limit ? limit->rarity : 0;
    sortValue2B = level.data;
    using SortKind = ListViewSort::SortKind;
    switch (sort.Kind()) {
    case SortKind::HP: {
        // The row is sorted by the sum while the label gets the parts: 10000 of its own and 500
        // worn sort as 10500.
        auto own = player->getHp(classPos, Main), worn = player->getEquipHp(classPos, Main);
        sortValue1 = own + worn;
        iconLabelInfo1->Set(IconKind::HP, own, player->getAdjustHp(classPos, Main), worn);
        iconLabelInfo2->Set(level);
        return true;
    }
    case SortKind::ATK: {
        auto own = player->getAtk(classPos, Main), worn = player->getEquipAtk(classPos, Main);
        sortValue1 = own + worn;
        iconLabelInfo1->Set(IconKind::ATK, own, player->getAdjustAtk(classPos, Main), worn);
        iconLabelInfo2->Set(level);
        return true;
    }
    case SortKind::LOGIN_ACCESS: sortValue1 = player->getUpdatedAt(); break;
    default: sortValue1 = level.data;
    }
    // Reached when sorting by login or level; HP and ATK have returned above, with the level in
    // the second label instead.
    iconLabelInfo1->Set(level);
    return true;
}
}
