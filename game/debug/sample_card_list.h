#pragma once
// A sample of what lists can do: cards fly in face down, turn over together, and are dragged between the list and three
// places of a deck. A card in the deck is grey in the list; one that is dropped beside it comes back.
#include "game/common/base_mono_behaviour.h"
#include "game/figure/held_assets.h"
#include "game/ui/list/drag_drop_item.h"
#include "game/ui/list/list_view_drop_object.h"
#include "game/ui/list/list_view_manager.h"

namespace engine {
class TextureWidget;
}
namespace game {
// A copy of the cell comes from so far to the side and takes its place, after a delay, within 1.5 s.
Task flyCellIn(ListViewObject& cell, float from, float delay);

struct SampleCardListViewItem : ListViewItem {
    SampleCardListViewItem(int32_t index, bool isDeck) : ListViewItem(index), CardId(index % 3 + 1), IsDeck(isDeck) {}
    int32_t CardId;
    bool IsDeck;
};

// The card in a cell or a place: its picture, and how it moves. Both moves are over when isMoving says so.
class SampleCardListViewItemDraw : public BaseMonoBehaviour {
public:
    static constexpr float TurnTime = 0.5f, DragTime = 0.2f; // seconds; the first of half a turn
    Wired<TextureWidget> cardImageTexture;
    bool IsFront = false, isMoving = false;

    void SetItem(const SampleCardListViewItem* item, bool isGrey);
    void Into(float from, float delay) { run(flyIn(from, delay)); } // from so far to the side, face down
    void Turn() { run(turnOver()); }
    GameObject* turned(GameObject* copy) const; // the same side up
    COMPONENT(SampleCardListViewItemDraw)

private:
    Task flyIn(float from, float delay);
    Task turnOver();
    void showPicture();
    int32_t cardId = 0; // 0: the back
    HeldAssets picture{*this, [this] { showPicture(); }};
};

class SampleCardListViewManager;
class SampleCardListViewObject : public ListViewObject { // a cell
public:
    Wired<SampleCardListViewItemDraw> itemDraw;
    void SetupDisp(bool isInput);
    bool IsCanDrag() override { return true; } // its collider is off when it may not
    GameObject* CreateDragObject() override { return itemDraw->turned(ListViewObject::CreateDragObject()); }
    COMPONENT(SampleCardListViewObject)
};
class SampleCardListViewDropObject : public ListViewDropObject { // a place of the deck
public:
    Wired<SampleCardListViewItemDraw> itemDraw;
    SampleCardListViewItem* card() const { return GetItem<SampleCardListViewItem>(); }
    void SetCard(Ref<ListViewItem> item, bool isInput);
    bool IsCanDrag() override { return card(); }
    GameObject* CreateDragObject() override { return itemDraw->turned(ListViewDropObject::CreateDragObject()); }
    COMPONENT(SampleCardListViewDropObject)
};

class SampleCardListViewManager : public ListViewManager {
public:
    static constexpr std::array deckData{-1, 2, 4}; // the cards that the places begin with
    void CreateList(int32_t sum);
    Task Open();                                     // in, over, and then it takes input
    void redraw(const SampleCardListViewItem& item); // after it came to the deck, or left it
    COMPONENT(SampleCardListViewManager)

protected:
    void SetObjectItem(ListViewObject& obj, ListViewItem& item) override;

private:
    std::vector<SampleCardListViewItemDraw*> shown(bool isPlaces) const;
};

// Where a card may be dropped: on a place, or without one to be thrown away.
class SampleCardUIDragDropListViewSurface : public UIDragDropListViewSurface {
public:
    Ptr<SampleCardListViewDropObject> dropObject;
    COMPONENT(SampleCardUIDragDropListViewSurface)
};
class SampleCardUIDragDropListViewItem : public UIDragDropListViewItem { // from the list
public:
    void OnDragDropStart() override;
    void OnDragDropRelease(GameObject* surface) override;
    COMPONENT(SampleCardUIDragDropListViewItem)

protected:
    SampleCardListViewManager* list() const;
    Task comeBack();
    virtual void land(); // the copy goes, and what stays behind is shown
};
class SampleCardUIDragDropListViewDrop : public SampleCardUIDragDropListViewItem { // from a place
public:
    void OnDragDropRelease(GameObject* surface) override;
    COMPONENT(SampleCardUIDragDropListViewDrop)

protected:
    void land() override;

private:
    Task dump();
    Task swap(Ptr<SampleCardListViewDropObject> target);
    SampleCardListViewDropObject& place() const { return static_cast<SampleCardListViewDropObject&>(*mListViewObject); }
};

class SampleCardListViewScene : public BaseMonoBehaviour {
public:
    Wired<SampleCardListViewManager> cardListViewManager;
    int32_t cardSum = 12; // at least 5
    void Init();          // again: they fly in once more
    void start() override { Init(); }
    COMPONENT(SampleCardListViewScene)
};
}
