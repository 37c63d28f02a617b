// Small orders to an actor, or to all of a side: how it stands, whether it is seen, what is shown of it. Graphs alone
// name these steps.
#include "engine/core/world.h"
#include "engine/scene/clip.h"
#include "game/battle/battle_logic.h"
#include "game/effect/bill_board.h"
#include "game/masterdata/script.h"
#include "game/stage/actions/actor_actions.h"
#include "game/stage/actors/actor_death.h"
#include "game/stage/actors/actor_looks.h"
#include "game/stage/actors/actor_motions.h"
#include "game/stage/actors/battle_fbx_component.h"
#include "game/stage/director/battle_actors.h"
#include "game/stage/director/battle_cut_ins.h"
#include "game/stage/director/battle_performance.h"
#include "game/stage/panels/battle_information_component.h"
#include "game/stage/panels/battle_performance_status.h"

namespace game {
// ---- what it does
struct VDRActorSystemLogic : ActorAction {
    enum class LOGIC : int32_t { NONE, ON_SKIP_DEAD, OFF_SKIP_DEAD };
    LOGIC logic = LOGIC::NONE;
    void act(BattleActorControl& actor) override {
        if (logic == LOGIC::ON_SKIP_DEAD) actor.get<ActorDeath>()->onTouchSkipDeadEvent();
        if (logic == LOGIC::OFF_SKIP_DEAD) actor.get<ActorDeath>()->offTouchSkipDeadEvent();
    }
    COMPONENT(VDRActorSystemLogic)
};
FIELDS(VDRActorSystemLogic, logic)

struct VDRActorSendEvent : ActorAction {
    Bound<std::string> sendEvent;
    void act(BattleActorControl& actor) override { actor.get<ActorMotions>()->sendEventFSM(sendEvent.get()); }
    COMPONENT(VDRActorSendEvent)
};
FIELDS(VDRActorSendEvent, sendEvent)

struct VDRActorTimeScale : ActorAction {
    Bound<float> timescale;
    void act(BattleActorControl& actor) override { actor.get<ActorMotions>()->setTimeScale(timescale.get()); }
    COMPONENT(VDRActorTimeScale)
};
FIELDS(VDRActorTimeScale, timescale)

struct VDRActorDeadEffect : Action { // its state is left by an event
    Bound<BattleActorControl*> targetObject;
    void enter() override {
        if (auto actor = targetObject.get()) actor->get<ActorDeath>()->startDeadEffect();
    }
    COMPONENT(VDRActorDeadEffect)
};
FIELDS(VDRActorDeadEffect, targetObject)

struct VDRActorWaitDeadEffect : StageAction {
    Bound<BattleActorControl*> targetObject;
    void act() override {
        if (auto actor = targetObject.get()) actor->get<ActorDeath>()->startWaitDeadEffect();
    }
    COMPONENT(VDRActorWaitDeadEffect)
};
FIELDS(VDRActorWaitDeadEffect, targetObject)

struct VDRActorDelete : ActorAction { // it has fallen for good, and its place is free
    Bound<BattlePerformance*> performanceObject;
    // Takes a fallen actor off the field: the model is hidden, the combatant marked dead, its
    // place released and its status cleared. The place is looked up before all that, so without
    // one nothing is touched.
    void act(BattleActorControl& actor) override {
        auto director = performanceObject.get();
        auto combatant = actor.BattleSvtData();
        // -1 stands for a missing director and joins the case of an actor that has no place, so
        // one test covers both.
        int32_t slot = director ? director->data->getServantIndex(actor.IsEnemy(), actor.uniqueID()) : -1;
        if (slot < 0) return;
        actor.get<ActorLooks>()->invisibleSvtModel(true);
        combatant->forceDead();
        director->logic->releaseServantAfterDead(slot, combatant);
        actor.IsEnemy() ? director->statusPerf->deleteEnemyStatus(slot)
                        : director->statusPerf->deletePlayerStatus(slot);
    }
    COMPONENT(VDRActorDelete)
};
FIELDS(VDRActorDelete, performanceObject)

// A buff may give its bearer another motion: of `AnotherMotion`, separated by commas, the one with the buff's number.
struct VDRMotionChange : ActorAction {
    Bound<std::string> defaultMotion;
    std::string AnotherMotion;
    // Answers with the buff's own event if the graph knows it, else with `defaultMotion`. Number 3
    // makes "MOTION_BRANCH_3": the list "MOTION_BRANCH_1,MOTION_BRANCH_3" gives that event,
    // "MOTION_BRANCH_1" alone gives the default.
    void act(BattleActorControl& actor) override {
        auto own = "MOTION_BRANCH_" + std::to_string(actor.BattleSvtData()->BuffData()->GetMotionChange());
        auto known = script::split(AnotherMotion, ',');
        // Whole entries are compared, so number 1 doesn't match "MOTION_BRANCH_12".
        answer(std::ranges::find(known, own) == known.end() ? defaultMotion.get() : own);
    }
    COMPONENT(VDRMotionChange)
};
FIELDS(VDRMotionChange, defaultMotion, AnotherMotion)

// Plays a clip between two of its marks, step by step, and waits for the second one.
struct VDRPlayTargetAnimationEvent : Action {
    Bound<BattleActorControl*> actorObject;
    // An empty `startEvent` means time 0 of the clip. An empty `stopEvent` counts as time 0 too,
    // which leaves no stretch to play and ends the step at its first update.
    std::string animationName, startEvent, stopEvent;
    WrapMode wrapMode = WrapMode::ClampForever;
    Bound<std::string> finishEvent;
    bool realTime = false;

