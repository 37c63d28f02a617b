/*
 * Carries out a graph's steps on one actor: clips, moves, small switches, its treasure device, and
 * questions about its state. `ActorAction::act()` resolves the bound actor and hands it to the
 * subclass as a reference, or calls `actWithout()` when there is none. The steps look up the
 * actor's components and pass the work on to them. Questions end in `answer()` with one of two
 * events, while the treasure device holds its state until a callback finishes it.
 */
#include "game/stage/actions/actor_actions.h"
#include "game/stage/actors/actor_death.h"
#include "game/stage/actors/actor_looks.h"
#include "game/stage/actors/actor_motions.h"
#include "game/stage/actors/actor_swaps.h"
#include "game/stage/actors/actor_voice.h"
#include "game/stage/director/battle_actors.h"
#include "game/stage/director/battle_performance.h"

namespace game {
FIELDS(ActorAction, actorObject)
FIELDS(VDRActorAnimation, animationname, starttag, sendEvent, endAnimationCall)
FIELDS(VDRActorMotion, targetObject, position, motion, moveTime, sendEvent, sendEventCallObject, sendEventCallMethod)
FIELDS(VDRActorLogic, logic)
FIELDS(VDRActorSetStepFlg, actObject, stepFlg)
FIELDS(VDRActorUltimarc, actorObject, battlePerformance, tagValue, whiteInFlg)
FIELDS(VDRActorCheck, check, TrueEvent, FalseEvent)
FIELDS(VDRActorCheckStepFlg, actObject, TrueEvent, FalseEvent)

void ActorAction::act() {
    auto actor = actorObject.get();
    actor ? act(*actor) : actWithout();
}

// ---- what it does
void VDRActorAnimation::act(BattleActorControl& actor) {
    auto& motions = *actor.get<ActorMotions>();
    // Only "spell" is checked: an actor without that clip plays "attack_a" instead. Other names go
    // through as they stand.
    bool isMissing = animationname == "spell" && !motions.checkAnimation(animationname);
    // `endAnimationCall` wins over `sendEvent`, so an event named there is dropped when the flag
    // is set.
    motions.playCallAnimation(isMissing ? "attack_a" : animationname,
                              endAnimationCall.get() ? "END_ANIMATION" : sendEvent.get(), starttag.get());
}
// Parts of a larger one stay in its body.
void VDRActorMotion::act(BattleActorControl& actor) {
    if (actor.isPartOfAnother()) return;
    auto& motions = *actor.get<ActorMotions>();
    ActorMotions::Move move{.target = targetObject.get(),
                            .pos = position,
                            .pmevent = sendEvent.get(),
                            .sendEventCallObject = sendEventCallObject.get(),
                            .sendEventCallMethod = sendEventCallMethod.get()};
    switch (motion) {
    // A jump has a fixed height of 3 and a time of 0.3; `moveTime` counts for TREASURE_ARMS alone,
    // and the steps keep the defaults of `Move`.
    case MOTION::JUMP:
        move.hight = 3;
        move.time = 0.3f;
        return motions.motion_Jump(move);
    case MOTION::STEP: return motions.motion_Step(move);
    case MOTION::BACKSTEP: return motions.motion_BackStep(move);
    case MOTION::STEP_WAIT: return motions.motion_StepWait(move);
    case MOTION::TREASURE_ARMS: move.time = moveTime; return motions.motion_TreasureArms(move);
    case MOTION::CANCEL: return motions.motion_Cancel();
    case MOTION::NONE:
    case MOTION::DASHATTACK: return;
    }
}
void VDRActorLogic::act(BattleActorControl& actor) {
    switch (logic) {
    case LOGIC::NONE: return;
    // The name is that of the object this machine runs on, which need not be the actor's.
    case LOGIC::END_FINISH: return actor.get<ActorMotions>()->finishMotion(machine().gameObject().name());
    case LOGIC::ON_SKIP_VOICE: return actor.get<ActorVoice>()->onTouchEvent();
    case LOGIC::OFF_SKIP_VOICE: return actor.get<ActorVoice>()->offTouchEvent();
    case LOGIC::DROP_ITEM: return actor.get<ActorDeath>()->startDropItem(false);
    case LOGIC::ON_DRESS: return actor.get<ActorSwaps>()->loadDressServant(true);
    case LOGIC::OFF_DRESS: return actor.get<ActorSwaps>()->loadDressServant(false);
    case LOGIC::LOAD_CALL: return actor.get<ActorSwaps>()->callServant();
    }
}
void VDRActorSetStepFlg::act() {
    if (auto actor = actObject.get()) actor->get<ActorMotions>()->setStepFlg(stepFlg.get());
}
void VDRActorUltimarc::enter() {
    auto actor = actorObject.get();
    auto director = battlePerformance.get();
    // A bound actor wins; the director is asked only without one. Place 0 may be empty, which
    // leaves `actor` null and ends the step below.
    if (auto actors = !actor && director ? director->get<BattleActors>() : nullptr) {
        auto first = actors->getServantObjectFromIndex(0, tagValue.get() != 0);
        actor = first ? first->get<BattleActorControl>() : nullptr;
    }
    if (!actor) return finish();
    try {
        // The callback can come after the machine has gone, so it tests `machine` before it
        // touches `this`.
        actor->get<ActorSwaps>()->startUltimar(
            [this, machine = Ptr<StateMachine>(&machine())] {
                if (machine) finish();
            },
            whiteInFlg);
    } catch (...) {
        // Without this the state could wait for a callback that doesn't come; the error still goes
        // on to the caller.
        finish();
        throw;
    }
}

// ---- how it stands
bool VDRActorCheck::holds(const BattleActorControl& actor) const {
    // NONE holds, and so does a number outside the enum, through the last line.
    switch (check) {
    case CHECK::NONE: return true;
    case CHECK::PREVATTACK_ME: return actor.get<ActorMotions>()->checkPrevAttackMe();
    case CHECK::NEXTATTACK_ME: return false; // no record tells what comes after it
    case CHECK::ISPLAYER: return !actor.IsEnemy();
    case CHECK::ISENEMY: return actor.IsEnemy();
    case CHECK::STEP_IN: return actor.get<ActorMotions>()->checkStepIn();
    case CHECK::ISSHADOW: return actor.get<ActorLooks>()->isShadowServant();
    case CHECK::ISMONSTER: return actor.isMonsterServant();
    case CHECK::ISDEAD: return actor.BattleSvtData()->isDead();
    }
    return true;
}
void VDRActorCheck::act(BattleActorControl& actor) { answer(holds(actor) ? TrueEvent.get() : FalseEvent.get()); }
// No actor counts as yes here, whatever `check` asks; `VDRActorCheckStepFlg` answers no in that
// case.
void VDRActorCheck::actWithout() { answer(TrueEvent.get()); }
void VDRActorCheckStepFlg::act() {
    auto actor = actObject.get();
    answer(actor && actor->get<ActorMotions>()->checkStepFlg() ? TrueEvent.get() : FalseEvent.get());
}
}
