#include "game/debug/debug_list_view_menu.h"
#include "game/ui/list/fsm_event_data_list.h"

namespace game {
FIELDS(DebugListViewObject, eventTextLabel)
FIELDS(DebugListViewManager, debugDataList)
CALLABLE(DebugListViewManager, OnClickListView)
FIELDS(DebugListViewMenu, listViewManager)

void DebugListViewManager::CreateList() {
    auto& entries = *debugDataList;
    ListViewManager::CreateList(entries.Length());
    for (int32_t i = 0; i < entries.Length(); ++i) itemList.add(make<DebugListViewItem>(i, entries.GetTitle(i)));
    SortItem();
}
void DebugListViewManager::SetObjectItem(ListViewObject& obj, ListViewItem& item) {
    ListViewManager::SetObjectItem(obj, item);
    static_cast<DebugListViewObject&>(obj).eventTextLabel->text(static_cast<DebugListViewItem&>(item).TitleText);
}
void DebugListViewManager::OnClickListView(ListViewObject* cell) {
    if (cell && cell->GetItem()) debugDataList->SendEvent(cell->Index());
}
void DebugListViewMenu::Init() {
    if (listViewManager->ItemSum() == 0) listViewManager->CreateList();
}
}
