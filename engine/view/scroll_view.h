#pragma once
// Moves what lies in a clipped panel under the finger. It stands on the panel's own object: that moves, and the panel's
// clip offset moves the other way, so the window stands still. Both are plain values that callers may read and write.
//
// The content's bounds are those of the shown widgets below, asked anew each time.
#include "engine/core/event_list.h"
#include "engine/view/collider.h"
#include "engine/view/panel.h"

namespace engine {
class CenterOnChild;
class ProgressBar;

class ScrollView : public Component {
public:
    static constexpr bool plainPart = true, animated = true;
    enum class Movement : int32_t { Horizontal, Vertical, Unrestricted };
    enum class DragEffect : int32_t { None, Momentum, MomentumAndSpring };
    enum class ShowBars : int32_t { Always, OnlyIfNeeded, WhenDragging };

    Movement movement = Movement::Vertical;
    DragEffect dragEffect = DragEffect::MomentumAndSpring;
    ShowBars showScrollBars = ShowBars::OnlyIfNeeded;
    Pivot contentPivot = Pivot::TopLeft; // where the content begins
    bool restrictWithinPanel = true;     // content ends at the window's edges
    bool disableDragIfFits = false;
    float scrollWheelFactor = 1.25f, momentumAmount = 35, dampenStrength = 9;
    Ptr<ProgressBar> horizontalScrollBar, verticalScrollBar;
    EventList onDragStarted, onDragFinished, onMomentumMove, onStoppedMoving;

    Panel* panel() const { return get<Panel>(); }
    Bounds bounds() const; // of the content, in the panel's space
    bool canMoveHorizontally() const { return movement != Movement::Vertical; }
    bool canMoveVertically() const { return movement != Movement::Horizontal; }
    bool shouldMoveHorizontally() const; // the content is larger than the window
    bool shouldMoveVertically() const;
    bool isDragging() const { return isPressed_ && hasDragged_; }
    Vec3 currentMomentum() const { return momentum_; }
    void currentMomentum(Vec3 m) { momentum_ = m; }

    Vec2 wayInside() const;   // how far the content has to move to lie where it may rest
    bool staysInside() const; // its content does; one with a child in its middle rests where that is
    // False when it is inside already.
    bool restrictWithinBounds(bool immediately) {
        return restrictWithinBounds(immediately, canMoveHorizontally(), canMoveVertically());
    }
    bool restrictWithinBounds(bool immediately, bool horizontally, bool vertically);
    void resetPosition();
    void setDragAmount(float x, float y, bool updateScrollbars = true); // 0 to 1 from the upper left
    void moveRelative(Vec3 by);                                         // in the panel's parent's space
    void moveAbsolute(Vec3 by);                                         // in the world
    void disableSpring();
    void updateScrollbars(bool withBounds = true);
    void onScrollBar(); // a bar was moved by hand

    void press(bool isPressed); // by whoever takes the touches for it
    void drag();
    void scroll(float steps);

    GameObject& build() override;
    void start() override;
    void animate() override;
    void disable() override;
    COMPONENT(ScrollView)

private:
    bool isGliding() const;
    void step(double seconds);
    void showBars(double seconds);
    Vec3 momentum_{}, lastPoint_{};
    float wheel_ = 0;
    bool isPressed_ = false, hasDragged_ = false, isMoving_ = false, isUpdatingBars_ = false;
    bool wasThrown_ = false; // by a finger, not by the wheel
    int32_t dragId_ = INT32_MIN;
};

// On an object with a collider: dragging it moves the scroll view. Finds the view above it when nobody names one.
class DragScrollView : public Component {
public:
    static constexpr bool plainPart = true;
    Ptr<ScrollView> scrollView;
    ScrollView* view() const;

    void OnPress(bool isPressed);
    void OnDrag(Vec2 delta);
    void OnScroll(float steps);
    COMPONENT(DragScrollView)
};

// The window of a list that is longer: a drag may begin between its rows, too. All of them lie before it. Pages that
// turn sideways are as large as the window themselves, which often reaches over other things.
class ScrollGround : public Collider {
public:
    Bounds localBounds() const override;
    using Collider::hit;
    std::optional<float> hit(const Ray& ray, const Affine& world) const override;
    COMPONENT(ScrollGround)
};

// Brings the child nearest to the middle of the window into the middle when the finger lets go. Stands on the
// children's parent.
class CenterOnChild : public Component {
public:
    static constexpr bool plainPart = true;
    float springStrength = 8;
    float nextPageThreshold = 0; // a shorter drag in units than this goes on to the next child; 0: the nearest counts
    EventList onFinished;
    std::function<void(GameObject* child)> onCenter; // as soon as one is chosen

    GameObject* centeredObject() const { return centered_; }
    void hold(); // the finger is on it: a short drag leads on from the child that lies in the middle now
    void recenter();
    void centerOn(GameObject* child);
    ScrollView* view() const { return gameObject().getAbove<ScrollView>(); }
    void enable() override;
    COMPONENT(CenterOnChild)

private:
    void center(GameObject* child, Vec3 windowCenter);
    GameObject* nearestTo(Vec3 point) const;
    Ptr<GameObject> centered_;
};

// Children at a fixed spacing that jump to the other end when they leave the window, so that a few show any number.
class WrapContent : public Component {
public:
    static constexpr bool plainPart = true;
    int32_t itemSize = 100;
    int32_t minIndex = 0, maxIndex = 0; // of what may be shown; equal: no limit
    std::function<void(GameObject& child, int32_t wrapIndex, int32_t realIndex)> onInitializeItem;

    void sortBasedOnScrollMovement();
    void wrapContent();
    void resetChildPositions();
    void jumpToChild(GameObject& child); // at once

    void start() override;
    void lateUpdate() override;
    COMPONENT(WrapContent)

private:
    bool isHorizontal() const;
    void show(GameObject& child, int32_t index);
    std::vector<Ptr<GameObject>> children_;
    Vec3 seenAt_{NAN};
    bool isFirst_ = true;
};
}
