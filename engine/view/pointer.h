#pragma once
// Tells objects what the finger or the mouse does to them, by the names of operations:
//
//     OnHover(bool) OnPress(bool) OnClick OnDoubleClick OnSelect(bool) OnDragStart OnDrag(delta) OnDragOver OnDragOut
//     OnDragEnd OnDrop(object) OnScroll(float) OnType(text) OnKey(Key)
//
// The object is the one with the foremost collider under the finger. Down: press. A drag starts after a small movement;
// its steps go to the object first pressed, "over" and "out" to what lies below the finger. Up: drag end, drop on what
// is below, press false, and last a click, only when the finger lifts over the pressed object and did not drag.
//
// Some touches choose nothing, and whoever takes "press false" for a tap asks `choosesNothing` first: one that was lost
// (another window took the focus), one that only stopped a gliding list, one that was meant for what lay there before.
// For nobody sees something new and taps it in less than 0.4 s: what has come only just now to where he tapped last
// takes no tap yet.
//
// Movements are in pixels: times UIRoot::pixelSizeAdjustment they are units.
#include "engine/core/object.h"
#include "engine/core/record.h"
#include "engine/view/input.h"

namespace engine {
class Camera;
class Collider;

struct PointerTouch {
    int32_t id = INT32_MIN;
    Vec2 start{}, position{}, delta{}, total{};
    Ptr<GameObject> pressed, dragged, below; // what it went down on, what it drags, what is under it now
    bool isDragging = false, canClick = true;
    bool choosesNothing = false, isCancelled = false;
    double since = 0; // real time at which it went down
};

class Pointer {
public:
    enum class Scheme : int32_t { Mouse, Touch, Controller };
    static constexpr int32_t NoTouch = INT32_MIN;

    // During a message, and after it until the next one, the touch that it is about.
    static PointerTouch& current();
    static int32_t currentTouchId() { return current().id; }
    static bool isReporting() { return isReporting_; } // a message about a touch is being sent
    static Vec2 lastTouchPosition() { return lastPosition_; }
    static int32_t touchCount();
    static bool isPressed(const GameObject& object); // by any finger
    static Scheme scheme() { return scheme_; }
    static void scheme(Scheme s) { scheme_ = s; }

    static GameObject* selected() { return selected_; } // was clicked last, has the keyboard
    static void select(GameObject* object);
    static bool isHighlighted(const GameObject& object) { return hovered_.get() == &object; }

    // A touch that is cancelled gives what it pressed its release, what it drags its end, what is below its hover end.
    static void cancel(int32_t id);
    static void cancelAll();

    // What would be hit: the foremost collider's object, or nothing.
    static GameObject* objectAt(Vec2 pixels);
    static GameObject* objectAt(Vec2 pixels, const Camera& camera);
    static Collider* colliderAt(Vec2 pixels, const Camera& camera);
    static bool isReachable(GameObject& object); // a ray at its middle hits it or something below it
    static bool hasJustCome(Vec2 pixels);        // to where he tapped last: a tap would choose nothing
    static void isNew(const GameObject& window); // it looks as before, but asks something else from now on
    static Vec3 worldPoint(Vec2 pixels, const GameObject& onLayerOf);

    // Whoever shows where the player touches.
    static inline std::function<void(Vec2 position)> onPress;
    static inline std::function<void(Vec2 delta)> onDrag;
    static inline std::function<void()> onRelease;

    static void process(); // called by the frame loop, after Input::nextFrame()

private:
    static void press(PointerTouch& touch);
    static void move(PointerTouch& touch);
    static void release(PointerTouch& touch, bool isCancelled);
    static void hover(GameObject* object);
    static void watchLastTap();
    static void tell(GameObject* object, std::string_view operation, std::initializer_list<Arg> arguments = {});
    static inline Ptr<GameObject> selected_, hovered_;
    static inline Vec2 lastPosition_{};
    static inline Scheme scheme_ = Scheme::Mouse;
    static inline bool isReporting_ = false;
};

// A quick stroke over the screen. Whoever wants to hear of all of them listens; pinching is worked out from Input.
struct Gesture : Record {
    enum class Direction : int32_t { Left, Right, Up, Down };
    Direction direction;
    Vec2 start, move; // pixels
    Ptr<GameObject> startObject;
};
class Gestures {
public:
    static int32_t listen(std::function<void(const Ref<Gesture>&)> listener);
    static void unlisten(int32_t listener);

private:
    friend class Pointer;
    static void released(const PointerTouch& touch);
};

// Hears the messages for an object in place of a component of the game's own.
class PointerListener : public Component {
public:
    static constexpr bool plainPart = true;
    static PointerListener& on(GameObject& object) { return object.ensure<PointerListener>(); }
    std::function<void()> onClick, onDoubleClick, onDragStart, onDragOver, onDragOut, onDragEnd;
    std::function<void(bool)> onHover, onPress, onSelect;
    std::function<void(Vec2)> onDrag;
    std::function<void(GameObject*)> onDrop;
    std::function<void(float)> onScroll;
    std::function<void(Key)> onKey;

    void OnClick() {
        if (onClick) onClick();
    }
    void OnDoubleClick() {
        if (onDoubleClick) onDoubleClick();
    }
    void OnDragStart() {
        if (onDragStart) onDragStart();
    }
    void OnDragOver() {
        if (onDragOver) onDragOver();
    }
    void OnDragOut() {
        if (onDragOut) onDragOut();
    }
    void OnDragEnd() {
        if (onDragEnd) onDragEnd();
    }
    void OnHover(bool on) {
        if (onHover) onHover(on);
    }
    void OnPress(bool on) {
        if (onPress) onPress(on);
    }
    void OnSelect(bool on) {
        if (onSelect) onSelect(on);
    }
    void OnDrag(Vec2 delta) {
        if (onDrag) onDrag(delta);
    }
    void OnDrop(GameObject* object) {
        if (onDrop) onDrop(object);
    }
    void OnScroll(float steps) {
        if (onScroll) onScroll(steps);
    }
    void OnKey(Key key) {
        if (onKey) onKey(key);
    }
    COMPONENT(PointerListener)
};
}
