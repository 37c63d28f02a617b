/*
 * Passes events and settings from a graph to cameras, and hangs a camera into another object. The
 * event steps build one name with `event()` and give it to the rig's main machine, or to the rig
 * together with an actor's `uniqueID()`. A step whose camera or target is missing does nothing.
 */
#include "game/stage/actions/camera_actions.h"
#include "engine/view/camera.h"
#include "game/stage/actions/actor_actions.h"
#include "game/stage/field/battle_action_camera.h"

namespace game {
FIELDS(CameraEventAction, cameraObject, side, eventname)
FIELDS(VDRBattleCamera)
FIELDS(VDRUniqueBattleCamera, actorObject)
FIELDS(VDRBattleCameraParent, cameraObject, targetObject)

void VDRBattleCamera::act() {
    auto object = cameraObject.get();
    // The rig comes first; an object without one but with a `StateMachine` gets the same event
    // directly.
    if (auto rig = object ? object->get<BattleActionCamera>() : nullptr)
        rig->sendMainEvent(event());
    else if (auto fsm = object ? object->get<StateMachine>() : nullptr)
        fsm->send(event());
}
void VDRUniqueBattleCamera::act() {
    auto rig = cameraObject.get() ? cameraObject.get()->get<BattleActionCamera>() : nullptr;
    if (auto actor = actorObject.get(); actor && rig) rig->sendEvent(actor->uniqueID(), event());
}

struct VDRBattleCameraSetObject : ActorAction { // a variable of the actor's own camera
    Bound<GameObject*> cameraObject, setValue;
    Bound<std::string> variableName;
    void act(BattleActorControl& actor) override {
        if (auto rig = cameraObject.get() ? cameraObject.get()->get<BattleActionCamera>() : nullptr)
            rig->setGameObject(actor.uniqueID(), setValue.get(), variableName.get());
    }
    COMPONENT(VDRBattleCameraSetObject)
};
FIELDS(VDRBattleCameraSetObject, cameraObject, variableName, setValue)

struct VDRSetCameraFOV : StageAction {
    Bound<Camera*> targetCameraObj;
    Bound<float> fovValue; // degrees
    void act() override {
        if (auto camera = targetCameraObj.get()) camera->fieldOfView(fovValue.get());
    }
    COMPONENT(VDRSetCameraFOV)
};
FIELDS(VDRSetCameraFOV, targetCameraObj, fovValue)

struct VDRSetTargetToMultiplyTargetMatrix : StageAction { // an effect is drawn in that object's space
    Bound<GameObject*> targetObject, setObject;
    void act() override {
        // Sent by name, so this step need not know the effect's class. A null `setObject` is
        // passed on as well.
        if (auto target = targetObject.get()) target->send("SetTargetObj", {setObject.get()});
    }
    COMPONENT(VDRSetTargetToMultiplyTargetMatrix)
};
FIELDS(VDRSetTargetToMultiplyTargetMatrix, targetObject, setObject)

static GameObject* firstTAcam(GameObject& object) {
    // Depth first, the object itself before its children. A child that is switched off is skipped
    // with all below it, so among several such nodes the first active one wins.
    if (object.name().starts_with("TAcam")) return &object;
    for (auto& child : object.children()) {
        if (auto found = child->isActive() ? firstTAcam(*child) : nullptr) return found;
    }
    return nullptr;
}
void VDRBattleCameraParent::act() {
    auto camera = cameraObject.get(), target = targetObject.get();
    if (!camera || !target) return;
    // Without such a node the camera is left with no parent. The local values are set after this
    // because they count from the new parent.
    camera->parent(firstTAcam(*target));
    camera->localPosition({});
    camera->localEulerAngles({0, 270, 0});
    camera->localScale(Vec3(1));
}
}
