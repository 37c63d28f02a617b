#include "game/room/my_room_help_menu.h"
#include "game/masterdata/localization_manager.h"

namespace game {
FIELDS(MyRoomHelpListViewObject, baseImageSprite, itemNameLabel, infoTextLabel)
FIELDS(MyRoomHelpListViewManager)
FIELDS(MyRoomHelpMenu, helpListViewManager)

void MyRoomHelpListViewManager::CreateList() {
    static constexpr std::pair<int32_t, const char*> Rows[] = {
        {0, "MYROOM_HELP_MATERIAL_EXPLANATION"},     {1, "MYROOM_HELP_ITEM_EXPLANATION"},
        {2, "MYROOM_HELP_SOUND_PLAYER_EXPLANATION"}, {3, "MYROOM_HELP_MST_PROFILE_EXPLANATION"},
        {4, "MYROOM_HELP_FAVORITE_EXPLANATION"},     {5, "MYROOM_HELP_HELP_EXPLANATION"},
        {6, "MYROOM_HELP_OPTION_EXPLANATION"},       {9, "MYROOM_HELP_RETURN_TITLE_EXPLANATION"}};
    ListViewManager::CreateList(int32_t(std::size(Rows)));
    for (auto& [number, code] : Rows) itemList.add(make<MyRoomHelpListViewItem>(ItemSum(), number, code));
    SortItem();
}
void MyRoomHelpListViewManager::SetObjectItem(ListViewObject& obj, ListViewItem& item) {
    ListViewManager::SetObjectItem(obj, item);
    auto& cell = static_cast<MyRoomHelpListViewObject&>(obj);
    auto& row = static_cast<MyRoomHelpListViewItem&>(item);
    cell.baseImageSprite->spriteName(formatText("img_myroom_{0}", row.number));
    cell.itemNameLabel->text(text(formatText("MYROOM_MENU_NAME_{0}", row.number)));
    auto words = text(row.textCode);
    cell.infoTextLabel->fontSize(words.find('\n') == words.npos ? 21 : 18);
    cell.infoTextLabel->text(words);
}
void MyRoomHelpMenu::Open(Callback closed) {
    ask([this, closed](bool) { Close(closed); },
        [this] {
            setButtons(Buttons::CloseOnly);
            show(closeLabel, text("COMMON_CONFIRM_CLOSE"));
            helpListViewManager->CreateList();
        });
}
}
