#pragma once
// Picking a row up, dragging a copy of it, dropping it on a target.
//
// The item on a cell tells such a drag from one that scrolls the list. While a row is in the air the list stands still,
// a mask catches what lies beside the targets, and the surfaces of the targets take the drop. What a drop does is up to
// the screen's own item: it derives OnDragDropRelease().
#include "engine/core/event_list.h"

namespace engine {
class Collider;
class DragScrollView;
}
namespace game {
using namespace engine;
class ListViewObject;
class UITouchPress;

class UIDragDropListViewItem : public Component {
public:
    enum class Restriction : int32_t { None, Horizontal, Vertical, PressAndHold, Press }; // what picks the row up
    static constexpr double HOLD_TIME = 1;                                                // in seconds, before the drag

    Ptr<UITouchPress> touchPress;
    Restriction restriction = Restriction::None;

    void SetEnable(bool flag);
    void PressReset() { mPressTime = -1; } // this press picks nothing up any more
    bool IsDragging() const { return mTouchID != NoTouch; }
    virtual void SetBaseTransform();
    virtual void OnDragDropStart();
    virtual void OnDragDropMove(Vec3 delta);
    virtual void OnDragDropRelease(GameObject* surface); // what lies under the finger, or nothing

    void OnPress(bool isPressed);
    void OnDragStart();
    void OnDrag(Vec2 delta);
    void OnDragEnd();
    void start() override { SetBaseTransform(); }
    void disable() override;
    COMPONENT(UIDragDropListViewItem)

protected:
    void DragStart();

    Ptr<GameObject> mParent, dragObject; // the copy that follows the finger
    Ptr<Collider> mCollider;
    Ptr<ListViewObject> mListViewObject;
    Ptr<DragScrollView> mDragScrollView;
    int32_t mTouchID = NoTouch;
    double mPressTime = -1;
    Vec3 mTarget{}; // where the cell stood

private:
    static constexpr int32_t NoTouch = INT32_MIN;
};

// Takes a drop, while something is being dragged.
class UIDragDropListViewSurface : public Component {
public:
    void DragStart();
    void DragEnd();
    GameObject& build() override;
    COMPONENT(UIDragDropListViewSurface)
};

// Taps and drags of one or more fingers. A tap counts only when no second finger joined and it stayed in its place.
class UIMultiTouch : public Component {
public:
    EventList onDragUpdate, onClick; // the first runs each frame
    float releaseRange = 10;         // pixels along either axis

    bool IsEnabled() const { return isEnabled(); }
    void IsEnabled(bool on) {
        if (on != isEnabled()) isEnabled(on);
    }
    void OnClick();
    void OnDrag(Vec2 delta);
    void enable() override { touchMax = 0; }
    void update() override;
    COMPONENT(UIMultiTouch)

private:
    Vec2 startPosition{};
    bool isRangeOver = false;
    int32_t touchMax = 0;
};

// Catches the touches beside the targets while something is dragged or shown large.
class UIDragDropListViewBackMask : public Component {
public:
    Ptr<GameObject> maskObject; // with a collider, and a UITouchPress or a UIMultiTouch

    // A callback is taken out again by the number that adding it gave.
    void DragStart();
    int32_t DragStart(std::function<void()> call);
    void DragEnd();
    void DragEnd(int32_t call);
    struct MultiTouchCalls {
        int32_t click = 0, drag = 0;
    };
    MultiTouchCalls DragStartMultiTouch(std::function<void()> click, std::function<void()> drag);
    void DragEndMultiTouch(MultiTouchCalls calls);

    void destroyed() override;
    COMPONENT(UIDragDropListViewBackMask)

private:
    void takeTouches(bool on);
    void endMultiTouch();
    bool isMultiTouch = false, oldMultiTouchEnabled = false;
};
}
