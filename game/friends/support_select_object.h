#pragma once
// A place of a support deck that the finger can reach: the servant, and the equipment below it.
//
// While a deck is being changed its equipment can be dragged onto another place; the two then change places. The list
// hears each tap, long press and swap.
#include "game/friends/support_select_item_draw.h"
#include "game/ui/list/drag_drop_item.h"
#include "game/ui/list/list_view_drop_object.h"

namespace game {
class SupportSelectListViewManager;

class SupportSelectObject : public ListViewDropObject {
public:
    using Campaigns = SupportSelectItemDraw::Campaigns;

    void SetItem(const Ref<SupportServantData>& data, int32_t deckNum, int32_t classPos, const Campaigns& campaigns);
    bool ClearItem() override;
    void ChangeEvent(const Campaigns& campaigns); // other campaigns run now
    int32_t GetClassPos() const { return classPos; }
    void HideEquip(bool isHidden) { draw().SetEquipAlpha(isHidden ? 0 : 1); }
    void SetActiveDragSwapGuide(bool flag) { draw().SetActiveDragSwapGuide(flag); }
    SupportSelectListViewManager* list() const;

    void OnClickItem() { tap(false); }
    void OnClickItemEquip() { tap(true); }
    void OnLongPressItem() { hold(false); }
    void OnLongPressItemEquip() { hold(true); }
    bool IsCanDrag() override;
    GameObject* CreateDragObject() override; // the equipment alone
    GameObject& build() override;
    void wake() override;
    COMPONENT(SupportSelectObject)

private:
    using ListViewDropObject::SetItem;
    SupportSelectItemDraw& draw() const;
    void tap(bool isEquip);
    void hold(bool isEquip);
    Ref<SupportServantData> data;
    Campaigns campaigns;
    int32_t deckNum = 0, classPos = 0;
};

// Where equipment can be dropped: over each place of the deck in the middle.
class SupportSelectUIDragDropListViewSurface : public UIDragDropListViewSurface {
public:
    Ptr<SupportSelectObject> dropObject;
    COMPONENT(SupportSelectUIDragDropListViewSurface)
};

// Picks the equipment up.
class SupportSelectItemDrawDrop : public UIDragDropListViewItem {
public:
    static constexpr float ACTION_TIME = 0.2f;
    Ptr<SupportSelectObject> listViewObject;

    void SetBaseTransform() override;
    void OnDragDropStart() override;
    void OnDragDropRelease(GameObject* surface) override;
    void disable() override;
    COMPONENT(SupportSelectItemDrawDrop)

private:
    Task glide(Ptr<SupportSelectObject> target);
    void land();
    Ptr<SupportSelectObject> partner; // with which it changes places
    Ptr<GameObject> partnerCopy;
};
}
