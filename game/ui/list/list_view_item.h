#pragma once
// One row of a list. It lives as long as the list, whether or not a cell shows it at the moment.
//
// Each list derives its own rows: SetSortValue() works out the sort keys from the row's data and tells whether the row
// is listed at all; IsMatchFilter() answers for filters that are only being tried.
#include "engine/core/object.h"

namespace game {
using namespace engine;
class ListViewObject;
class ListViewSort;

class ListViewItem : public Record {
public:
    ListViewItem() = default;
    explicit ListViewItem(int32_t index) : index(index), sortIndex(index), loopIndex(index) {}
    void Set(const ListViewItem& item); // its places and sort keys, not its selection and cell

    virtual bool SetSortValue(ListViewSort& sort);
    virtual bool IsMatchFilter(ListViewSort&) { return true; }

    // Negative when this row comes before the other, positive when behind it. The first two keys and the last two put
    // larger values first in both; only the middle ones follow the order that the player chose.
    int32_t SortCompUp(const ListViewItem& item) const { return compare(item, true); }
    int32_t SortCompDown(const ListViewItem& item) const { return compare(item, false); }

    int32_t SelectNum() const { return selectNum; } // -1: not selected
    void SelectNum(int32_t n) { selectNum = n; }
    bool IsSelect() const { return selectNum >= 0; }
    void IsSelect(bool on) { selectNum = on ? 0 : -1; }
    int32_t Index() const { return index; }         // by creation
    int32_t SortIndex() const { return sortIndex; } // as listed
    void SetSortIndex(int32_t i) { sortIndex = loopIndex = i; }
    int32_t LoopIndex() const { return loopIndex; } // in an endless list: any number
    void SetLoopIndex(int32_t i) { loopIndex = i; }
    bool IsTermination() const { return isTermination; } // keeps its cell, seen or not
    void IsTermination(bool on) { isTermination = on; }
    bool IsTerminationSpace() const { return isTerminationSpace; } // the last of a long list: leave a gap behind it
    void IsTerminationSpace(bool on) { isTerminationSpace = on; }
    Vec3 BasePosition() const { return basePosition; } // among the cells
    void BasePosition(Vec3 p) { basePosition = p; }
    ListViewObject* ViewObject() const { return viewObject; } // the cell that shows it, or nothing
    void ViewObject(ListViewObject* cell);

protected:
    int32_t selectNum = -1, index = 0, sortIndex = 0, loopIndex = 0;
    int64_t sortValue0 = 0, sortValue0B = 0, sortValue1 = 0, sortValue1B = 0, sortValue2 = 0, sortValue2B = 0;
    bool isTermination = false, isTerminationSpace = false;
    Vec3 basePosition{};

private:
    int32_t compare(const ListViewItem& item, bool isAscending) const;
    Ptr<ListViewObject> viewObject;
};
}
