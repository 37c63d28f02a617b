/*
 * Lists the pages of the room's menu with icon, name and explanation. The rows come from the
 * menu's own entries, so the help follows the menu. The list is built anew each time the window
 * opens, and the caller hears when it closes.
 */
#include "game/room/my_room_help_menu.h"
#include "game/masterdata/localization_manager.h"
#include "game/room/my_room_control.h"
#include "game/room/my_room_list_control.h"

namespace game {
FIELDS(MyRoomHelpListViewObject, baseImageSprite, itemNameLabel, infoTextLabel)
FIELDS(MyRoomHelpListViewManager)
FIELDS(MyRoomHelpMenu, helpListViewManager)

void MyRoomHelpListViewManager::CreateList() {
    ListViewManager::CreateList(0);
    for (auto& [place, page] : gameObject().getAbove<MyRoomControl>()->myRoomListCtr->entries()) {
        // Pages with an empty explanation are left out; ItemSum() numbers the rest without gaps.
        if (auto entry = MyRoomListControl::entryOf(page); *entry.explanation)
            itemList.add(make<MyRoomHelpListViewItem>(ItemSum(), entry));
    }
    SortItem();
}
void MyRoomHelpListViewManager::SetObjectItem(ListViewObject& obj, ListViewItem& item) {
    ListViewManager::SetObjectItem(obj, item);
    auto& cell = static_cast<MyRoomHelpListViewObject&>(obj);
    auto& row = static_cast<MyRoomHelpListViewItem&>(item);
    cell.baseImageSprite->spriteName(row.entry.icon);
    cell.itemNameLabel->text(text(row.entry.name));
    auto words = text(row.entry.explanation);
    // Words with a line break are set at 18 instead of 21, to leave room for the further lines.
    cell.infoTextLabel->fontSize(words.find('\n') == words.npos ? 21 : 18);
    cell.infoTextLabel->text(words);
}
void MyRoomHelpMenu::Open(Callback closed) {
    // There is just a close button, so the answer itself doesn't matter.
    ask([this, closed](bool) { Close(closed); },
        [this] {
            setButtons(Buttons::CloseOnly);
            show(closeLabel, text("COMMON_CONFIRM_CLOSE"));
            helpListViewManager->CreateList();
        });
}
}
