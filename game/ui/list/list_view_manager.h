#pragma once
// One list of a screen: its rows, their order, and the few cells that show those in view.
//
// A derived list makes its rows and shows them:
//
//     CreateList(int32_t(shops.size()));
//     for (auto& shop : shops) itemList.add(make<ShopItem>(int32_t(itemList.size()), shop));
//     SortItem();                       // shows them, in the order of `sort`
//
// and draws a row in SetObjectItem(), each time a cell gets one. Indices are those of `itemList`.
//
// In a layout a list is one line, "servantList 600x470 cell=Servant/Cell pitch=0,-86": it brings its scroll view, bar,
// grid and empty message along, unless the layout has them. Without a `cell` it makes plain ones of the class that is
// named like the list, ServantListViewObject for ServantListViewManager.
#include "engine/view/label.h"
#include "engine/view/panel.h"
#include "engine/view/scroll_view.h"
#include "engine/view/sprite.h"
#include "game/common/helpers/action_extensions.h"
#include "game/ui/list/list_view_item_seed.h"
#include "game/ui/list/list_view_object.h"
#include "game/ui/list/list_view_sort.h"

namespace game {
class ListViewDropObject;
class ListViewIndicator;
class UICommonButton;
class UIDragDropListViewSurface;

class ListViewManager : public Component {
public:
    // ---- what a layout may set
    WiredList<ListViewDropObject> dropObjectList;
    Ptr<ListViewIndicator> indicator;
    Ptr<GameObject> emptyMessageBase; // shown when nothing is listed
    Ptr<Label> emptyMessageLabel, sortKindLabel;
    Ptr<Sprite> sortOrderSprite;
    Ptr<ScrollView> scrollView;
    Ptr<ProgressBar> scrollBar;
    Ptr<ListViewItemSeed> seed;
    CellTemplate dropDragPrefab, listDragPrefab;
    Vec2 clipRange{}, clipOffset{}; // where rows have cells; without a size, where they are seen
    Ptr<GameObject> dragParentObject;
    WiredList<UIDragDropListViewSurface> dropList;
    Ptr<UICommonButton> sortKindButton, sortOrderButton;
    float topFocusOffset = 0; // in cells, of rows that are moved to the top or bottom
    bool isLoop = false;      // endless: the first row follows the last
    CellTemplate cell;        // these three are for the seed that a list brings along
    Vec2 pitch{};             // none: the cell's size
    int32_t columns = 1;

    bool IsLoop() const { return isLoop; }
    void IsLoop(bool on) { isLoop = on; }
    bool IsInput() const { return isInput; } // cells take it when they get a row
    void IsInput(bool on);

    // ---- rows
    void CreateList(int32_t sum); // empty
    void DestroyList();
    int32_t ItemSum() const { return itemList ? int32_t(itemList.size()) : 0; }
    Ref<ListViewItem> GetItem(int32_t index) const; // nothing outside the list
    int32_t ObjectSum() const;                      // rows with a cell
    std::vector<ListViewObject*> ObjectList() const;
    int32_t DropObjectSum() const { return int32_t(dropObjectList.size()); } // places for dragged rows
    int32_t GetMatchItemCount(ListViewSort& sort) const;

    // Shows the rows, sorted and filtered. The row `selectIndex` comes into the middle; -1 starts at the top.
    // `isAllDisp` gives every row a cell for good.
    void SortItem(int32_t selectIndex = -1, bool isAllDisp = false, int32_t addEmptyTarminal = 0);
    // The same with all rows in the order of `itemList`, at the places that the screen gave them.
    void DispItem(int32_t selectIndex = -1, bool isAllDisp = false, int32_t addEmptyTarminal = 0);

