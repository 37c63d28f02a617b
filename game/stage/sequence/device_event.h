#pragma once
// The base of what happens during a treasure device. An event lies below a track and acts on the track's object:
//
//     dark USVDRFadeEvent at=1.4 fadeCurve=0,0/0.2,1/0.4,0
//
// They fire by their time, also when the play head jumps over them. What one changes on the battle it takes back
// itself: fire() says how, for the event's end or for the device's. So a device that was skipped, stopped or failed
// leaves the battle as it was.
//
// The rules that many share stand here: whom an event means, and curves that run while it lasts.
#include "engine/core/curve.h"
#include "engine/scene/timeline.h"
#include "game/common/base_mono_behaviour.h"

namespace engine {
class Renderer;
}
namespace game {
class BattleActionData;
class BattleActorControl;
class BattlePerformance;
class BattleSequenceManager;
class VDRSequenceManager;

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

    virtual void prepare() {} // when its track is bound, before anything plays
    void end() override;
    void stop() override;
    void undo() override { DeviceEvent::stop(); }
    COMPONENT(DeviceEvent)

protected:
    using Back = std::function<void()>;
    void untilOver(Back back); // whichever comes first
    void untilDeviceEnds(Back back);

    BattleSequenceManager* player() const;
    VDRSequenceManager* scene() const;
    BattlePerformance* performance() const; // nothing outside a battle
    BattleActorControl* actor() const;      // who plays the device
    Ref<BattleActionData> record() const;   // nothing when the device is only to be looked at
    bool isEnemys() const;
    struct Functions { // of the record: how many were asked about, and how many of their buffs it tells of
        size_t listed = 0, told = 0, missed = 0;
    };
    Functions functions(const std::string& list) const; // "1,3"; none are listed without a record or a proper list
    Objects side(ChangeTarget target, const std::string& otherPath = {}) const; // an enemy's device has them changed
    Objects targets(EffectTarget target) const;                                 // as the record that plays says
    static std::vector<Ptr<Renderer>> renderersOf(const Objects& objects);      // those that are seen

private:
    static void takeBack(std::vector<Back>& changes);
    std::vector<Back> untilOver_, untilDeviceEnds_;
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
