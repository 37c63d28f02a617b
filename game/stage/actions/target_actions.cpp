// Steps that find somebody, or a part of somebody, for the steps after them.
#include "game/common/helpers/transform_helper.h"
#include "game/stage/actions/actor_actions.h"
#include "game/stage/actors/actor_motions.h"
#include "game/stage/actors/battle_fbx_component.h"
#include "game/stage/director/battle_actors.h"
#include "game/stage/director/battle_performance.h"

namespace game {
// ---- whom a record is about
struct VDRGetTargetActor : ActorAction { // its targets, by the places in which they stand
    Bound<BattlePerformance*> performanceObject;
    Bound<GameObject*> enemyActorObject1, enemyActorObject2, enemyActorObject3, selfActorObject,
        selfPartyOtherActorObject1, selfPartyOtherActorObject2;
    void act(BattleActorControl& self) override {
        // The fields are grouped by side, in the order in which they are to be filled. The lists
        // hold pointers to them, so that an entry can be struck off once its place is used up.
        std::vector<Bound<GameObject*>*> others{&enemyActorObject1, &enemyActorObject2, &enemyActorObject3},
            friends{&selfPartyOtherActorObject1, &selfPartyOtherActorObject2}, own{&selfActorObject};
        // All fields are cleared before anything is tested, even without a director. Otherwise a
        // place that isn't struck this time would still show somebody from an earlier record.
        for (auto list : {&others, &friends, &own}) {
            for (auto field : *list) *field = nullptr;
        }
        auto director = performanceObject.get();
        auto record = self.get<ActorMotions>()->ActionData();
        // Without a record, or with one that has no targets, the list is empty, and all fields
        // simply stay null.
        auto targets = director && record ? orEmpty(record->getTargetIds()) : Ids::empty();
        if (!director) return;
        for (auto actor : director->get<BattleActors>()->all()) {
            // The actor itself is asked for first, because it would also pass as one of its own
            // side. Sides are relative: for an enemy the "others" are the player's servants.
            auto& places = actor == &self ? own : actor->IsEnemy() == self.IsEnemy() ? friends : others;
            // Whoever stands beyond the places of a group, such as a fourth opponent, is passed
            // over.
            if (places.empty()) continue;
            // A place is used up whether or not its actor is a target. If the second and third of
            // three opponents are struck, enemyActorObject1 stays null and the other two fields
            // hold them, so a field tells where its actor stands.
            if (std::ranges::find(targets, actor->uniqueID()) != targets.end()) *places.front() = &actor->gameObject();
            places.erase(places.begin());
        }
    }
    COMPONENT(VDRGetTargetActor)
};
FIELDS(VDRGetTargetActor, performanceObject, enemyActorObject1, enemyActorObject2, enemyActorObject3, selfActorObject,
       selfPartyOtherActorObject1, selfPartyOtherActorObject2)

// A blow that strikes all goes to another place on the screen; the record keeps the one of before.
struct VDRActorSetAttackTarget : ActorAction {
    enum class TARGET_POS : int32_t { LEFT, CENTER, RIGHT };
    Bound<BattlePerformance*> performanceObject;
    Bound<GameObject*> targetObject;
    bool isSelfSide = false;
    TARGET_POS targetPos = TARGET_POS::CENTER;
    void act(BattleActorControl& actor) override {
        auto director = performanceObject.get();
        auto record = director ? director->currentAction() : nullptr;
        // Only a blow at all may be moved, and only if the graph already holds a target that can
        // be replaced.
        if (!record || !record->isAllAttack || !targetObject.isSet()) return;
        auto& actors = *director->get<BattleActors>();
        // True if the place lies on the enemies' side. A player's servant with isSelfSide false
        // gives false == false, hence the enemies; an enemy with isSelfSide true gives true ==
        // true, its own side, which is the same one.
        bool isEnemy = actor.IsEnemy() == isSelfSide;
        // The enemies' places are counted from the opposite end: LEFT is 0 and becomes slot 2,
        // RIGHT is 2 and becomes slot 0, and CENTER is 1 on both sides.
        int32_t slot = isEnemy ? 2 - int32_t(targetPos) : int32_t(targetPos);
        // A target that already stands there is kept, and nothing is noted in the record.
        if (slot == actors.getServantIndex(targetObject.get(), isEnemy)) return;
        // Only the first target is noted. After several moves within one record the revert step
        // thus leads back to where it began and not to the last stop.
        if (!record->prevTargetObject) record->prevTargetObject = targetObject.get();
        if (auto place = actors.getDefaultTargetPosObject(slot, isEnemy)) targetObject = place;
    }
    COMPONENT(VDRActorSetAttackTarget)
};
FIELDS(VDRActorSetAttackTarget, performanceObject, targetObject, isSelfSide, targetPos)

struct VDRActorRevertAttackTarget : StageAction {
    Bound<BattlePerformance*> performanceObject;
    Bound<GameObject*> targetObject;
    void act() override {
        auto record = performanceObject.get() ? performanceObject.get()->currentAction() : nullptr;
        // The noted target stays in the record, so reverting a second time gives the same object.
        // A record whose target was never moved changes nothing.
        if (record && record->prevTargetObject && targetObject.isSet()) targetObject = record->prevTargetObject.get();
    }
    COMPONENT(VDRActorRevertAttackTarget)
};
FIELDS(VDRActorRevertAttackTarget, performanceObject, targetObject)

struct VDRGetOtherActor : ActorAction { // enemies but this one
    Bound<BattlePerformance*> performanceObject;
    Bound<GameObject*> otherActorObject, otherActorObject2;
    void act(BattleActorControl& actor) override {
        // Without a director the list is empty, which clears both fields below instead of leaving
        // old actors in them.
        auto others = performanceObject.get() ? performanceObject.get()->getOtherActorObjectList(actor)
                                              : std::vector<GameObject*>();
        otherActorObject = others.empty() ? nullptr : others[0];
        // With a single other enemy the second field becomes null, so the steps after this one can
        // tell how many there are.
        otherActorObject2 = others.size() < 2 ? nullptr : others[1];
    }
    COMPONENT(VDRGetOtherActor)
};
FIELDS(VDRGetOtherActor, performanceObject, otherActorObject, otherActorObject2)

// Whoever the wave names for a cut-in and is there.
struct VDRGetCutInActor : Action {
    Bound<BattlePerformance*> performance;
    Bound<GameObject*> storeobject, storeobject2, storeobject3;
    Bound<bool> isCheckEnemy, isCheckFollower; // only whom a friend has lent
    void enter() override {
        auto director = performance.get();
        if (!director) return; // an event leads on
        // The wave's list is fetched for the side in question, and a missing list counts as an
        // empty one. Nobody is found then, but the step still finishes.
        auto named = orEmpty(director->data->GetCutInSvtIds(isCheckEnemy.get()));
        std::vector fields{&storeobject, &storeobject2, &storeobject3};
        for (auto field : fields) *field = nullptr;
        size_t next = 0;
        for (auto actor : director->get<BattleActors>()->all()) {
            // Three conditions must hold together: the right side, a lent servant if only those
            // are wanted, and a servant id that the wave names. The id is the servant's, so two
            // actors of the same servant both match.
            bool isMeant = actor->IsEnemy() == isCheckEnemy.get() &&
                           (!isCheckFollower.get() || actor->BattleSvtData()->followerType != Follower::Type::NONE) &&
                           std::ranges::find(named, actor->getServantId()) != named.end();
            // The fields are filled without gaps, in the order of the actors, unlike those of
            // VDRGetTargetActor. Whoever comes after the third match is left out.
            if (isMeant && next < fields.size()) *fields[next++] = &actor->gameObject();
        }
        finish();
    }
    COMPONENT(VDRGetCutInActor)
};
FIELDS(VDRGetCutInActor, performance, storeobject, storeobject2, storeobject3, isCheckEnemy, isCheckFollower)

// ---- parts
struct VDRStoreNodeObject : StageAction { // its stage's own part goes before a common one
    Bound<GameObject*> targetObject, storeObject;
    Bound<std::string> targetNodename;
    Bound<bool> isAbsScale;
    void act() override {
        // The lookup returns a reference, so with a target storeObject always gets some object and
        // never null. Without a target it keeps what it had.
        if (auto target = targetObject.get())
            storeObject = &getNodeFromLvName(target, targetNodename.get(), -1, isAbsScale.get());
    }
    COMPONENT(VDRStoreNodeObject)
};
FIELDS(VDRStoreNodeObject, targetObject, targetNodename, isAbsScale, storeObject)

struct VDRGetNodeObject : VDRStoreNodeObject {
    Bound<std::string> nodename;
    void act() override {
        // Uses the base's target and store fields but its own nodename; the base's targetNodename
        // and isAbsScale have no effect here.
        if (auto target = targetObject.get()) storeObject = &getNodeFromLvName(target, nodename.get(), -1, false);
    }
    COMPONENT(VDRGetNodeObject)
};
FIELDS(VDRGetNodeObject, nodename)

struct VDRGetActorTemplateNode : ActorAction { // the effect that belongs to a part of its model
    Bound<std::string> templateNodeName;
    Bound<GameObject*> storeObject;
    void act(BattleActorControl& actor) override {
        storeObject = actor.fbxcomponent().GetPrefabNode(templateNodeName.get());
    }
    COMPONENT(VDRGetActorTemplateNode)
};
FIELDS(VDRGetActorTemplateNode, templateNodeName, storeObject)

struct VDRGetFieldMotionObject : StageAction { // a place on the field
    Bound<BattlePerformance*> performanceObject;
    Bound<std::string> nodename;
    Bound<GameObject*> storeObject;
    void act() override {
        // Without a director the field keeps its former object.
        if (auto director = performanceObject.get()) storeObject = director->getFieldMotionObject(nodename.get());
    }
    COMPONENT(VDRGetFieldMotionObject)
};
FIELDS(VDRGetFieldMotionObject, performanceObject, nodename, storeObject)
}
