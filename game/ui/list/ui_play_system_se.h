/*
 * Declares a component that holds one sound and one trigger; the event handlers compare what they
 * hear with the trigger, and Play sounds regardless of it.
 */
#pragma once
// Plays one of the interface's sounds when its widget is touched.
#include "engine/core/object.h"
#include "game/common/kinds/system_se_kind.h"

namespace game {
using namespace engine;

class UIPlaySystemSe : public Component {
public:
    static constexpr bool plainPart = true;
    enum class Trigger : int32_t {
        OnClick,
        OnMouseOver,
        OnMouseOut,
        OnPress,
        OnRelease,
        Custom
    }; // Custom: only Play()
    SystemSeKind kind = SystemSeKind::DECIDE;
    Trigger trigger = Trigger::OnClick;

    void Play();
    void OnClick();
    void OnHover(bool isOver);
    void OnPress(bool isPressed);
    void OnSelect(bool isSelected);
    COMPONENT(UIPlaySystemSe)

private:
    void changed(bool on, Trigger whenOn, Trigger whenOff);
    // The last state told, hover or press; kept up only while the trigger is OnMouseOver or
    // OnPress.
    bool mIsOver = false;
};
}
