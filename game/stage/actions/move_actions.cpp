/*
 * Places, turns and moves objects for the graphs of the stage, and hides the parts of a show until
 * they are wanted. Placing and turning write the transform directly, while the moves build a table
 * of settings and hand it to Motion, which carries them out. The turning steps share one routine
 * and differ in the angles they give it; the moves share the choice of object and the common
 * settings. Whether a step ends by itself differs: placing happens once, turning may last as long
 * as its state, and a started move leaves its state open for an event.
 */
#include "game/stage/actions/move_actions.h"
#include "engine/scene/motion.h"
#include "engine/scene/tween.h"
#include "game/stage/actors/battle_actor_control.h"
#include "game/stage/sequence/battle_sequence_manager.h"

namespace game {
FIELDS(SetPositionEx, gameObject, spawnPoint, addposition, flipX)

void SetPositionEx::act() {
    auto object = gameObject.get(), place = spawnPoint.get();
    auto actor = object ? object->get<BattleActorControl>() : nullptr;
    auto device = BattleSequenceManager::Instance();
    // All refusals stand before the first change, so an object that must stay where it is also
    // keeps its running tween.
    if (!object || !place || (actor && actor->isPartOfAnother()) || (device && device->hasPlaced(*object))) return;
    // The tween is switched off before the position is written; left running, it would carry the
    // object away from its new place.
    if (auto move = object->get<PositionTween>()) move->isEnabled(false);
    auto there = place->position();
    object->position(flipX.get() ? Vec3(-there.x, there.y, there.z) : there);
    // The offset is added in the parent's space, after the world position is set. For a place at
    // (4, 1, 2) and an offset of (1, 0, 0), an object under an unturned, unscaled parent ends at
    // (5, 1, 2). With flipX it ends at (-4, 1, 2), without the offset.
    if (!flipX.get()) object->localPosition(object->localPosition() + addposition.get());
}

// ---- turned one way, once or as long as the state lasts
struct SetRotation : Action {
    enum class Space : int32_t { World, Self };
    Bound<GameObject*> gameObject; // else the machine's own
    Space space = Space::World;
    // Together the flags give four cases. With neither, it turns in enter() and finishes. With
    // lateUpdate_ alone, it turns once in the first late update and then finishes. With
    // everyFrame, it turns in update() or, if both are set, in lateUpdate(), and never finishes by
    // itself.
    bool everyFrame = false, lateUpdate_ = false; // when everything has moved
    void enter() override {
        if (everyFrame || lateUpdate_) return;
        turn();
        finish();
    }
    void update() override {
        if (!lateUpdate_) turn();
    }
    void lateUpdate() override {
        if (!lateUpdate_) return;
        turn();
        if (!everyFrame) finish();
    }
    COMPONENT(SetRotation)

protected:
    // The angles to take on, and the one thing that the steps below change.
    virtual Vec3 degrees() const { return {}; }

private:
    // The angles are set, not added, so turning again every frame holds the object still rather
    // than spinning it. An object that is bound but missing is not replaced by the machine's own;
    // nothing is turned then.
    void turn() {
        auto object = gameObject.isSet() ? gameObject.get() : &machine().gameObject();
        if (object) space == Space::Self ? object->localEulerAngles(degrees()) : object->eulerAngles(degrees());
    }
};
FIELDS(SetRotation, gameObject, space, everyFrame, lateUpdate_)

struct SetRotationZero : SetRotation {
    COMPONENT(SetRotationZero)
};
FIELDS(SetRotationZero)

struct SetRotationYFlip : SetRotation {
    COMPONENT(SetRotationYFlip)

protected:
    // Half a turn from zero, not from the present angle: an object that already stands at 180
    // stays there.
    Vec3 degrees() const override { return {0, 180, 0}; }
};
FIELDS(SetRotationYFlip)

// ---- moves. There is one of an object: a new one goes on from where the last one is. The state is left by an event,
// never by the move's end.
struct SimpleTweenActionBase : Action {
    Bound<GameObject*> gameObject; // else the machine's own
    std::string id;
    Bound<float> time, delay, speed; // seconds; a speed in units a second counts instead of the time
    Ease easeType = Ease::Linear;
    Motion::Loop loopType = Motion::Loop::none;
    Motion::Space space = Motion::Space::World;
    void enter() override {
        if (auto object = mover()) StartTween(*object);
    }
    virtual void StartTween(GameObject&) {}
    COMPONENT(SimpleTweenActionBase)

protected:
    GameObject* mover() const { return gameObject.isSet() ? gameObject.get() : &machine().gameObject(); }
    float duration() const { return time.isSet() ? time.get() : 1; }
    // Builds the settings that all moves share, with the goal or distance under the key in `what`.
    // Exactly one of speed and time goes in: over 6 units a speed of 2 takes 3 seconds, whatever
    // time says. With neither set, the move takes 1 second.
    MotionTable way(const char* what, Arg value) const {
        return {{what, std::move(value)},
                speed.isSet() ? std::pair<const std::string, Arg>{"speed", speed.get()}
                              : std::pair<const std::string, Arg>{"time", duration()},
                {"delay", delay.get()},
                {"easetype", int32_t(easeType)},
                {"looptype", int32_t(loopType)},
                {"islocal", space == Motion::Space::Self},
                {"space", int32_t(space)},
                {"name", id}};
    }
};
FIELDS(SimpleTweenActionBase, gameObject, id, time, delay, speed, easeType, loopType, space)

struct SimpleMoveAddAction : SimpleTweenActionBase {
    Bound<Vec3> vector;
    void StartTween(GameObject& object) override { Motion::moveBy(object, way("amount", vector.get())); }
    COMPONENT(SimpleMoveAddAction)
};
FIELDS(SimpleMoveAddAction, vector)

struct SimpleMoveToAction : SimpleTweenActionBase {
    Bound<GameObject*> transformPosition;
    Bound<Vec3> vectorPosition; // added to the place
    // The goal is worked out once, when the move starts; a place that moves afterwards is not
    // followed.
    void StartTween(GameObject& object) override { Motion::moveTo(object, way("position", goal(object))); }
    COMPONENT(SimpleMoveToAction)

protected:
    // For a local move the place is first brought into the parent's space, as Motion is told that
    // the goal is local. With the place at (5, 0, 0), an unturned, unscaled parent at (2, 0, 0)
    // and vectorPosition (0, 1, 0), the goal is (3, 1, 0) locally and (5, 1, 0) in the world.
    // Without a place, vectorPosition is itself the goal.
    Vec3 goal(const GameObject& object) const {
        auto place = transformPosition.get();
        if (!place) return vectorPosition.get();
        bool isLocal = space == Motion::Space::Self && object.parent();
        return vectorPosition.get() + (isLocal ? object.parent()->toLocal(place->position()) : place->position());
    }
};
FIELDS(SimpleMoveToAction, transformPosition, vectorPosition)

struct SimpleMoveUpdateAction : SimpleMoveToAction { // goes after a place that moves itself
    Bound<bool> orientToPath;
    // Takes its first step in the same frame, and ends at once when there is nobody to move.
    // StartTween() is not used here: update() works out the goal anew each frame. Delay, speed,
    // ease and loop therefore have no effect on this step.
    void enter() override { mover() ? update() : finish(); }
    void update() override {
        if (auto object = mover())
            Motion::follow(*object, {{"position", goal(*object)},
                                     {"time", duration()},
                                     {"islocal", space == Motion::Space::Self},
                                     {"orienttopath", !orientToPath.isSet() || orientToPath.get()}});
    }
    COMPONENT(SimpleMoveUpdateAction)
};
FIELDS(SimpleMoveUpdateAction, orientToPath)

// ---- hides its list when it starts, and whenever it is told to
FIELDS(ForceDisableObject, disableObjects)
CALLABLE(ForceDisableObject, DisableAllObjects)
void ForceDisableObject::start() {
    // The list is copied into Ptrs, which can be tested when an object has gone. Until this has
    // run, DisableAllObjects() has nothing to hide.
    for (size_t i = 0; i < disableObjects.size(); ++i) objects_.emplace_back(&disableObjects[i]);
    DisableAllObjects();
}
void ForceDisableObject::DisableAllObjects() {
    for (auto& object : objects_) {
        if (object) object->isActive(false);
    }
}
}
