#pragma once
// A fixed place that shows a row which was dropped on it. The row keeps its own cell.
#include "game/ui/list/list_view_object.h"

namespace game {
class ListViewDropObject : public ListViewObject {
public:
    bool ClearItem() override;
    void SetItem(ListViewItem* item) override { SetItem(item, nullptr); }
    void SetItem(ListViewItem* item, ListViewItemSeed* seed) override;
    GameObject* CreateDragObject() override;
    void ReleaseItem();
    COMPONENT(ListViewDropObject)
};
}
