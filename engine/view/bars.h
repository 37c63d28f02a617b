#pragma once
// Bars with a value from 0 to 1: progress, sliders that follow the finger, and the bars of scroll views.
#include "engine/core/event_list.h"
#include "engine/view/input.h"
#include "engine/view/widget.h"

namespace engine {
class ProgressBar : public Component {
public:
    static constexpr bool plainPart = true;
    enum class FillDirection : int32_t { LeftToRight, RightToLeft, BottomToTop, TopToBottom };

    Ptr<Widget> foreground, background; // the part that grows, and the whole
    Ptr<GameObject> thumb;
    EventList onChange, onDragFinished;

    float value() const; // a whole number of steps when it has any
    void value(float v, bool isQuiet = false);
    int32_t numberOfSteps() const { return steps_; } // 0 and 1: none
    void numberOfSteps(int32_t n) { steps_ = n; }
    FillDirection fillDirection() const { return fillDirection_; }
    void fillDirection(FillDirection d);
    bool isHorizontal() const {
        return fillDirection_ == FillDirection::LeftToRight || fillDirection_ == FillDirection::RightToLeft;
    }
    bool isInverted() const {
        return fillDirection_ == FillDirection::RightToLeft || fillDirection_ == FillDirection::TopToBottom;
    }
    float alpha() const; // of all its parts
    void alpha(float a);
    float valueAt(Vec2 pixels) const; // of a place on the screen
    virtual void forceUpdate();       // brings its parts in line with the value

    GameObject& build() override;
    void wake() override { forceUpdate(); }
    COMPONENT(ProgressBar)

protected:
    Widget* track() const; // the background, else the foreground
    float value_ = 1;
    int32_t steps_ = 0;
    FillDirection fillDirection_ = FillDirection::LeftToRight;
};

class Slider : public ProgressBar {
public:
    virtual void OnPress(bool isPressed);
    virtual void OnDrag(Vec2 delta);
    void OnKey(Key key);
    GameObject& build() override;
    void start() override;
    COMPONENT(Slider)

private:
    void follow(Vec2 offset = {});
    Vec2 grip_{}; // from the finger to the thumb's middle
};

class ScrollBar : public Slider {
public:
    float barSize() const { return barSize_; } // how much of the whole is seen
    void barSize(float size);
    void forceUpdate() override;
    COMPONENT(ScrollBar)

private:
    float barSize_ = 1;
};
}
