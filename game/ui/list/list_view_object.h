#pragma once
// A cell of a list on the screen. There are only as many as are seen: the manager binds one to a row that comes into
// view and takes it back when the row leaves.
//
// What a layout puts into a cell stands in its `dispObject`, which is hidden while the cell waits. The cell itself
// takes the touches: a tap goes to the manager's object as OnClickListView(cell), a drag scrolls the list.
#include "engine/view/panel.h"
#include "game/ui/list/list_view_item.h"

namespace engine {
class Collider;
class SpringPanel;
}
namespace game {
class ListViewItemSeed;
class ListViewManager;

class ListViewObject : public Component {
public:
    static constexpr float BASE_MOVE_TIME = 0.2f; // of a dragged copy that flies back

    Ptr<GameObject> dispObject;

    bool IsBusy() const; // dragged, or moving its list: it keeps its row
    ListViewManager* Manager() const { return manager; }
    void SetManager(ListViewManager* owner) { manager = owner; }
    void SetDragPrefab(GameObject* prefab) { dragObjectPrefab = prefab; }
    int32_t Index() const { return linkItem ? linkItem->Index() : -1; }
    ListViewItem* GetItem() const { return linkItem.get(); }
    template<class Item> Item* GetItem() const { return dynamic_cast<Item*>(linkItem.get()); }

    virtual bool ClearItem();                                         // false: nothing to take back, or busy
    virtual void SetItem(ListViewItem* item);                         // keeps the row without showing it
    virtual void SetItem(ListViewItem* item, ListViewItemSeed* seed); // binds, places and shows it
    virtual bool IsCanDrag() { return false; }
    virtual GameObject* CreateDragObject(); // a copy that follows the finger; nothing without a template
    virtual void SetInput(bool isInput);
    virtual void Invalidation(); // hides it and switches its input off

    bool CleanItemExtra();                                        // as ClearItem, but it stays on the screen
    void ReleaseItem();                                           // busy or not
    void SetItemSeed(ListViewItem* item, ListViewItemSeed* seed); // only the place

    GameObject* GetDragRoot() const;
    void DragMaskStart();
    void DragMaskEnd();
    void SetVisible(bool isVisible);
    void SetBaseTransform(); // remembers where it stands
    void SetTransform(Vec3 position);

    // Scroll the list until this cell is there. False when it is in no list that cuts.
    bool MoveCenter(bool isAnimation, bool restrictScrollViewRange = false);
    bool MoveTop(bool isAnimation, float offSet);
    bool MoveBottom(bool isAnimation, float offSet);
    void EndMoveCenter();

    void OnClick();
    void OnDragStart() { isBusy = true; }
    void OnDragEnd() { isBusy = false; }

    GameObject& build() override;
    void wake() override;
    COMPONENT(ListViewObject)

protected:
    // A copy of the drag template over this cell, as large on the screen, with this cell's row.
    GameObject* copyForDrag(GameObject& root);
    Collider* collider() const;

    Ptr<ListViewManager> manager;
    Ptr<GameObject> dragObjectPrefab;
    Ref<ListViewItem> linkItem;
    Ptr<GameObject> baseParent;
    Vec3 basePosition{}, baseScale{1};
    bool isBusy = false;

private:
    Ptr<SpringPanel> moving; // with which it moves its list
    bool unlink();           // when it may
    bool scrollBy(Panel& panel, Vec3 distance, bool isAnimation, bool restrictScrollViewRange);
    bool moveTo(int32_t corner, float pitches, bool isAnimation);
};
}