    // A missing actor or a clip that can't be played still ends the step with `finishEvent`, so
    // the graph doesn't hang on it.
    void enter() override {
        auto actor = actorObject.get();
        if (!actor) return finish(finishEvent.get());
        auto& fbx = actor->fbxcomponent();
        if (!fbx.playAnimationTimeline(animationName, startEvent, stopEvent)) return finish(finishEvent.get());
        // The wrap mode is set on the clip now playing, so this has to follow the call that starts
        // it.
        fbx.SetWrapMode(fbx.CurrentAnimName(), int32_t(wrapMode));
        from_ = startEvent.empty() ? 0 : fbx.getTagTime(animationName, startEvent);
        // The stretch between the marks: with marks at 0.5 and 1.25 it is 0.75, and `passed_`
        // counts from 0 up to it.
        duration_ = (stopEvent.empty() ? 0 : fbx.getTagTime(animationName, stopEvent)) - from_;
        passed_ = 0;
    }
    void update() override {
        auto actor = actorObject.get();
        passed_ += float(realTime ? world().clock.realDelta : world().clock.delta);
        // Tested before showing, so no moment at or past the stop mark is shown from here. An
        // actor that has gone ends the wait as well.
        if (passed_ >= duration_ || !actor) return finish(finishEvent.get());
        // `passed_` counts from the first mark, so it is shifted by `from_`: 0.25 into a stretch
        // that begins at 0.5 shows the clip at 0.75.
        actor->fbxcomponent().showAt(from_ + passed_);
    }
    COMPONENT(VDRPlayTargetAnimationEvent)

private:
    float from_ = 0, duration_ = 0, passed_ = 0;
};
FIELDS(VDRPlayTargetAnimationEvent, actorObject, animationName, wrapMode, startEvent, stopEvent, finishEvent, realTime)

// Waits until that many of the actors have arrived as there are on the field.
struct VDRActorWaitMotion : Action {
    Bound<BattleActorControl*> actorObject1, actorObject2, actorObject3;
    // The actors are counted once on entry; one that falls later is still waited for.
    void enter() override {
        availCount_ = 0;
        for (auto actor : {actorObject1.get(), actorObject2.get(), actorObject3.get()}) {
            // An actor is left out only when it is both withdrawn and dead: with three bound and
            // one such, two arrivals are enough. Unbound places count for nothing.
            if (actor && !(actor->BattleSvtData()->isWithdraw && actor->BattleSvtData()->isDead())) ++availCount_;
        }
        // They may have arrived already, and then the step ends without waiting for an update.
        update();
    }
    void update() override {
        // The count is kept by the field, not by this step. `VDRActorResetMotionCompleteCount`
        // sets it back; otherwise old arrivals could end a new wait at once.
        auto field = machine().get<BattleFieldMotionComponent>();
        if (field && field->motionCompleteCount() >= availCount_) finish();
    }
    COMPONENT(VDRActorWaitMotion)

private:
    int32_t availCount_ = 0;
};
FIELDS(VDRActorWaitMotion, actorObject1, actorObject2, actorObject3)

struct VDRActorResetMotionCompleteCount : Action { // its state is left by an event
    void enter() override {
        if (auto field = machine().get<BattleFieldMotionComponent>()) field->resetMotionCompleteCount();
    }
    COMPONENT(VDRActorResetMotionCompleteCount)
};
FIELDS(VDRActorResetMotionCompleteCount)

// ---- how it is seen
struct VDRActorSetFlip : ActorAction {
    Bound<bool> isDirLeft;
    void act(BattleActorControl& actor) override { isDirLeft.get() ? actor.setDirLeft() : actor.setDirRight(); }
    COMPONENT(VDRActorSetFlip)
};
FIELDS(VDRActorSetFlip, isDirLeft)

struct VDRActorHideChr : ActorAction {
    Bound<bool> hideFlg; // yes, unless it says otherwise
    void act(BattleActorControl& actor) override {
        // `isSet()` is asked first because an unbound flag means hide. So unset and true hide,
        // false shows.
        actor.get<ActorLooks>()->invisibleSvtModel(!hideFlg.isSet() || hideFlg.get());
    }
    COMPONENT(VDRActorHideChr)
};
FIELDS(VDRActorHideChr, hideFlg)

struct VDRActorChangeDisp : ActorAction {
    Bound<bool> isDisp;
    // The sense is turned round: `invisibleSvtModel` takes true for hidden, `isDisp` has true for
    // shown.
    void act(BattleActorControl& actor) override { actor.get<ActorLooks>()->invisibleSvtModel(!isDisp.get()); }
    COMPONENT(VDRActorChangeDisp)
};
FIELDS(VDRActorChangeDisp, isDisp)

struct VDRActorActiveSwitch : StageAction { // one side, but for those like the actor
    Bound<BattlePerformance*> performance;
    Bound<BattleActorControl*> exculusionActorObj;
    Bound<bool> isEnemySearch, setValue;
    // Without an actor to spare nothing is switched at all. Sparing goes by servant id, so others
    // of that side with the same id keep their state as well, and the spared actor may itself be
    // of either side.
    void act() override {
        auto director = performance.get();
        auto spared = exculusionActorObj.get();
        if (!director || !spared) return;
        for (auto actor : director->get<BattleActors>()->all()) {
            if (actor->IsEnemy() == isEnemySearch.get() && actor->getServantId() != spared->getServantId())
                actor->gameObject().isActive(setValue.get());
        }
    }
    COMPONENT(VDRActorActiveSwitch)
};
FIELDS(VDRActorActiveSwitch, performance, exculusionActorObj, isEnemySearch, setValue)

struct VDRActorSetBillboard : StageAction { // off: it keeps the way it looks now, upright
    Bound<GameObject*> actorObject;
    Bound<bool> isEnabled;
    void act() override {
        auto billBoard = actorObject.get() ? actorObject.get()->get<BillBoard>() : nullptr;
        if (!billBoard) return;
        billBoard->isEnabled(isEnabled.get());
        auto turn = billBoard->gameObject().rotation();
        billBoard->gameObject().eulerAngles({turn.x, 180, turn.z});
    }
    COMPONENT(VDRActorSetBillboard)
};
FIELDS(VDRActorSetBillboard, actorObject, isEnabled)

struct VDRActorChangeLimitCount : ActorAction { // as at another stage: `limit1` when it is shown, or is, at stage 1
    enum class ACT : int32_t { CHANGE, CHANGE_BASE, RESET };
    ACT act_ = ACT::CHANGE;
    Bound<int32_t> limit0, limit1, limit2, limit3, limit4;
    // The actor's stage picks one of five fields, and that field's value is the level the model
    // gets: at stage 2 with `limit2` at 4 it is shown as at 4. RESET reads none of the fields.
    void act(BattleActorControl& actor) override {
        auto& fbx = actor.fbxcomponent();
        if (act_ == ACT::RESET) return fbx.ChangeActorLimitCount();
        // CHANGE goes by `getLimitCount()`, CHANGE_BASE by `getOriginLimitCount()`. A negative
        // stage turns into a huge `size_t` and fails the range test below, as 5 and above do; the
        // model then stays as it is.
        auto stage = size_t(act_ == ACT::CHANGE ? actor.getLimitCount() : actor.getOriginLimitCount());
        std::array limits{&limit0, &limit1, &limit2, &limit3, &limit4};
        if (stage < limits.size()) fbx.SetEvolutionLevel(actor.getServantId(), limits[stage]->get());
    }
    COMPONENT(VDRActorChangeLimitCount)
};
FIELDS(VDRActorChangeLimitCount, act_, limit0, limit1, limit2, limit3, limit4)

struct VDRActorEffectSwitch : ActorAction { // the effects that belong to parts of its model
    std::string targets; // "fire:on, prefabn_glow_level_1:off:node": by a part of its name, or its node's
    Bound<bool> isTargetAll, isActiveAll;
    void act(BattleActorControl& actor) override {
        auto& fbx = actor.fbxcomponent();
        // `isActiveAll` counts only here, and `targets` isn't read then.
        if (isTargetAll.get()) return fbx.SetActiveActorEffectAll(isActiveAll.get());
        split(targets, ',', [&](std::string_view target) {
            // The words are a name, a switch and an optional third: "fire:on" turns on effects by
            // their name, "prefabn_glow_level_1:off:node" turns off those of a node. The third
            // word counts by being there, not by its text. A second word other than "on", or none,
            // means off.
            auto words = script::split(std::string(target), ':');
            bool isOn = words.size() > 1 && words[1] == "on";
            words.size() > 2 ? fbx.SetActiveActorEffectFromNodeName(words[0], isOn)
                             : fbx.SetActiveActorEffectFromEffectName(words[0], isOn);
        });
    }
    COMPONENT(VDRActorEffectSwitch)
};
FIELDS(VDRActorEffectSwitch, targets, isTargetAll, isActiveAll)

struct VDRConnectTemplateNode : ActorAction {
    Bound<std::string> templateNodeName;
    Bound<bool> IsConnect;
    void act(BattleActorControl& actor) override {
        actor.fbxcomponent().SetConnectPrefabNode(templateNodeName.get(), IsConnect.get());
    }
    COMPONENT(VDRConnectTemplateNode)
};
FIELDS(VDRConnectTemplateNode, templateNodeName, IsConnect)

// ---- what is told of it
struct VDRActorCutIn : ActorAction {
    // The first three are passed to the cut-in as the numbers 1 to 3, so their order must stay;
    // INPUT_NAME isn't passed on.
    enum class Type : int32_t { RTLD = 1, LTRD, CENTER, INPUT_NAME };
    Bound<BattlePerformance*> performanceObject;
    Type type = Type::RTLD;
    Bound<std::string> filename;
    Bound<Vec3> poppos;
    void act(BattleActorControl& actor) override {
        auto director = performanceObject.get();
        auto cutIns = director ? director->get<BattleCutIns>() : nullptr;
        if (!cutIns) return;
        // With INPUT_NAME `filename` decides and the actor isn't asked; otherwise the actor's id
        // and the type decide and `filename` is ignored. The cast to `void` gives both branches
        // one type.
        type == Type::INPUT_NAME ? void(cutIns->playActorBigCutIn(filename.get(), poppos.get(), true))
                                 : cutIns->playBigCutIn(actor.uniqueID(), int32_t(type), poppos.get());
    }
    COMPONENT(VDRActorCutIn)
};
FIELDS(VDRActorCutIn, performanceObject, type, filename, poppos)

struct VDRBattleCutIn : StageAction {
    Bound<GameObject*> createObject; // a template
    Bound<BattlePerformance*> performanceObject;
    void act() override {
        auto director = performanceObject.get();
        if (auto cutIns = director ? director->get<BattleCutIns>() : nullptr) cutIns->showCutIn(createObject.get());
    }
    COMPONENT(VDRBattleCutIn)
};
FIELDS(VDRBattleCutIn, createObject, performanceObject)

struct VDRActorShowMessage : StageAction {
    enum class ShowType : int32_t { NOBLE_NAME, COMMON }; // the second one says nothing
    Bound<BattleActorControl*> actObject;
    ShowType showType = ShowType::NOBLE_NAME;
    void act() override {
        // The actor serves only to reach the director. The name shown belongs to the director's
        // current action, so without one nothing appears.
        auto director = actObject.get() ? actObject.get()->performance() : nullptr;
        if (director && director->currentAction() && showType == ShowType::NOBLE_NAME)
            director->infoComp->showSpecialName(*director->currentAction());
    }
    COMPONENT(VDRActorShowMessage)
};
FIELDS(VDRActorShowMessage, actObject, showType)
}
