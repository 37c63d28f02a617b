#pragma once
// Two pages of the archive: everybody and everything that there is to meet, in three tabs, and all costumes. A tap on
// what the player has met tells all that is known about it.
#include "game/room/material_collection_servant_list_view_manager.h"
#include "game/room/my_room_page.h"

namespace game {
class ItemDetailInfoComponent;
class UICommonButton;

class MaterialCollectionComponent : public MyRoomPage {
public:
    Wired<MaterialCollectionServantListViewManager> listViewManager;
    Wired<UICommonButton> servantTabButton, servantEquipTabButton, commandCodeTabButton;
    Kind kind() const override { return {TitleKind::MYROOM_SAINTGRAF}; }
    Task enter() override;
    Task leave() override;
    void OnClickTabServant() { SetTabKind(MaterialCollectionServantListViewItem::Kind::SERVANT); }
    void OnClickTabServantEquip() { SetTabKind(MaterialCollectionServantListViewItem::Kind::SERVANT_EQUIP); }
    void OnClickTabCommandCode() { SetTabKind(MaterialCollectionServantListViewItem::Kind::COMMAND_CODE); }
    COMPONENT(MaterialCollectionComponent)

private:
    void SetTabKind(MaterialCollectionServantListViewItem::Kind kind);
    void show(MaterialCollectionServantListViewItem::Kind kind);
    Task showStatus(Ref<MaterialCollectionServantListViewItem> row);
    MaterialCollectionServantListViewItem::Kind tabKind{};
};

class MaterialCostumeComponent : public MyRoomPage {
public:
    Wired<MaterialCollectionServantListViewManager> listViewManager;
    Wired<ItemDetailInfoComponent> itemDetailInfoComp;
    Kind kind() const override { return {TitleKind::MATERIAL_COSTUME}; }
    Task enter() override;
    Task leave() override;
    COMPONENT(MaterialCostumeComponent)
};
}
