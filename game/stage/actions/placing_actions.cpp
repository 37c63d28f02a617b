// Steps that put a template's copy somewhere: an effect on a part of somebody or on the field, the rig on which the camera
// rides.
#include "engine/scene/layout.h"
#include "game/common/helpers/game_object_extensions.h"
#include "game/common/helpers/transform_helper.h"
#include "game/stage/actions/actor_actions.h"
#include "game/stage/effects/battle_effect_utility.h"

namespace game {
using ResourceFolder = BattleEffectUtility::ResourceFolder;
static constexpr Vec3 NEARLY_STRAIGHT{0, 1, 0}; // degrees

// Copies a template, puts the whole copy on the battle's layer and shows it. The copy has no
// parent yet, so the caller must place it. Null comes back when no copy was made.
static GameObject* copyOf(GameObject* seed) {
    auto made = createObject(seed, nullptr);
    if (!made) return nullptr;
    made->layerOfAll(layerOf("Battle2D"));
    made->isActive(true);
    return made;
}

// ---- on a part of somebody
struct VDRActorNodeEffect : StageAction {
    Bound<GameObject*> popObject, targetObject; // a template, and whose part it goes to
    Bound<std::string> nodename;
    void act() override { put(popObject.get(), {}); }
    // Shared with the step below, which brings its own template and offset. The target is checked
    // before anything is copied, so no stray copy is left in the scene when it is missing.
    GameObject* put(GameObject* seed, Vec3 place) {
        auto target = targetObject.get();
        auto effect = target ? copyOf(seed) : nullptr;
        if (!effect) return nullptr;
        // The parent comes first, because the values after it are meant relative to the node.
        // Setting them all also clears whatever place, turn and size the template had.
        effect->parent(&getNodeFromLvName(target, nodename.get(), -1, false));
        effect->localPosition(place);
        effect->localEulerAngles(NEARLY_STRAIGHT);
        effect->localScale(Vec3(1));
        return effect;
    }
    COMPONENT(VDRActorNodeEffect)
};
FIELDS(VDRActorNodeEffect, popObject, targetObject, nodename)

struct VDRActorNodeEffectEx : VDRActorNodeEffect {
    ResourceFolder resourceFolder = ResourceFolder::COMMON_EFFECT;
    Bound<std::string> effectName;
    Bound<Vec3> position;
    Bound<GameObject*> storeObject;
    // The template is looked up by folder and name, with the target passed along, and popObject is
    // not used. storeObject is written only on success, so after a failure it still holds what was
    // there before.
    void act() override {
        auto seed = BattleEffectUtility::getEffectObject(resourceFolder, effectName.get(), targetObject.get());
        if (auto effect = put(seed, position.get())) storeObject = effect;
    }
    COMPONENT(VDRActorNodeEffectEx)
};
FIELDS(VDRActorNodeEffectEx, resourceFolder, effectName, position, storeObject)

struct VDRActorEffect : ActorAction { // beside it, by name
    enum class PROCTYPE : int32_t { NAME_INPUT, DAMAGE_1, DAMAGE_2, DAMAGE_3, DAMAGE_4, DAMAGE_5, DAMAGE_6 };
    PROCTYPE proctype = PROCTYPE::NAME_INPUT; // the others show nothing
    Bound<std::string> effectname, actorside;
    Bound<Vec3> localpos;
    Bound<bool> sideflip;
    Bound<GameObject*> storeObject;
    void act(BattleActorControl& actor) override {
        // An empty name, or any proctype but NAME_INPUT, makes no effect.
        bool isNamed = proctype == PROCTYPE::NAME_INPUT && !effectname.get().empty();
        auto effect = isNamed ? actor.playSideEffect(effectname.get(), localpos.get(), sideflip.get()) : nullptr;
        if (effect) effect->isActive(true);
        // Written in any case: without an effect the variable becomes null, so later steps do not
        // take an older effect for this one.
        storeObject = effect;
    }
    COMPONENT(VDRActorEffect)
};
FIELDS(VDRActorEffect, proctype, effectname, localpos, sideflip, actorside, storeObject)

struct VDRActorWeaponEffect : StageAction { // weapons flash by themselves
    Bound<GameObject*> actorObject, storeObject;
    Bound<std::string> effectname, nodename, actorside;
    Bound<bool> sideflip;
    COMPONENT(VDRActorWeaponEffect)
};
FIELDS(VDRActorWeaponEffect, actorObject, effectname, nodename, sideflip, actorside, storeObject)

struct VDRActorHitDamageEffect : Action { // hits show their own effects; its state is left by an event
    Bound<GameObject*> actorObject, targetObject, storeObject;
    ResourceFolder resourceFolder = ResourceFolder::COMMON_EFFECT;
    Bound<int32_t> effecttype, startValue, countValue;
    Bound<std::string> nodename;
    Bound<Vec3> position;
    Bound<bool> isParent;
    void enter() override {}
    COMPONENT(VDRActorHitDamageEffect)
};
FIELDS(VDRActorHitDamageEffect, actorObject, resourceFolder, effecttype, targetObject, nodename, position, isParent,
       storeObject, startValue, countValue)

// ---- on the field
struct PlacingAction : StageAction {
    enum class FlipMode : int32_t { Y_ROT, X_SCALE, Z_SCALE };
    Bound<BattleActorControl*> actorObj;
    ResourceFolder resourceFolder = ResourceFolder::COMMON_EFFECT;
    Bound<std::string> effectName;
    Bound<GameObject*> spawnPoint;     // else the field's middle
    Bound<Vec3> position, rotation;    // beside it, and how it is turned instead
    Bound<bool> sideflip;              // an enemy's is mirrored
    FlipMode flipMode = FlipMode::Y_ROT;
    Bound<GameObject*> parentObj;
    COMPONENT(PlacingAction)

protected:
    // Makes the effect and puts it on the field; `turnedBy` is a further turn about y that the
    // caller needs. Returns null, with nothing placed, when there is no effect of that name.
    GameObject* place(float turnedBy) {
        auto actor = actorObj.get();
        auto effect = copyOf(BattleEffectUtility::getEffectObject(resourceFolder, effectName.get(),
                                                                  actor ? &actor->gameObject() : nullptr));
        if (!effect) return nullptr;
        auto there = spawnPoint.get();
        // parentObj goes before the actor's field root; with neither, the copy stays without a
        // parent. This must precede the lines below, which set the place and angles in the world
        // whatever the parent is.
        if (auto parent = parentObj.get() ? parentObj.get() : actor ? actor->getFieldRoot() : nullptr)
            effect->parent(parent);
        effect->position(position.get() + (there ? there->position() : Vec3()));
        // A set rotation replaces the spawn point's angles and is not added to them. With neither,
        // the effect stands nearly straight.
        effect->eulerAngles(rotation.isSet() ? rotation.get() : there ? there->eulerAngles() : NEARLY_STRAIGHT);
        effect->localScale(Vec3(1));
        // Needs the flag, an actor, and that actor being an enemy. An effect without an actor is
        // never mirrored.
        bool isFlipped = sideflip.get() && actor && actor->IsEnemy();
        // The turns add up: the camera's rig passes 90, so for a flipped enemy in Y_ROT mode this
        // gives 270. In the scale modes turnedBy alone is used, and the mirroring follows below.
        AddLocalEulerAngleY(effect, turnedBy + (isFlipped && flipMode == FlipMode::Y_ROT ? 180.0f : 0.0f));
        // This comes after the scale was set to 1, which would otherwise undo the mirroring.
        if (isFlipped && flipMode == FlipMode::X_SCALE) effect->localScale({-1, 1, 1});
        if (isFlipped && flipMode == FlipMode::Z_SCALE) effect->localScale({1, 1, -1});
        return effect;
    }
};
FIELDS(PlacingAction, actorObj, resourceFolder, effectName, spawnPoint, position, rotation, sideflip, flipMode,
       parentObj)

struct VDRActorTreasureEffect : PlacingAction {
    Bound<GameObject*> storeObject;
    void act() override {
        // As with the node effects, a failure leaves the older value in storeObject.
        if (auto effect = place(0)) storeObject = effect;
    }
    COMPONENT(VDRActorTreasureEffect)
};
FIELDS(VDRActorTreasureEffect, storeObject)

struct VDRBattleCameraEx : PlacingAction { // the camera rides on a part of the copy
    Bound<GameObject*> cameraObject;
    Bound<std::string> side, eventname;
    // The rig belongs to the actor, so this step looks in the actor's folder where the base takes
    // the common one.
    void reset() override { resourceFolder = ResourceFolder::ACTOR_EFFECT; }
    void act() override {
        auto fsm = cameraObject.get() ? cameraObject.get()->get<StateMachine>() : nullptr;
        // The camera's machine is looked for first; without it no rig is made, as nobody would
        // ride on it. The rig gets a quarter turn more than an ordinary effect.
        auto rig = fsm ? place(90) : nullptr;
        if (!rig) return;
        // The variable must be set before the event is sent, so that the state which the event
        // leads to already finds the rig.
        fsm->set("AnimCameraObject", rig);
        // The side is joined on as it is and must bring its own underscore: "_ENEMY" gives
        // "NOBLE_ANIM_ENEMY". Unset, the player's event is sent.
        fsm->send(side.isSet() ? "NOBLE_ANIM" + side.get() : "NOBLE_ANIM_PLAYER");
    }
    COMPONENT(VDRBattleCameraEx)
};
FIELDS(VDRBattleCameraEx, cameraObject, side, eventname)
}
