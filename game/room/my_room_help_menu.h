#pragma once
// Explains the entries of the room's menu. It opens by itself on the player's first visit.
#include "game/room/my_room_page.h"
#include "game/ui/common/question_dialog.h"
#include "game/ui/list/list_view_manager.h"

namespace game {
struct MyRoomHelpListViewItem : ListViewItem {
    MyRoomHelpListViewItem(int32_t index, const MyRoomPage::Entry& entry) : ListViewItem(index), entry(entry) {}
    MyRoomPage::Entry entry;
};
class MyRoomHelpListViewObject : public ListViewObject {
public:
    Wired<Sprite> baseImageSprite;
    Wired<Label> itemNameLabel, infoTextLabel;
    COMPONENT(MyRoomHelpListViewObject)
};
class MyRoomHelpListViewManager : public ListViewManager {
public:
    void CreateList();
    COMPONENT(MyRoomHelpListViewManager)

protected:
    void SetObjectItem(ListViewObject& obj, ListViewItem& item) override;
};

class MyRoomHelpMenu : public QuestionDialog {
public:
    Wired<MyRoomHelpListViewManager> helpListViewManager;
    void Open(Callback closed); // once it has been read and has gone
    COMPONENT(MyRoomHelpMenu)
};
}