    // ---- scrolling
    Ref<ListViewItem> GetCenterItem() const { return centerItem; }
    int32_t GetCenterIndex() const { return centerItem ? centerItem->Index() : -1; }
    bool GetCanScrollList(bool& isTop, bool& isBottom, bool& isLeft, bool& isRight) const;
    Vec2 getPitch() const { return seed->arrangementPich; }
    bool MoveCenterItem(int32_t index, bool isAnimation, bool restrictScrollViewRange = false);
    bool MoveTopItem(int32_t index, bool isAnimation);
    bool MoveBottomItem(int32_t index, bool isAnimation);
    void JumpItem(int32_t index);
    void SetTopItem(int32_t index);
    void SetCallbackAfterScroll(Callback callback) { callbackAfterScroll = std::move(callback); }
    void EndScrollAnim();
    void watchScrollAnim(SpringPanel& spring); // a finger may stop it: that is its end too
    // A list is left and found again in the same place, or as near as it reaches now.
    bool GetScrollView(Vec3& scroll, Vec2& offset) const;
    bool SetScrollView(Vec3 scroll, Vec2 offset);
    void CheckVerticalScrollBar();
    void CheckScroll(ListViewSort::ScaleType scaleType);

    // ---- endless lists
    void CenterLoopItem(const Ref<ListViewItem>& centerItem);
    void BackLoopItem(); // of two rows, the other comes before the middle one, or behind it
    void FowardLoopItem();

    // ---- dragging
    virtual GameObject* GetDragRoot();
    void DragMaskStart();
    void DragMaskEnd();
    virtual void ItemDragStart();
    virtual void ItemDragEnd();

    GameObject& build() override;
    void enable() override { isScrollRefresh = true; }
    void lateUpdate() override;
    COMPONENT(ListViewManager)

protected:
    virtual void SetObjectItem(ListViewObject& obj, ListViewItem& item); // draws the row
    virtual void SetSortButtonImage();
    // For lists whose cells have three sizes: smaller ones, and more of them in a row of the same width.
    void applyScale();
    void changeScale(); // to the next; what the player was looking at stays in sight
    // The row that a list is about, such as the one being strengthened: it stands first whatever the order.
    virtual bool isBaseItem(const ListViewItem&) const { return false; }

    void ReleaseObject();
    bool ReleaseObject(ListViewObject* obj);
    bool ReleaseObjectExtra(ListViewObject* obj);
    bool ClippingItem(const ListViewObject* obj) const { return obj && ClippingItem(obj->GetItem()); }
    bool ClippingItem(const ListViewItem* item) const;
    ListViewObject* MakeObject(ListViewItem& item);
    void ClippingTerminationItem();
    void ClippingItems(bool isIndicatorUpdate, bool isCenterCheck);
    void PushObjectOutSideClipPosition();
    void OnSwipeCenter(GameObject* go); // for a CenterOnChild: another row coming into the middle is heard

    Ref<ListViewSort> sort = make<ListViewSort>(ListViewSort::SortKind::LEVEL, true);
    List<Ref<ListViewItem>> itemList, itemSortList;       // all rows, and the listed ones in their order
    std::vector<Ptr<GameObject>> objectList, objectStock; // cells with a row, and waiting ones
    bool isInput = true, isScrollRefresh = false, isIndecatorRefresh = false, isAllDisp = false;
    bool execObjectExtraFlag = false; // cells are given back without being hidden, and get their row anew each time
    Ref<ListViewItem> topItem, bottomItem, leftItem, rightItem, centerItem;
    int32_t terminalIndex = -2; // of an endless list's first row now
    Callback callbackAfterScroll;
    Vec3 oldScrollPosition{};

private:
    struct ClipArea {
        Vec2 center, half;
        bool contains(Vec3 p) const { return std::abs(p.x - center.x) <= half.x && std::abs(p.y - center.y) <= half.y; }
    };
    ClipArea clipArea() const;
    void prepareSeed();
    void show(List<Ref<ListViewItem>> rows, bool isAllDisp, int32_t addEmptyTarminal);
    void findEnds();
    void startAt(int32_t selectIndex);
    bool closeGap(); // before the first row or behind the last, as after the first touch
    void stopScrolling();
    void moveRing(const ClipArea& area);
    void placeInRing(ListViewItem& item, int32_t loopIndex);
    void placeOther(int32_t step);
    void clampAlongArrangement();
    void tellIndicator(bool isCenterNew);
    ListViewObject* cellFor(const Ref<ListViewItem>& item);
    Ptr<SpringPanel> scrollAnim;
};
}
