#pragma once
// The base of what happens during a treasure device. An event lies below a track and acts on the track's object:
//
//     dark USVDRFadeEvent at=1.4 fadeCurve=0,0/0.2,1/0.4,0
//
// They fire by their time, also when the play head jumps over them, and their end always comes. The rules that many
// share stand here: whom an event means, and curves that run while it lasts.
#include "engine/core/curve.h"
#include "engine/scene/timeline.h"
#include "game/common/base_mono_behaviour.h"

namespace game {
class BattleActorControl;
class BattlePerformance;
class BattleSequenceManager;

class DeviceEvent : public TimelineEvent {
public:
    enum class ChangeTarget : int32_t { Actor, PlayerSide, EnemySide, All, Other };
    enum class EffectTarget : int32_t {
        Actor,
        Target,
        DamageTagets,
        BuffTargets,
        DebuffTargets,
        PlayerParty,
        EnemyParty,
        All
    };
    using Objects = std::vector<GameObject*>;
    static constexpr float FPS = 30;
    static float snapped(float seconds) { return std::floor(seconds * FPS + 1e-4f) / FPS; } // to whole frames
    COMPONENT(DeviceEvent)

protected:
    BattleSequenceManager* player() const;
    BattlePerformance* performance() const;     // nothing outside a battle
    BattleActorControl* actor() const;          // who plays the device
    Objects side(ChangeTarget target) const;    // an enemy's device has the sides changed
    Objects targets(EffectTarget target) const; // as the record that plays says
};

// An event whose value follows a curve: the curve's last time is its length, and its last value stays.
class CurveEvent : public DeviceEvent {
public:
    void fire() override;
    void process(float time) override;
    void end() override;
    COMPONENT(CurveEvent)

protected:
    virtual const Curve& curve() const = 0;
    virtual void apply(float value) = 0;
    virtual float most() const { return 1; } // values go from 0 to this
};
}
