#pragma once
// A member's place in the menu where the party is put in order. Dragged onto another place the two members change
// places; dragged by its equipment, the equipment does.
#include "game/party/party_organization_list_view_item.h"
#include "game/ui/common/base_dialog.h"
#include "game/ui/list/drag_drop_item.h"
#include "game/ui/list/list_view_drop_object.h"

namespace game {
class PartyOrganizationListViewItemDraw;
class PartyOrganizationListViewManager;
class PartyOrganizationUIDragDropListViewDrop;

class PartyOrganizationListViewDropObject : public ListViewDropObject {
public:
    enum class State : int32_t { INIT, IDLE, MOVE, INPUT };
    enum class InitMode : int32_t {
        INVISIBLE,
        INVALID,
        VALID,
        INTO,
        INPUT,
        DRAG_INVISIBLE,
        DRAG_MOVE,
        DRAG_DELETE,
        DRAG_INPUT,
        DRAG_VALID,
        MODIFY
    };
    static constexpr float ACTION_TIME = 0.2f, INTO_TIME = 1.5f;
    using Slot = PartyOrganizationListViewItem;

    Ptr<PartyOrganizationUIDragDropListViewDrop> servantUIDragDrop, equipUIDragDrop; // on the two areas of the place

    Ref<Slot> slot() const { return GetItem<Slot>(); }
    void Init(InitMode initMode, Callback callbackFunc = nullptr, float delay = 0);
    void MoveTo(Vec3 position, bool isEquipSwap, Callback callbackFunc); // a copy of it, in world units
    void ReleaseItem();
    bool ClearItem() override;
    void SetItem(ListViewItem* item, ListViewItemSeed* seed) override;
    void SetVisible(bool isVisible);
    void SetInput(bool isInput) override;
    bool IsCanDrag() override;
    GameObject* CreateDragObject() override;
    void SetDispEquipOnly(bool flg);
    void SetEquipDisp(bool flg);
    void SetDispSwapGuide(bool isDisp);
    void SetAlpha(float alpha);
    bool IsEquipPress() const { return isEquipPress; } // the last press was on the equipment

    void OnClickItem() { tell("OnClickListDropServant"); }
    void OnLongPressItem() { tell("OnClickListDropServantDetail"); }
    void OnClickItemEquip() { tell("OnClickListDropEquip"); }
    void OnLongPressItemEquip() { tell("OnClickListDropEquipDetail"); }
    void OnPressItem();
    void OnPressItemEquip();
    void IntoMove();
    void IntoMove2();
    void MoveEnd();
    GameObject& build() override;
    void wake() override;
    void destroyed() override;
    COMPONENT(PartyOrganizationListViewDropObject)

private:
    using ListViewDropObject::SetItem;
    PartyOrganizationListViewManager* list() const;
    void tell(const char* operation);
    void SetupDisp();
    void finish();
    void dropCopy();
    State state = State::INIT;
    Callback callbackFunc;
    Ptr<PartyOrganizationListViewItemDraw> itemDraw;
    int32_t dispMode = 0; // a PartyOrganizationListViewItemDraw::DispMode
    Ptr<GameObject> dragObject;
    bool isEquipPress = false;
};

// Where a member can be dropped.
class PartyOrganizationUIDragDropListViewSurface : public UIDragDropListViewSurface {
public:
    Ptr<PartyOrganizationListViewDropObject> dropObject;
    PartyOrganizationListViewDropObject* DropObject() const { return dropObject; }
    COMPONENT(PartyOrganizationUIDragDropListViewSurface)
};

// Picks a place up and decides what its drop does: swap, or fly back.
class PartyOrganizationUIDragDropListViewDrop : public UIDragDropListViewItem {
public:
    static constexpr float ACTION_TIME = 0.2f;
    Ptr<PartyOrganizationListViewDropObject> listViewObject; // its own when there is none

    void SetBaseTransform() override;
    void OnDragDropStart() override;
    void OnDragDropRelease(GameObject* surface) override;
    void DragSwapMoveEnd();
    void DragSwapEnd();
    void DragReturnMoveEnd();
    void DragReturnEnd();
    void DragEnd();
    COMPONENT(PartyOrganizationUIDragDropListViewDrop)

private:
    PartyOrganizationListViewDropObject& origin() const;
    PartyOrganizationListViewManager& list() const;
    bool takes(const PartyOrganizationListViewItem& dragged, const PartyOrganizationListViewItem* target) const;
    void moveCopyTo(Vec3 position, const char* ended);
    Ptr<PartyOrganizationListViewDropObject> dropObject; // with which it swaps
    bool isEquipSwap = false;
};
}
