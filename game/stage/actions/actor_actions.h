#pragma once
// Steps that move an actor and play its clips and its treasure device, and that ask how it stands.
#include "game/stage/actions/stage_action.h"
#include "game/stage/actors/battle_actor_control.h"

namespace game {
class ActorAction : public StageAction { // of one actor; the names of its field differ
public:
    Bound<BattleActorControl*> actorObject;
    COMPONENT(ActorAction)

protected:
    void act() final;
    virtual void act(BattleActorControl&) {}
    virtual void actWithout() {}
};

// ---- what it does
class VDRActorAnimation : public ActorAction {
public:
    std::string animationname;              // its common name
    Bound<std::string> starttag, sendEvent; // the event that its machine gets at the clip's end
    Bound<bool> endAnimationCall;           // which is "END_ANIMATION" then
    void act(BattleActorControl& actor) override;
    COMPONENT(VDRActorAnimation)
};
class VDRActorMotion : public ActorAction {
public:
    enum class MOTION : int32_t { NONE, JUMP, STEP, BACKSTEP, DASHATTACK, STEP_WAIT, TREASURE_ARMS, CANCEL };
    Bound<GameObject*> targetObject;
    BattleActorControl::POS position = BattleActorControl::POS::FRONT; // where beside the target it ends
    MOTION motion = MOTION::NONE;
    float moveTime = 0.3f;                  // of TREASURE_ARMS
    Bound<std::string> sendEvent;           // its machine gets it when it is there,
    Bound<GameObject*> sendEventCallObject; // or this object's operation
    Bound<std::string> sendEventCallMethod;
    void act(BattleActorControl& actor) override;
    COMPONENT(VDRActorMotion)
};
class VDRActorLogic : public ActorAction {
public:
    enum class LOGIC : int32_t {
        NONE,
        END_FINISH,
        ON_SKIP_VOICE,
        OFF_SKIP_VOICE,
        DROP_ITEM,
        ON_DRESS,
        OFF_DRESS,
        LOAD_CALL
    };
    LOGIC logic = LOGIC::NONE;
    void act(BattleActorControl& actor) override;
    COMPONENT(VDRActorLogic)
};
class VDRActorSetStepFlg : public StageAction {
public:
    Bound<BattleActorControl*> actObject;
    Bound<bool> stepFlg;
    void act() override;
    COMPONENT(VDRActorSetStepFlg)
};

// Plays its treasure device and is done when that has ended.
class VDRActorUltimarc : public Action {
public:
    Bound<BattleActorControl*> actorObject;
    Bound<GameObject*> battlePerformance; // without an actor: the first of its party, or with a tag of the enemies
    Bound<int32_t> tagValue;
    bool whiteInFlg = true;
    void enter() override;
    COMPONENT(VDRActorUltimarc)
};

// ---- how it stands
class VDRActorCheck : public ActorAction {
public:
    enum class CHECK : int32_t {
        NONE,
        PREVATTACK_ME,
        NEXTATTACK_ME,
        ISPLAYER,
        ISENEMY,
        STEP_IN,
        ISSHADOW,
        ISMONSTER,
        ISDEAD
    };
    CHECK check = CHECK::NONE;
    Bound<std::string> TrueEvent, FalseEvent;
    void act(BattleActorControl& actor) override;
    void actWithout() override;
    COMPONENT(VDRActorCheck)

private:
    bool holds(const BattleActorControl& actor) const;
};
class VDRActorCheckStepFlg : public StageAction {
public:
    Bound<BattleActorControl*> actObject;
    Bound<std::string> TrueEvent, FalseEvent;
    void act() override;
    COMPONENT(VDRActorCheckStepFlg)
};
}
