#pragma once
// What a treasure device shows over the whole battlefield: the record's blows and blessings, its owner's cut-in,
// flashes, views and effects.
#include "game/stage/sequence/device_event.h"

namespace game {
// One outcome of the record that plays. Without a record there is none: the device is only to be looked at.
class USVDRActorBattleActionEvent : public DeviceEvent {
public:
    enum class ActionType : int32_t { Damage, BuffDebuff, Heal, DamageVoice, SilentDead, SelfDead };
    int32_t startValue = 0, countValue = 1; // which hits; more than there are: the rest
    ActionType actionType = ActionType::Damage;
    bool isRandomDamagePosition = true, isNoDamageMotion = false;
    Vec3 damageNumberOffset{}, popupOffset{};
    int32_t effectId = -1, criticalEffectId = -1, functionIndex = -1;
    std::string attachNodeName = "en_waist";
    void fire() override;
    COMPONENT(USVDRActorBattleActionEvent)
};
class USVDRPlayStandardCutInEvent : public DeviceEvent { // its owner, with the device's name
public:
    void fire() override;
    void end() override;
    void stop() override { end(); }
    COMPONENT(USVDRPlayStandardCutInEvent)
};
class USVDRFadeEvent : public CurveEvent {
public:
    Curve fadeCurve;
    Colour fadeColour{1};
    void stop() override { apply(0); }
    COMPONENT(USVDRFadeEvent)

protected:
    const Curve& curve() const override { return fadeCurve; }
    void apply(float value) override;
};
class USVDRSetCameraEvent : public DeviceEvent {
public:
    enum class CameraPosition : int32_t { Players, Enemies, PlayerNp, EnemyNp, All }; // seen from the player's side
    CameraPosition camPosition = CameraPosition::All;
    void fire() override;
    COMPONENT(USVDRSetCameraEvent)
};
class USVDRShakeCameraEvent : public DeviceEvent {
public:
    float verticalShakeSize = 1, horizontalShakeSize = 1; // hundredths of a unit
    void process(float time) override;
    void end() override;
    void stop() override { end(); }
    COMPONENT(USVDRShakeCameraEvent)

private:
    void place(Vec3 offset);
    Vec3 offset_{};
};
class USVDRCreateEffectEvent : public DeviceEvent { // one for each whom it means, until the event's end
public:
    std::string effectName; // of the device's own effects, else of the battle's
    EffectTarget target = EffectTarget::Actor;
    Vec3 offsetPosition{}, offsetRotation{};
    void fire() override;
    void end() override;
    void stop() override { end(); }
    void undo() override { end(); }
    COMPONENT(USVDRCreateEffectEvent)

private:
    std::vector<Ptr<GameObject>> made_;
};
class USVDRPlayAudioEvent : public DeviceEvent {
public:
    std::string soundId; // of the battle's sounds
    void fire() override;
    COMPONENT(USVDRPlayAudioEvent)
};
}
