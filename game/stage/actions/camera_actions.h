#pragma once
// Steps that speak to the camera's machine and hand the camera on.
#include "game/stage/actions/stage_action.h"
#include "game/stage/actors/battle_actor_control.h"

namespace game {
// An event for the camera: its name, followed by the side of whom it is about if one is given.
class CameraEventAction : public StageAction {
public:
    Bound<GameObject*> cameraObject;
    Bound<std::string> side, eventname;
    COMPONENT(CameraEventAction)

protected:
    std::string event() const { return eventname.get() + side.get(); }
};
class VDRBattleCamera : public CameraEventAction { // for the rig's own machine
public:
    void act() override;
    COMPONENT(VDRBattleCamera)
};
class VDRUniqueBattleCamera : public CameraEventAction { // for the actor's own camera if it takes it
public:
    Bound<BattleActorControl*> actorObject;
    void act() override;
    COMPONENT(VDRUniqueBattleCamera)
};

// Hangs the camera into an object's node "TAcam…", which looks to the side.
class VDRBattleCameraParent : public StageAction {
public:
    Bound<GameObject*> cameraObject, targetObject;
    void act() override;
    COMPONENT(VDRBattleCameraParent)
};
}
