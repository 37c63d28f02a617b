#pragma once
// Beside the button for the battle's speed: as long as a finger holds it, attacks play at double speed. That is no tap.
#include "game/common/base_mono_behaviour.h"

namespace game {
class BattleSpeedButtonComponent : public Component {
public:
    static constexpr bool plainPart = true;
    void OnPress(bool isPressed);
    void disable() override { hurry(false); }
    COMPONENT(BattleSpeedButtonComponent)

private:
    void hurry(bool isHurried);
    double since_ = -1; // real time at which the finger came; below 0: there is none
};
}
