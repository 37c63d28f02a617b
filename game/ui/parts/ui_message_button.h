#pragma once
// A button whose colour falls on the parts below its target, such as a line to choose in a talk.
#include "engine/core/event_list.h"

namespace game {
using namespace engine;

class UIMessageButtonColor : public Component {
public:
    static constexpr bool plainPart = true;
    Ptr<GameObject> tweenTarget; // itself when there is none
    Colour normalColor{1}, hover{225 / 255.0f, 200 / 255.0f, 150 / 255.0f, 1},
        pressed{183 / 255.0f, 163 / 255.0f, 123 / 255.0f, 1};
    float duration = 0.2f;

    Colour defaultColor() {
        init();
        return mColor;
    }
    void defaultColor(Colour colour) {
        init();
        mColor = colour;
    }
    virtual void OnHover(bool isOver);
    virtual void OnPress(bool isPressed);
    virtual void OnDragOver();
    virtual void OnDragOut();
    virtual void OnSelect(bool isSelected);
    void wake() override { init(); }
    void enable() override;
    void disable() override;
    COMPONENT(UIMessageButtonColor)

protected:
    void init();
    void tint(Colour colour, float seconds);
    Colour mColor{1};
    bool mStarted = false;
};

class UIMessageButton : public UIMessageButtonColor {
public:
    static UIMessageButton* current();
    Colour disabledColor{0.5f, 0.5f, 0.5f, 1};
    bool dragHighlight = false;
    Ptr<Component> target; // whose operation a tap calls, before the callbacks
    std::string operation;
    EventList onClick;

    bool isEnabled() const; // it takes touches
    void isEnabled(bool on);
    void UpdateColor(bool shouldBeEnabled, bool immediate);
    void Fadeout(float seconds);

    void OnHover(bool isOver) override;
    void OnPress(bool isPressed) override;
    void OnDragOver() override;
    void OnDragOut() override;
    void OnSelect(bool isSelected) override;
    void OnClick();
    GameObject& build() override;
    void enable() override;
    COMPONENT(UIMessageButton)
};

// A collider, a picture and a word that turn grey together.
class UIButtonObjectComponent : public Component {
public:
    Ptr<Component> col, buttonsprite, textlabel;
    void setActive(bool flg);
    COMPONENT(UIButtonObjectComponent)
};
}
