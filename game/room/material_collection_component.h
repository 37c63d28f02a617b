#pragma once
// Two pages of the archive: everybody and everything that there is to meet, in three tabs, and all costumes. A tap on
// what the player has met tells all that is known about it.
#include "game/room/collection_list_view_manager.h"
#include "game/room/my_room_page.h"

namespace game {
class ItemDetailInfoComponent;
class UICommonButton;

class MaterialCollectionComponent : public MyRoomPage {
public:
    Wired<CollectionListViewManager> listViewManager;
    Wired<UICommonButton> servantTabButton, servantEquipTabButton, commandCodeTabButton;
    Kind kind() const override {
        return {MENUTYPE::MATERIAL_COLLECTION, TitleInfoControl::TitleKind::MYROOM_SAINTGRAF};
    }
    Task enter() override;
    Task leave() override;
    void OnClickTabServant() { SetTabKind(CollectionListViewItem::Kind::SERVANT); }
    void OnClickTabServantEquip() { SetTabKind(CollectionListViewItem::Kind::SERVANT_EQUIP); }
    void OnClickTabCommandCode() { SetTabKind(CollectionListViewItem::Kind::COMMAND_CODE); }
    COMPONENT(MaterialCollectionComponent)

private:
    void SetTabKind(CollectionListViewItem::Kind kind);
    void show(CollectionListViewItem::Kind kind);
    Task showStatus(Ref<CollectionListViewItem> row);
    CollectionListViewItem::Kind tabKind{};
};

class MaterialCostumeComponent : public MyRoomPage {
public:
    Wired<CollectionListViewManager> listViewManager;
    Wired<ItemDetailInfoComponent> itemDetailInfoComp;
    Kind kind() const override { return {MENUTYPE::MATERIAL_COSTUME, TitleInfoControl::TitleKind::MATERIAL_COSTUME}; }
    Task enter() override;
    Task leave() override;
    COMPONENT(MaterialCostumeComponent)
};
}
