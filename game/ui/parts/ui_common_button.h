#pragma once
// The button of most screens. It shows its state by its colour; one that is disabled still answers a tap, with the
// sound of a refusal.
//
// In a layout it stands where a plain button could: "decideButton UICommonButton 0,0 180x54 -> OnClickDecide".
#include "engine/view/button.h"

namespace game {
using namespace engine;

void tintTo(GameObject& target, Colour colour, float duration); // 0 seconds: at once, without a tween

class UICommonButtonColor : public Button {
public:
    static constexpr bool animated = false; // its tweens do the work
    using State = Button::State;
    static inline const Colour normal{1}, hover{0.78f, 0.78f, 0.78f, 1}, pressed{0.64f, 0.64f, 0.64f, 1},
        disabledColor{0.5f, 0.5f, 0.5f, 1};
    static constexpr float duration = 0.2f;

    WiredList<GameObject> tweenTargets; // what takes the colour; itself when there is none

    virtual bool isEnabled() const { return Component::isEnabled(); }
    virtual void isEnabled(bool on) { Component::isEnabled(on); }
    State state() const { return mState; }
    void state(State state) { SetState(state, false); }
    virtual void SetState(State state, bool instant);
    float alpha() const;
    virtual void OnInit();

    virtual void OnHover(bool isOver);
    virtual void OnPress(bool isPressed);
    virtual void OnDragOver();
    virtual void OnDragOut();
    virtual void OnSelect(bool isSelected);
    void start() override;
    void enable() override;
    void disable() override;
    void animate() override {}
    COMPONENT(UICommonButtonColor)

protected:
    std::vector<GameObject*> targets() const;
    void UpdateColor(bool instant);
    bool isUnderFinger() const; // of the touch that a message is about
    bool mInitDone = false;
    State mState = State::Normal;
};

class UICommonButton : public UICommonButtonColor {
public:
    static inline bool dragHighlight = false; // also under a finger that was pressed elsewhere
    static UICommonButton* current();         // the one whose callbacks are running
    bool isPassive = false;                   // takes nothing while it is faded, be it a little

    bool isEnabled() const override { return Component::isEnabled() && mState != State::Disabled; }
    void isEnabled(bool on) override; // the colour fades
    void SetEnable(bool on) { SetState(on ? State::Normal : State::Disabled, true); }
    // Off: it takes no touches and keeps its colour.
    void SetColliderEnable(bool isEnable, bool immediate);
    // Off: it is grey and refuses with a sound.
    void SetButtonEnable(bool isEnable, bool immediate);
    // Off: it is grey and takes no touches.
    void SetButtonEnableWithCollider(bool isEnable);

    void OnHover(bool isOver) override;
    void OnPress(bool isPressed) override;
    void OnDragOver() override;
    void OnDragOut() override;
    virtual void OnClick();
    void enable() override;
    COMPONENT(UICommonButton)

private:
    bool isDead() const; // for the finger
    void takeTouches(bool collider, bool press);
};
}
