#pragma once
// Tells a state machine what a finger or the mouse does to the object.
#include "engine/scene/graph.h"
#include "game/common/base_mono_behaviour.h"

namespace game {
class SendEventToFsm : public BaseMonoBehaviour {
public:
    enum class Trigger : int32_t { OnClick, OnMouseOver, OnMouseOut, OnPress, OnRelease, OnDoubleClick };
    Ptr<StateMachine> targetFSM;
    std::string sendEvent = "none";
    Trigger trigger = Trigger::OnClick;

    void Send();
    void OnHover(bool isOver) { heard(isOver ? Trigger::OnMouseOver : Trigger::OnMouseOut); }
    void OnPress(bool isPressed) { heard(isPressed ? Trigger::OnPress : Trigger::OnRelease); }
    void OnSelect(bool isSelected); // with the keys it is what the mouse points at
    void OnClick() { heard(Trigger::OnClick); }
    void OnDoubleClick() { heard(Trigger::OnDoubleClick); }

    void start() override { mStarted = true; }
    void enable() override; // the mouse may be over it already
    COMPONENT(SendEventToFsm)

private:
    void heard(Trigger what) {
        if (isEnabled() && what == trigger) Send();
    }
    bool mStarted = false;
};
}
