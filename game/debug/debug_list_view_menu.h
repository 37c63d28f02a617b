#pragma once
// What developers can do, as a list: a row for each event of a FsmEventDataList, which the row sends to its machine.
#include "game/ui/list/list_view_manager.h"

namespace game {
class FsmEventDataList;

struct DebugListViewItem : ListViewItem {
    DebugListViewItem(int32_t index, std::string title) : ListViewItem(index), TitleText(std::move(title)) {}
    std::string TitleText;
};
class DebugListViewObject : public ListViewObject {
public:
    Wired<Label> eventTextLabel;
    COMPONENT(DebugListViewObject)
};
class DebugListViewManager : public ListViewManager {
public:
    Wired<FsmEventDataList> debugDataList;
    void CreateList();
    void OnClickListView(ListViewObject* cell);
    COMPONENT(DebugListViewManager)

protected:
    void SetObjectItem(ListViewObject& obj, ListViewItem& item) override;
};
class DebugListViewMenu : public Component {
public:
    Wired<DebugListViewManager> listViewManager;
    void Init(); // the list is made once
    COMPONENT(DebugListViewMenu)
};
}
