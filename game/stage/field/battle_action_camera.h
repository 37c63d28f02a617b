#pragma once
// The rig that sees the battle: three cameras, and a state machine that moves them. It lies on the template
// "RootCameraPrefab" of the battle's common entry.
//
// Some combatants bring a camera of their own, a state machine loaded by its id. An event goes to exactly one machine,
// and all others hear "CAMERA_END": so there is always one that moves the rig. sendMainEvent() means the rig's own.
#include "game/common/base_mono_behaviour.h"
#include "game/stage/effects/shake.h"
#include <map>

namespace engine {
class Camera;
class StateMachine;
}
namespace game {
class BattlePerformance;

class BattleActionCamera : public BaseMonoBehaviour {
public:
    Ptr<Camera> actorcamera;    // sees actors and ground
    Ptr<Camera> frontcamera;    // sees cut-ins, before everything in space
    Ptr<Camera> middleCamera;   // what moves with the view lies in it
    Ptr<GameObject> cameraNode; // in the rig, moved by its machine: the actor camera hangs in it

    void Initialize(BattlePerformance& inPerf); // forgets the cameras of the battle before

    // ---- events
    void sendMainEvent(const std::string& eventName) { sendCameraEvent(0, eventName); }
    void sendEvent(int32_t uniqueId, const std::string& eventName); // to the combatant's own camera if it takes it
    void sendCameraEvent(int32_t cameraId, const std::string& eventName);
    void setGameObject(int32_t uniqueId, GameObject* obj, const std::string& nameStr); // a variable of the machines

    // ---- cameras of combatants; id 0 means none
    void registerCamera(int32_t uniqueId, int32_t cameraId);
    void deleteCamera(int32_t uniqueId, int32_t cameraId);
    StateMachine* getUniqueFsm(int32_t uniqueId, int32_t* cameraId = nullptr) const;

    // ---- the front and the middle camera are there while a treasure device plays
    void setNormalMode() { setSpecialCamera(false); }
    void setSpecialMode() { setSpecialCamera(true); }

    // ---- moving the whole rig
    void ShakePosition(float range_x, float range_y, float range_z, float tm); // full widths, for so many seconds
    void playCameraAnimation(const std::string& animName);
    void stopCameraAnimation(); // and back to its place
    void update() override;
    COMPONENT(BattleActionCamera)

private:
    void setSpecialCamera(bool active);
    void initializeRegisterFsm(StateMachine& targetFsm);
    std::map<int32_t, Ptr<StateMachine>> cameraFsmDictionary; // by camera id; 0 is the rig's own
    std::map<int32_t, int32_t> cameraTargetDictionary;        // by combatant
    Ptr<BattlePerformance> perf;
    Ptr<StateMachine> mainFsm;
    Shake shake_;
};
}
