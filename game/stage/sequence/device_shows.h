#pragma once
// What a treasure device shows: the record's blows and blessings, people who cut in, effects and their clips.
#include "game/stage/director/battle_cut_ins.h"
#include "game/stage/sequence/device_event.h"

namespace engine {
class ClipPlayer;
}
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
    void AddHasAllEffectIds(std::vector<int32_t>& effectIdList) const; // that have to stand ready
    void fire() override;
    COMPONENT(USVDRActorBattleActionEvent)
};

// ---- people who come before the battlefield: who plays the device, unless it says somebody else
class USVDRPlayCutInBase : public DeviceEvent {
public:
    int32_t svtId = 0, limitCount = -1; // whom, and which of his pictures; -1: as he looks now
    Face::Type faceType = Face::Type::NORMAL;
    int32_t cutInType = 0; // from which side he comes
    using Figure = BattleCutIns::DeviceFigure;
    virtual Figure figure();
    void fire() override;
    COMPONENT(USVDRPlayCutInBase)

protected:
    // What is left out is as he looks now.
    Figure filled(int32_t svtId, int32_t image, Face::Type face) const;

private:
    Task showWhenThere(Figure wanted);
    void show();
};
class USVDRPlayStandardCutInEvent : public USVDRPlayCutInBase {
public:
    COMPONENT(USVDRPlayStandardCutInEvent)
};
// Entries are "weight:face:servant:picture"; what is left out is as usual.
class USVDRPlayStandardCutInRandom : public USVDRPlayCutInBase {
public:
    std::string cutInDataList, syncPlayGroup;
    bool isSyncVoice = false; // the place in the list that the group's line has
    Figure figure() override;
    COMPONENT(USVDRPlayStandardCutInRandom)

private:
    std::optional<Figure> chosen_;
};
class USVDRPlayStandardCutInLimitCount : public USVDRPlayCutInBase { // "2=100:ANGRY,3=50:CRY,3=50:SAD": by his stage
public:
    std::string overwriteArray;
    Figure figure() override;
    COMPONENT(USVDRPlayStandardCutInLimitCount)

private:
    std::optional<Figure> chosen_;
};

// ---- effects
class USVDRInitUltimar : public DeviceEvent { // hides what its object keeps for later
public:
    void fire() override;
    COMPONENT(USVDRInitUltimar)
};
// Shows the track's object, with all clips and particles that it has, until the device ends. The clips follow the
// device's time; those that loop go on after the event.
class USVDRPlayEffectEvent : public DeviceEvent {
public:
    void fire() override;
    void process(float time) override;
    void end() override;
    COMPONENT(USVDRPlayEffectEvent)

protected:
    virtual std::string clipOf(const ClipPlayer&) const { return {}; } // empty: its usual one
    virtual bool isMeant(const ClipPlayer&) const { return true; }
    virtual float moment(float time) const { return time; } // of the clips, so long after the event began
    virtual bool hasParts() const { return true; }
    float show(GameObject& object); // gives how long it lasts
    std::vector<Ptr<ClipPlayer>> playing_;
};
// One for each whom it means, until the event's end; without a length, as long as its clips and particles last.
class USVDRCreateEffectEvent : public USVDRPlayEffectEvent {
public:
    enum class EffectCategory : int32_t { ServantUltimar, Servant, Weapon, Common };
    EffectCategory category = EffectCategory::ServantUltimar;
    std::string groupId;    // of another entry than the device's own
    std::string effectName; // of that entry, else of the battle's
    EffectTarget target = EffectTarget::Actor;
    Vec3 offsetPosition{}, offsetRotation{};
    bool sideflip = false; // on an enemy it is turned round
    bool isParent = false; // it goes with him
    void fire() override;
    COMPONENT(USVDRCreateEffectEvent)

private:
    GameObject* seed() const;
};
class USVDRPlayCutInEvent : public USVDRPlayEffectEvent { // one of the device's own, "/CutIns/NAME"
public:
    std::string cutInName;
    void fire() override;
    COMPONENT(USVDRPlayCutInEvent)
};
class USVDRPlayAnimationEvent : public USVDRPlayEffectEvent {
public:
    std::string AnimationName;                          // empty: the usual clip
    bool AddLevelNumber = false, AddBattleSide = false; // "NAME_2_enemy": for his stage, for his side
    bool UseChildAnimation = true;
    std::string BattleSidePlayer = "_player", BattleSideEnemy = "_enemy";
    bool Force30Fps = false; // poses stand on a grid of 30 a second, as models do
    COMPONENT(USVDRPlayAnimationEvent)

protected:
    std::string clipOf(const ClipPlayer& clips) const override;
    float moment(float time) const override;
    bool hasParts() const override { return UseChildAnimation; }
};
class USVDRPlayAnimationEventEx : public USVDRPlayAnimationEvent {
public:
    std::string nonTargetName; // parts below such an object rest
    COMPONENT(USVDRPlayAnimationEventEx)

protected:
    bool isMeant(const ClipPlayer& clips) const override;
};
class USVDRPlayAnimationEventWithSpecifiedTime : public USVDRPlayAnimationEvent {
public:
    bool Looping = false; // until the device ends
    float startTime = 0, stopTime = 0;
    void fire() override;
    COMPONENT(USVDRPlayAnimationEventWithSpecifiedTime)

protected:
    float moment(float time) const override { return USVDRPlayAnimationEvent::moment(startTime + time); }
};
class USVDRTargetEffectSwitchEvent : public DeviceEvent { // what hangs on those whom the record touches
public:
    enum class EffectSwitch : int32_t { Off, On };
    enum class SwitchType : int32_t { SwitchActive, SwitchParticle };
    EffectSwitch effectSwitch = EffectSwitch::Off;
    SwitchType switchType = SwitchType::SwitchActive;
    void fire() override;
    COMPONENT(USVDRTargetEffectSwitchEvent)
};
// Shows one thing when a function of the record has missed, and another when it hasn't. After a miss nothing else of
// its track happens.
class USVDRSwitchNodesWhenMiss : public DeviceEvent {
public:
    std::string functionlist; // "1,3"
    bool switchingFlg = false, noBuffFlg = false;
    void fire() override;
    COMPONENT(USVDRSwitchNodesWhenMiss)
};
}
