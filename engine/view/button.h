#pragma once
// The plain button: it runs its callbacks when it is tapped and shows by its colour what state it is in.
//
// It brings a collider along, and a background when the layout gives it nothing to look at.
#include "engine/core/event_list.h"
#include "engine/view/widget.h"

namespace engine {
class Button : public Component {
public:
    static constexpr bool plainPart = true, animated = true;
    enum class State : int32_t { Normal, Hover, Pressed, Disabled };

    Ptr<Component> target; // whose operation a tap calls, before the callbacks
    std::string operation;
    EventList onClick;
    static Button* current(); // the one whose callbacks are running

    using Component::isEnabled;
    void isEnabled(bool on); // its collider too: a disabled button lets taps through
    State state() const { return state_; }
    void state(State state, bool immediately = false);

    // The widget's own colour is multiplied by the state's.
    Colour hoverColour() const { return hoverColour_; }
    void hoverColour(Colour c) { hoverColour_ = c; }
    Colour pressedColour() const { return pressedColour_; }
    void pressedColour(Colour c) { pressedColour_ = c; }
    Colour disabledColour() const { return disabledColour_; }
    void disabledColour(Colour c) { disabledColour_ = c; }
    float duration() const { return duration_; } // of a change, in seconds
    void duration(float seconds) { duration_ = seconds; }

    void OnClick();
    void OnPress(bool isPressed);
    void OnHover(bool isOver);
    void OnDragOver();
    void OnDragOut();

    GameObject& build() override;
    void enable() override;
    void disable() override;
    void animate() override;
    COMPONENT(Button)

private:
    Widget* face() const;
    Colour colourOf(State state) const;
    State state_ = State::Normal;
    Colour hoverColour_{0.88f, 0.88f, 0.88f, 1}, pressedColour_{0.72f, 0.72f, 0.72f, 1},
        disabledColour_{0.5f, 0.5f, 0.5f, 1};
    Colour own_{1}, from_{1}, shown_{1}; // the face's own colour while a state tints it, and the tint's way
    float duration_ = 0.1f, progress_ = 1;
    bool isTinted_ = false;
};

// Gives under the finger and comes back.
class ButtonScale : public Component {
public:
    static constexpr bool plainPart = true, animated = true;
    Ptr<GameObject> target; // itself when nobody says otherwise
    Vec3 hover{1, 1, 1}, pressed{0.95f, 0.95f, 1};
    float duration = 0.1f;

    void OnPress(bool isPressed) { aim(isPressed ? pressed : Vec3(1)); }
    void OnHover(bool isOver) { aim(isOver ? hover : Vec3(1)); }
    void disable() override;
    void animate() override;
    COMPONENT(ButtonScale)

private:
    GameObject& object() const { return target ? *target : gameObject(); }
    void aim(Vec3 factor);
    Vec3 own_{1}, from_{1}, to_{1}, now_{1};
    float progress_ = 1;
    bool isScaled_ = false;
};
}
