#pragma once
// An HP bar. The front jumps to the new value; a second bar behind it follows a moment later, so a hit leaves a trail.
#include "game/common/base_mono_behaviour.h"

namespace engine {
class ProgressBar;
class Sprite;
}
namespace game {
class BattleHpGaugeBarComponent : public Component {
public:
    Wired<ProgressBar> frontGauge;
    Ptr<Sprite> frontSprite; // turns red when little is left
    Ptr<ProgressBar> damageGauge;

    void setInitValue(int64_t now, int64_t max);          // at once
    bool setValue(int64_t now, int64_t max);              // with the trail; false: nothing is new
    void setZero();                                       // empty at once; the trail stays
    void updateNomalGauge(int64_t value);                 // the front alone
    void updateDamageGauge(float fraction);               // the trail, on its way from the last value to this one
    void completeDamageGauge();                           // it has arrived
    bool isMoving() const;                                // the trail
    float shown() const { return part(int64_t(nowval)); } // 0 to 1
    COMPONENT(BattleHpGaugeBarComponent)

private:
    float part(int64_t value) const;
    int64_t wkprevval = 0, prevval = 0, nowval = 0, maxval = 0;
};
}
