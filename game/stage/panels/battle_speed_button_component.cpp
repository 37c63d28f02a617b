/*
 * Doubles the battle's speed while a finger is down and returns to the speed in
 * systemflg_acceleration when it lifts or the component is disabled.
 */
#include "game/stage/panels/battle_speed_button_component.h"
#include "engine/view/pointer.h"
#include "game/stage/director/battle_performance.h"

namespace game {
FIELDS(BattleSpeedButtonComponent)
CALLABLE(BattleSpeedButtonComponent, OnPress)

void BattleSpeedButtonComponent::OnPress(bool isPressed) {
    constexpr double LONGEST_TAP = 0.35;
    // since_ is read before hurry() resets it: a hold of 0.5 s drops the click, one of 0.2 s keeps
    // it.
    if (!isPressed && since_ >= 0 && world().clock.realTime - since_ > LONGEST_TAP) Pointer::current().canClick = false;
    hurry(isPressed);
}
void BattleSpeedButtonComponent::hurry(bool isHurried) {
    if (!isHurried && since_ < 0) return;
    since_ = isHurried ? world().clock.realTime : -1;
    if (auto director = gameObject().getAbove<BattlePerformance>())
        director->setBattleSpeed(isHurried ? 2 : float(director->data->systemflg_acceleration));
}
}
