#pragma once
// What people do during a treasure device: they move, change, are coloured, hidden, turned and placed.
#include "engine/scene/clip_player.h"
#include "game/stage/sequence/device_event.h"

namespace engine {
class Material;
}
namespace game {
class BattleFBXComponent;

// ---- their clips
class USVDRChrPlayAnimEvent : public DeviceEvent { // whom the track is bound to
public:
    std::string animationName;
    WrapMode wrapMode = WrapMode::Once;
    float playbackSpeed = 1;
    std::string startEvent,
        stopEvent; // marks of the clip: only what lies between them is seen, and the last pose stays
    float startTime = 0, stopTime = 0; // instead of marks, in seconds; 0: the clip's end
    void fire() override;
    void pause() override; // who moves stands still when the device does
    void resume() override;
    COMPONENT(USVDRChrPlayAnimEvent)

protected:
    virtual Objects whom() const { return target() ? Objects{target()} : Objects{}; }
    virtual bool goesOn() const { return false; } // from the time at which the clip before stands

private:
    std::vector<std::pair<Ptr<BattleFBXComponent>, float>> paused_; // with their speeds
};
class USVDRUpdateChrAnimEvent : public USVDRChrPlayAnimEvent {
    COMPONENT(USVDRUpdateChrAnimEvent)
protected:
    bool goesOn() const override { return true; }
};
class USVDRPlayTargetAnimationEvent : public USVDRChrPlayAnimEvent {
public:
    EffectTarget target = EffectTarget::Target;
    COMPONENT(USVDRPlayTargetAnimationEvent)

protected:
    Objects whom() const override { return targets(target); }
};
class USVDRChrBulrEvent : public DeviceEvent { // whether who moves trails copies behind him, and how far
public:
    enum class MODE : int32_t { BULR_VALID, BULR_LAG };
    MODE actionMode = MODE::BULR_VALID;
    bool inputValidValue = true;
    int32_t inputLagValue = 5; // steps
    void fire() override;
    COMPONENT(USVDRChrBulrEvent)
};
class USVDRActorTimeScale : public DeviceEvent { // how fast its clips run
public:
    float actorTimeScale = 1;
    void fire() override;
    COMPONENT(USVDRActorTimeScale)
};

// ---- their looks
class USVDRChangeLimitCountEvent : public DeviceEvent { // another stage; -1: its own
public:
    int32_t limitCount = -1;
    void fire() override;
    COMPONENT(USVDRChangeLimitCountEvent)

protected:
    virtual std::optional<int32_t> wanted(const BattleActorControl&) const { return limitCount; } // none: as it is
};
class USVDRChangeLimitCount2Event : public USVDRChangeLimitCountEvent { // one for each of its stages
public:
    std::string limitCountList; // "0,0,2,2,3"
    COMPONENT(USVDRChangeLimitCount2Event)

protected:
    std::optional<int32_t> wanted(const BattleActorControl& actor) const override;
};
class USVDRSetModelEvolutionEvent : public DeviceEvent { // of something with parts for stages, "hat_level_1_2"
public:
    int32_t setEvolutionLevel = -1; // -1: that of who plays the device
    void fire() override;
    COMPONENT(USVDRSetModelEvolutionEvent)
};
class SideEvent : public CurveEvent { // about one side, or an object anywhere
public:
    ChangeTarget target = ChangeTarget::Actor;
    std::string otherHierarchyPath;
    COMPONENT(SideEvent)

protected:
    Objects whom() const { return side(target, otherHierarchyPath); }
};
class USVDRChrAlphaChangeEvent : public SideEvent {
public:
    Curve alphaCurve;
    void fire() override;
    COMPONENT(USVDRChrAlphaChangeEvent)

protected:
    const Curve& curve() const override { return alphaCurve; }
    void apply(float value) override;

private:
    std::vector<Ptr<Renderer>> faderRenderers;
};
class USVDRChrColorChangeEvent : public SideEvent {
public:
    Curve fadeCurve;
    Colour fadeColour{1};
    void fire() override;
    COMPONENT(USVDRChrColorChangeEvent)

protected:
    const Curve& curve() const override { return fadeCurve; }
    void apply(float value) override;

private:
    struct Painted {
        Ptr<Material> material;
        Colour colour, added;
    };
    std::vector<Painted> painted_;
};
class USVDRChrDispChangeEvent : public DeviceEvent { // shown or hidden until the device ends
public:
    ChangeTarget target = ChangeTarget::Actor;
    bool IsDisp = false;
    void fire() override;
    COMPONENT(USVDRChrDispChangeEvent)
};
class USVDRChrShadowColorSetEvent : public DeviceEvent {
public:
    Colour shadowColour{0, 0, 0, 1};
    bool resetColor = false;
    ChangeTarget target = ChangeTarget::Actor;
    void fire() override;
    COMPONENT(USVDRChrShadowColorSetEvent)
};
class USVDRActorDeadEffectEvent : public DeviceEvent { // it dissolves from its feet, and is there again afterwards
public:
    float deadDeleteTime = 1.5f;
    void fire() override;
    void process(float time) override;
    void end() override;
    COMPONENT(USVDRActorDeadEffectEvent)
};
class USVDRChangeShaderProperty : public CurveEvent {
public:
    enum class PropertyType : int32_t { Float, Int };
    PropertyType type = PropertyType::Float;
    std::string targetMeshWord, propertyName; // of the first part with that word in its name
    Curve valueCurve;
    void fire() override;
    COMPONENT(USVDRChangeShaderProperty)

protected:
    const Curve& curve() const override { return valueCurve; }
    float most() const override { return type == PropertyType::Float ? 1 : float(INT32_MAX); }
    void apply(float value) override;

private:
    Ptr<Renderer> targetMesh;
};
class USVDRReserveFlipEvent : public DeviceEvent { // lettering that reads well from either side
public:
    std::string NodeName;
    Vec2 PlayerTiling{1}, PlayerOffset{0}, EnemyTiling{1}, EnemyOffset{0};
    void fire() override;
    COMPONENT(USVDRReserveFlipEvent)
};

// ---- how they stand
class USVDRChrToggleBillboardEvent : public DeviceEvent { // whether it keeps turning to the camera
public:
    bool isEnabled_ = false, enableRotationZ = false;
    void fire() override;
    COMPONENT(USVDRChrToggleBillboardEvent)
};
class USVDRActorUpdateScale : public DeviceEvent {
public:
    enum class UpdateType : int32_t { RATIO, OVERWRITE };
    UpdateType type = UpdateType::RATIO;
    float value = 1;
    void fire() override;
    COMPONENT(USVDRActorUpdateScale)
};
// It turns about one of its nodes instead of its feet: whatever turns it meanwhile turns it so.
//
// A model may have the node once for some of its stages, "en_Head_1_2", and of several copies, "en_Head 2", the one
// with the highest number counts.
class USVDRActorAxisRotation : public DeviceEvent {
public:
    std::string axisDataList; // "seconds:node,seconds:node:low:_ending": from then on; nodes with an ending go first
    float lowerLimitPosY = 0; // a "low" one that lies above this by more than the range is brought down to it
    float lowerAcceptableRangeY = 0;
    void fire() override;
    void process(float time) override;
    COMPONENT(USVDRActorAxisRotation)

private:
    struct Axis {
        float time;
        std::string node;
        bool isLow;
        std::vector<std::string> endings;
    };
    void turnAbout(const Axis& axis);
    GameObject* nodeOf(const Axis& axis) const;
    std::vector<Axis> axes_;
    Ptr<GameObject> model_;
    Vec3 home_{};
};
class USVDRResetCharacterPositionEvent : public DeviceEvent { // back in line, or one alone in the middle
public:
    enum class CharacterPosition : int32_t { ResetAll, ResetPlayers, ResetEnemies };
    CharacterPosition positionInfo = CharacterPosition::ResetAll;
    void fire() override;
    COMPONENT(USVDRResetCharacterPositionEvent)
};
class USVDRObjectFlip : public DeviceEvent {
public:
    enum class VDRFlipTarget : int32_t { None, X, Y, X_Y, Z, X_Z, Y_Z, X_Y_Z }; // axes, as bits
    VDRFlipTarget rotationTarget = VDRFlipTarget::None, scaleTarget = VDRFlipTarget::None;
    void fire() override;
    COMPONENT(USVDRObjectFlip)
};
class USVDRCheckPlayerTypeFlip : public USVDRObjectFlip { // only for a device of that side
public:
    enum class VDRFlipPlayerType : int32_t { None, Player, Enemy };
    VDRFlipPlayerType execPlayerType = VDRFlipPlayerType::None;
    bool isTreasureExecSide = true; // else the other side's
    void fire() override;
    COMPONENT(USVDRCheckPlayerTypeFlip)
};
class USVDRObjectRotation : public DeviceEvent {
public:
    Vec3 beforeEuler{}, afterEuler{}; // an axis with 0 stays as it is
    Curve raitoCurve;                 // of the event's length
    void fire() override;
    void process(float time) override;
    COMPONENT(USVDRObjectRotation)

private:
    Vec3 from_{}, to_{};
};

// ---- what hangs on whom
class USVDRAttachToParentEvent : public DeviceEvent {
public:
    enum class VDRTarget : int32_t {
        ActorObject,
        EnemyObject,
        Zero,
        Camera,
        Actor1,
        Actor2,
        Actor3,
        Actor4,
        Actor5,
        Actor6,
        Node
    };
    VDRTarget target = VDRTarget::ActorObject;
    std::string parentObjectName; // for a Node: "effect/part", or with inActor a part of his model
    std::string nodeName;         // of what was found
    bool flipEffect = false;      // follows the node and takes no part in its mirroring
    bool autoDetach = false;      // at the event's end, else at the device's
    bool inActor = false;
    Vec3 tposition{}, trotation{}, tscale{1};
    void fire() override;
    COMPONENT(USVDRAttachToParentEvent)

private:
    GameObject* whom() const;
};
class USVDRDetachEvent : public DeviceEvent { // it stays where it is and follows nobody
public:
    void fire() override;
    COMPONENT(USVDRDetachEvent)
};
}
