/*
 * Draws an HP bar from two gauges that share one maximum. setValue moves the front gauge at once
 * and starts a motion that calls updateDamageGauge with a fraction from 0 to 1, then
 * completeDamageGauge. The trail runs from prevval to nowval, and wkprevval holds where it is now,
 * so that a new hit can go on from there.
 */
#include "game/stage/panels/battle_hp_gauge_bar_component.h"
#include "engine/scene/motion.h"
#include "engine/view/bars.h"
#include "engine/view/sprite.h"

namespace game {
FIELDS(BattleHpGaugeBarComponent, frontGauge, frontSprite, damageGauge)
CALLABLE(BattleHpGaugeBarComponent, updateDamageGauge, completeDamageGauge)

static constexpr const char* Trail = "hp trail";

float BattleHpGaugeBarComponent::part(int64_t value) const {
    // 250 of 1000 gives 0.25. Values outside the range are clamped, and a maximum of zero gives an
    // empty bar instead of a division by zero.
    return maxval > 0 ? std::clamp(float(double(value) / double(maxval)), 0.0f, 1.0f) : 0;
}
bool BattleHpGaugeBarComponent::isMoving() const { return Motion::isRunning(gameObject(), Motion::Kind::Value); }
void BattleHpGaugeBarComponent::setInitValue(int64_t now, int64_t max) {
    // A trail still running would otherwise overwrite the new values with its next update.
    Motion::stop(gameObject(), Trail);
    nowval = now;
    maxval = max;
    updateNomalGauge(now);
    completeDamageGauge();
}
bool BattleHpGaugeBarComponent::setValue(int64_t now, int64_t max) {
    bool isNew = std::exchange(nowval, now) != now;
    isNew |= std::exchange(maxval, max) != max;
    updateNomalGauge(now);
    if (!isNew) return false;
    double delay = 0.5;
    // If a trail from 1000 to 600 has reached 800 when a hit takes HP to 300, the new one runs
    // from 800 to 300 after the shorter delay.
    if (isMoving()) { // a hit while the trail still moves: from there on
        Motion::stop(gameObject(), Trail);
        prevval = wkprevval;
        delay = 0.2;
    }
    Motion::value(gameObject(), {{"name", Trail},
                                 {"from", 0.0},
                                 {"to", 1.0},
                                 {"time", 0.3},
                                 {"delay", delay},
                                 {"easetype", "Linear"},
                                 {"onupdate", "updateDamageGauge"},
                                 {"oncomplete", "completeDamageGauge"}});
    return true;
}
void BattleHpGaugeBarComponent::setZero() {
    frontGauge->value(0);
    if (damageGauge) damageGauge->value(part(prevval));
}
void BattleHpGaugeBarComponent::updateNomalGauge(int64_t value) {
    float fraction = part(value);
    frontGauge->value(fraction);
    // The sprite changes at a tenth or less, so at 100 of 1000 but not at 101.
    if (frontSprite) frontSprite->spriteName(fraction <= 0.1f ? "playerhp_3" : "playerhp_1");
}
void BattleHpGaugeBarComponent::updateDamageGauge(float fraction) {
    // Halfway from 1000 to 600 this gives 1000 - 200 = 800. It works upwards too, when HP was
    // healed.
    wkprevval = prevval + int64_t(double(nowval - prevval) * double(std::clamp(fraction, 0.0f, 1.0f)));
    if (damageGauge) damageGauge->value(part(wkprevval));
}
void BattleHpGaugeBarComponent::completeDamageGauge() {
    prevval = wkprevval = nowval;
    if (damageGauge) damageGauge->value(part(nowval));
}
}
