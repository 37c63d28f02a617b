/*
 * Ties a cell to its row, makes the copy that is dragged, and lets a drop be traced back to its
 * row and list. Each change of row calls Invalidation() after linkItem is set. ListViewDropInfo
 * looks the cell up anew at each call and gives nothing when a link of the chain is missing.
 */
#include "game/ui/list/list_view_drop_object.h"
#include "engine/view/ui_root.h"
#include "game/ui/list/list_view_manager.h"

namespace game {
FIELDS(ListViewDropObject)

void ListViewDropObject::SetItem(ListViewItem* item, ListViewItemSeed*) {
    linkItem = item;
    Invalidation();
    gameObject().send("SetBaseTransform");
}
bool ListViewDropObject::ClearItem() {
    // A busy cell keeps its row, and the caller learns so from the result; ReleaseItem() lets go
    // without asking.
    if (IsBusy()) return false;
    linkItem = nullptr;
    Invalidation();
    return true;
}
void ListViewDropObject::ReleaseItem() {
    if (!linkItem) return;
    linkItem = nullptr;
    Invalidation();
}
GameObject* ListViewDropObject::CreateDragObject() {
    auto root = DragDropRoot::root();
    // Without a root for drags, the copy goes beside the cell.
    if (!root) root = gameObject().parent();
    if (!dragObjectPrefab || !root) return nullptr;
    auto copy = copyForDrag(*root);
    // The copy is not one of the list's cells, so it is taken off the manager.
    if (auto cell = copy->get<ListViewObject>()) cell->SetManager(nullptr);
    return copy;
}

ListViewObject* ListViewDropInfo::ListViewObject() const {
    return listViewItemObject ? listViewItemObject->get<game::ListViewObject>() : nullptr;
}
ListViewItem* ListViewDropInfo::ListViewItem() const {
    auto cell = ListViewObject();
    return cell ? cell->GetItem() : nullptr;
}
ListViewManager* ListViewDropInfo::ListViewManager() const {
    auto cell = ListViewObject();
    return cell ? cell->Manager() : nullptr;
}
void ListViewDropInfo::SendMessage(std::string_view methodName) {
    // The receiver gets this object itself, not a copy of it.
    if (listViewItemObject) listViewItemObject->send(methodName, {Arg(Ref<ListViewDropInfo>(this))});
}
}
