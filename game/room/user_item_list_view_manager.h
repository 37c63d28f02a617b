#pragma once
// The page with everything that the player holds: his stones and crystals first, then items, as the master data order
// them. A tap tells what a thing is for.
#include "game/room/my_room_page.h"
#include "game/ui/list/list_view_manager.h"

namespace game {
class ItemDetailInfoComponent;
class ItemIconComponent;
struct ItemEntity;

struct UserItemListViewItem : ListViewItem {
    UserItemListViewItem(int32_t index, Ref<ItemEntity> item, int32_t num)
        : ListViewItem(index),
          item(std::move(item)),
          num(num) {}
    Ref<ItemEntity> item;
    int32_t num;
};
class UserItemListViewObject : public ListViewObject {
public:
    Wired<ItemIconComponent> itemIconInfo;
    Wired<Label> nameTextLabel, numTextLabel;
    Wired<Label> enableTimeLabel; // how long it is there, if it goes
    void SetEnableTime();
    COMPONENT(UserItemListViewObject)
};
class UserItemListViewManager : public ListViewManager {
public:
    std::function<void(UserItemListViewItem&)> onTap;
    void CreateList();
    void OnClickListView(ListViewObject* cell);
    COMPONENT(UserItemListViewManager)

protected:
    void SetObjectItem(ListViewObject& obj, ListViewItem& item) override;
};

class HaveItemListComponent : public MyRoomPage {
public:
    Wired<UserItemListViewManager> usrItemListViewManager;
    Wired<ItemDetailInfoComponent> itemDetailInfoComp;
    Wired<Label> infoLb;
    Kind kind() const override {
        return {
            TitleKind::MYROOM_USERITEM, {}, {2, "MYROOM_MENU_NAME_1", "img_myroom_1", "MYROOM_HELP_ITEM_EXPLANATION"}};
    }
    Task enter() override;
    Task leave() override;
    COMPONENT(HaveItemListComponent)

private:
    void openItemDetail(const UserItemListViewItem& row);
};
}
