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

// What was dropped where, for the dragged cell to hear.
struct ListViewDropInfo : Record {
    ListViewDropInfo(GameObject* listViewItemObject, GameObject* dropSurfaceObject)
        : listViewItemObject(listViewItemObject),
          dropSurfaceObject(dropSurfaceObject) {}
    GameObject* ListViewItemObject() const { return listViewItemObject; }
    GameObject* DropSurfaceObject() const { return dropSurfaceObject; }
    game::ListViewObject* ListViewObject() const; // each is nothing when the one before it is missing
    game::ListViewItem* ListViewItem() const;
    game::ListViewManager* ListViewManager() const;
    void SendMessage(std::string_view methodName); // with this as its argument
    void SendMessageOnDropItem() { SendMessage("OnDropItem"); }

private:
    Ptr<GameObject> listViewItemObject, dropSurfaceObject;
};
}
