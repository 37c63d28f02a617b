// Steps that change how an actor looks: colours, shaking, its shadow, effects that it carries.
#include "engine/core/world.h"
#include "engine/scene/motion.h"
#include "engine/view/particles.h"
#include "game/common/helpers/game_object_extensions.h"
#include "game/effect/colour_effect.h"
#include "game/effect/common_effect_component.h"
#include "game/stage/actions/actor_actions.h"
#include "game/stage/actors/actor_looks.h"
#include "game/stage/director/battle_performance.h"

namespace game {
// ---- for a while. Whoever wants to hear the end names an event; else the state goes on at once.
struct TimedLook : Action {
    Bound<BattleActorControl*> actorObject;
    Bound<float> time;
    Bound<std::string> ChangedEvent;
    bool realTime = false;
    // Starts the look, then decides whether to stay. With time 0.5 and no event, the state is left
    // at once while the look goes on by itself for its half second. With an event, update() counts
    // the 0.5 seconds and sends it. A missing actor changes nothing in this timing, so the graph
    // goes on as usual.
    void enter() override {
        // Entering the state again must count from zero, or a second look would end too early.
        passed_ = 0;
        if (auto actor = actorObject.get()) begin(*actor);
        if (time.get() <= 0 || ChangedEvent.get().empty()) finish(ChangedEvent.get());
    }
    void update() override {
        passed_ += realTime ? world().clock.realDelta : world().clock.delta;
        if (passed_ >= time.get()) finish(ChangedEvent.get());
    }
    virtual void begin(BattleActorControl&) {}
    COMPONENT(TimedLook)

private:
    double passed_ = 0;
};
FIELDS(TimedLook, actorObject, time, ChangedEvent)

struct VDRActorChangeColor : TimedLook {
    Bound<Colour> mulColor, addColor;
    Ease easeType = Ease::Linear;
    // A colour that is not set is left alone, which is different from one set to black or to
    // nothing. The change starts from the colour the actor has now, so a new step takes over from
    // a half-finished one without a jump.
    void begin(BattleActorControl& actor) override {
        auto& looks = *actor.get<ActorLooks>();
        if (mulColor.isSet()) change(actor, "SetMainColor", looks.GetMainColor(), mulColor.get());
        if (addColor.isSet()) change(actor, "SetAddColor", looks.GetAddColor(), addColor.get());
    }
    // The operation's name serves three purposes: it stops the earlier change of the same kind,
    // names the new one so that the next step can stop it, and is what the motion calls with its
    // values. As the two colours have different names, they run side by side and neither stops the
    // other.
    void change(BattleActorControl& actor, const char* operation, Colour from, Colour to) {
        Motion::stop(actor.gameObject(), operation);
        Motion::value(actor.gameObject(), {{"name", operation},
                                           {"from", from},
                                           {"to", to},
                                           {"easetype", int32_t(easeType)},
                                           {"onupdate", operation},
                                           {"time", time.get()}});
    }
    COMPONENT(VDRActorChangeColor)
};
FIELDS(VDRActorChangeColor, mulColor, addColor, easeType, realTime)

struct VDRActorShake : TimedLook {
    Bound<Vec3> shakeValue;
    // The shake gets the same time that TimedLook counts, so the event and the end of the shaking
    // belong together. The three numbers are the range along x, y and z.
    void begin(BattleActorControl& actor) override {
        auto range = shakeValue.get();
        actor.get<ActorLooks>()->ShakePosition(range.x, range.y, range.z, time.get());
    }
    COMPONENT(VDRActorShake)
};
FIELDS(VDRActorShake, shakeValue)

// ---- at once
struct VDRActorChangeShadowColor : ActorAction {
    Bound<Colour> targetColor;
    void act(BattleActorControl& actor) override {
        // The duration is fixed; a graph chooses the colour alone.
        constexpr float CHANGE_TIME = 0.3f;
        actor.get<ActorLooks>()->ChangeShadowColor(targetColor.get(), CHANGE_TIME);
    }
    COMPONENT(VDRActorChangeShadowColor)
};
FIELDS(VDRActorChangeShadowColor, targetColor)

struct VDRActorSwitchWidget : StageAction { // what belongs to it, or a part by its name
    enum class TYPE : int32_t { ShadowObject, SpecialShadowObject, ShadowServantAura, Find };
    Bound<BattleActorControl*> targetActor;
    TYPE widgetType = TYPE::ShadowObject;
    Bound<bool> inputValue;
    Bound<std::string> findTargetName;
    // Switches one part on or off, as inputValue says. An actor without that part is left as it
    // is, so a graph may use this on anybody.
    void act() override {
        auto actor = targetActor.get();
        if (!actor) return;
        auto& looks = *actor->get<ActorLooks>();
        // findTargetName matters for Find alone; the other types ask ActorLooks for a part that it
        // already knows.
        auto part = widgetType == TYPE::ShadowObject          ? looks.ShadowObj()
                    : widgetType == TYPE::SpecialShadowObject ? looks.SpecialShadowObj()
                    : widgetType == TYPE::ShadowServantAura   ? looks.GetShadowSvtEffect()
                                                              : FindDeep(&actor->gameObject(), findTargetName.get(), true);
        if (part) part->isActive(inputValue.get());
    }
    COMPONENT(VDRActorSwitchWidget)
};
FIELDS(VDRActorSwitchWidget, targetActor, widgetType, inputValue, findTargetName)

struct VDRActorBulr : Action { // each part that can be blurred; its state is left by an event
    enum class MODE : int32_t { BULR_VALID, BULR_LAG };
    Bound<BattleActorControl*> actorObject;
    MODE actionMode = MODE::BULR_VALID;
    Bound<bool> inputValidValue;
    Bound<int32_t> inputLagValue; // frames
    // One step sends one kind of message: the flag or the lag in frames, never both, so changing
    // both takes two steps. With an actor present the state is not finished here; only a missing
    // actor ends it at once.
    void enter() override {
        auto actor = actorObject.get();
        if (!actor) return finish();
        for (auto part : GetChildren(&actor->gameObject(), true)) {
            actionMode == MODE::BULR_VALID ? part->send("SetBulrFlag", {inputValidValue.get()})
                                           : part->send("SetFrameLag", {inputLagValue.get()});
        }
    }
    COMPONENT(VDRActorBulr)
};
FIELDS(VDRActorBulr, actorObject, actionMode, inputValidValue, inputLagValue)

struct VDREffectGrayScale : StageAction { // of a camera's whole picture
    Bound<Camera*> gameObject;
    Bound<float> toValue; // 1: no colour is left
    Bound<bool> removeFlag;
    // The camera's present look is read, its grey replaced and the whole written back, so that its
    // other settings survive. removeFlag wins over toValue: with 0.8 and the flag set, grey
    // becomes 0.
    void act() override {
        auto camera = gameObject.get();
        if (!camera) return;
        auto& effect = ColourEffect::of(*camera);
        auto look = effect.look();
        look.grey = removeFlag.get() ? 0 : toValue.get();
        effect.look(look);
    }
    COMPONENT(VDREffectGrayScale)
};
FIELDS(VDREffectGrayScale, gameObject, toValue, removeFlag)

// ---- effects that it carries
struct VDRActorParticleEffectSwitch : StageAction { // what was found once is used again
    enum class PARTICLE_SWITCH_TYPE : int32_t { STOP, PLAY };
    Bound<GameObject*> actorObject, storeParticleEffect;
    std::string particleEffectName, particleRootNodeName;
    PARTICLE_SWITCH_TYPE switchType = PARTICLE_SWITCH_TYPE::STOP;
    // Looks in three places, in this order: what this step found before, what the graph has
    // stored, and then a search below the actor. The result goes back into storeParticleEffect, so
    // other steps can share it and spare themselves the search. When nothing is found the variable
    // is cleared, and the next run searches again.
    void act() override {
        if (!found_) found_ = storeParticleEffect.get();
        if (!found_) found_ = FindParticleEffectRootObject();
        storeParticleEffect = found_.get();
        if (!found_) return;
        for (auto system : found_->allBelow<ParticleSystem>()) {
            bool isOn = switchType == PARTICLE_SWITCH_TYPE::PLAY;
            // The object is switched on before its system is told to play. Stopping leaves the
            // object active, so it is not hidden by this step.
            if (isOn) system->gameObject().isActive(true);
            isOn ? system->play(false) : system->stop(false);
        }
    }
    virtual GameObject* FindParticleEffectRootObject() { return findBelow(actorObject.get()); }
    // Searches below the named root node, or below the whole actor when no root is named or the
    // named one is not there. An empty effect name finds nothing.
    GameObject* findBelow(GameObject* actor) const {
        if (!actor || particleEffectName.empty()) return nullptr;
        auto root = particleRootNodeName.empty() ? nullptr : FindDeep(actor, particleRootNodeName, true);
        GameObject* copy = nullptr;
        for (auto part : GetChildren(root ? root : actor, true)) {
            // Other nodes may bear the same name, so a part counts only if it has an effect
            // component or a particle system at or below it.
            if (!part->get<CommonEffectComponent>() && !part->getBelow<ParticleSystem>(true)) continue;
            // An exact name wins at once, even over a copy met earlier. For "aura", the parts
            // "aura(Clone)" and then "aura" give "aura"; with copies alone, the last one met is
            // taken.
            if (part->name() == particleEffectName) return part;
            if (part->name() == particleEffectName + "(Clone)") copy = part;
        }
        return copy;
    }
    COMPONENT(VDRActorParticleEffectSwitch)

private:
    Ptr<GameObject> found_;
};
FIELDS(VDRActorParticleEffectSwitch, actorObject, particleEffectName, particleRootNodeName, switchType,
       storeParticleEffect)

struct VDRActorParticleEffectSwitchMultiTarget : VDRActorParticleEffectSwitch { // of one part of a large enemy
    BattleData::MULTI_TARGET_POS mainTargetPos = BattleData::MULTI_TARGET_POS::CORE;
    Bound<GameObject*> mainActorObject;
    // Replaces the base's search, so that it goes through the body of the part at mainTargetPos
    // instead of actorObject, which serves here to find the director. A mainActorObject that the
    // graph has set is kept. Once looked up it stays in the variable and is not asked for again.
    // With neither, findBelow() gets null and finds nothing.
    GameObject* FindParticleEffectRootObject() override {
        auto director = StageAction::directorOf(actorObject.get());
        if (!mainActorObject.get() && director) mainActorObject = director->GetPartsActor(mainTargetPos);
        return findBelow(mainActorObject.get());
    }
    COMPONENT(VDRActorParticleEffectSwitchMultiTarget)
};
FIELDS(VDRActorParticleEffectSwitchMultiTarget, mainTargetPos, mainActorObject)
}
