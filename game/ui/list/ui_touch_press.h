#pragma once
// Tells a tap from a long press and from a drag, on one widget.
#include "engine/core/event_list.h"

namespace game {
using namespace engine;

class UITouchPress : public Component {
public:
    static constexpr bool plainPart = true;
    static constexpr float CLICK_RANGE = 40; // pixels, along either axis
    static constexpr float LONG_PRESS_NORMAL_TIME = 1, LONG_PRESS_FAST_TIME = 0.5f;

    EventList onClick, onPress, onLongPress, onLongRelease;
    bool isLongPressFast = false;
    float releaseRange = 10; // further in pixels, and it becomes no long press; below 0 there is no limit

    void Init() {}
    bool IsEnabled() const { return isEnabled(); }
    void IsEnabled(bool on);
    bool IsPress() const { return isPress && !isCancel; }
    bool IsLongPress() const { return isLongPress && !isCancel; }
    bool wasLongPress() const { return isLongPressTold; } // the last press meant something else than a tap
    void Click();                                         // one that somebody else saw
    void OnPressCancel() { PressReset(); }
    void PressReset() { isCancel = isPress; } // what the present press does next is not told

    void OnPress(bool isPressed);
    void OnHover(bool isOver);
    void OnDrag(Vec2 delta);
    void disable() override { forget(); }
    COMPONENT(UITouchPress)

private:
    Task waitForLongPress(float time);
    void endWait();
    void forget();
    bool isWithin(float range) const; // of where the press began
    bool isCancel = false, isPress = false, isLongPressCheck = false, isLongPress = false, isLongPressTold = false;
    Vec2 startPosition{};
    uint32_t wait = 0;
};

// Hands the presses of a further widget on, so that two act as one.
class UITouchPressMarge : public Component {
public:
    static constexpr bool plainPart = true;
    Ptr<UITouchPress> margeComponent;

    void OnPress(bool isPressed);
    void OnHover(bool isOver);
    COMPONENT(UITouchPressMarge)

private:
    bool isPress = false;
};
}
