/*
 * Copies a row's places and sort keys, supplies plain keys for rows without their own, and
 * compares two rows key by key for the list's sort.
 */
#include "game/ui/list/list_view_item.h"
#include "game/ui/list/list_view_object.h"
#include "game/ui/list/list_view_sort.h"

namespace game {
void ListViewItem::Set(const ListViewItem& item) {
    index = item.index;
    sortIndex = item.sortIndex;
    loopIndex = item.loopIndex;
    sortValue0 = item.sortValue0;
    sortValue0B = item.sortValue0B;
    sortValue1 = item.sortValue1;
    sortValue1B = item.sortValue1B;
    sortValue2 = item.sortValue2;
    sortValue2B = item.sortValue2B;
    basePosition = item.basePosition;
}
void ListViewItem::ViewObject(ListViewObject* cell) { viewObject = cell; }

// With only the middle key set, ascending order lists the rows as they were created and descending
// order reverses them.
bool ListViewItem::SetSortValue(ListViewSort&) {
    sortValue0 = sortValue0B = sortValue1B = sortValue2 = sortValue2B = 0;
    sortValue1 = index;
    isTermination = isTerminationSpace = false;
    return true;
}

// The first pair of keys that differs decides. Middle keys 3 and 5 give 1, which ascending order
// turns into -1, so the 3 comes first.
int32_t ListViewItem::compare(const ListViewItem& item, bool isAscending) const {
    auto largerFirst = [](int64_t a, int64_t b) { return a > b ? -1 : a < b ? 1 : 0; };
    if (auto order = largerFirst(sortValue0, item.sortValue0)) return order;
    if (auto order = largerFirst(sortValue0B, item.sortValue0B)) return order;
    int32_t direction = isAscending ? -1 : 1;
    if (auto order = largerFirst(sortValue1, item.sortValue1)) return order * direction;
    if (auto order = largerFirst(sortValue1B, item.sortValue1B)) return order * direction;
    if (auto order = largerFirst(sortValue2, item.sortValue2)) return order;
    return largerFirst(sortValue2B, item.sortValue2B);
}
}
