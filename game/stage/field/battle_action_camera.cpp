/*
 * Shares out camera events among state machines and moves the rig itself by shakes and clips. One
 * map leads from a combatant to a camera id, the other from a camera id to its machine, so several
 * combatants can share one. Initialize() must come first: it enters the rig's own machine as id 0
 * and gives it the camera objects that registered machines copy later.
 */
#include "game/stage/field/battle_action_camera.h"
#include "engine/scene/clip_player.h"
#include "engine/scene/graph.h"
#include "engine/view/camera.h"
#include "game/assets/servant_asset_load_manager.h"
#include "game/common/helpers/game_object_extensions.h"
#include "game/stage/director/battle_performance.h"

namespace game {
FIELDS(BattleActionCamera, actorcamera, frontcamera, middleCamera, cameraNode)
CALLABLE(BattleActionCamera, ShakePosition, playCameraAnimation, stopCameraAnimation)

void BattleActionCamera::Initialize(BattlePerformance& inPerf) {
    // The machine of id 0 sits on the rig's own object, so destroying that object would take the
    // whole rig along.
    for (auto& [id, fsm] : cameraFsmDictionary) {
        if (id != 0 && fsm) destroy(&fsm->gameObject());
    }
    cameraTargetDictionary.clear();
    perf = &inPerf;
    auto sees = [](Camera* camera, std::initializer_list<const char*> layers) {
        if (!camera) return;
        // Cleared first, so that the camera draws the named layers and no others.
        camera->layers(0);
        for (auto layer : layers) camera->draws(layerOf(layer), true);
    };
    sees(actorcamera, {"Battle2D", "BattleBG"});
    sees(frontcamera, {"BattleCutIn"});
    sees(middleCamera, {}); // it only carries what moves with the view
    mainFsm = get<StateMachine>();
    cameraFsmDictionary = {{0, mainFsm}};
    if (!mainFsm) return;
    mainFsm->set("Camera", actorcamera ? &actorcamera->gameObject() : nullptr);
    mainFsm->set("Camera_obj", cameraNode.get());
}

// ---- events
void BattleActionCamera::sendEvent(int32_t uniqueId, const std::string& eventName) {
    int32_t cameraId = 0;
    auto own = getUniqueFsm(uniqueId, &cameraId);
    // If a combatant's camera 12 knows the event as a global one, 12 gets it and the rig's machine
    // hears "CAMERA_END". If it doesn't, or he has no camera, the event goes to 0 and 12 hears the
    // end.
    sendCameraEvent(own && own->hasGlobal(eventName) ? cameraId : 0, eventName);
}
void BattleActionCamera::sendCameraEvent(int32_t cameraId, const std::string& eventName) {
    // Goes over a copy, since what a machine does on an event may register or delete a camera and
    // so change the map during the loop.
    for (auto& [id, fsm] : std::map(cameraFsmDictionary)) {
        if (fsm) fsm->send(id == cameraId ? eventName : "CAMERA_END");
    }
}
void BattleActionCamera::setGameObject(int32_t uniqueId, GameObject* obj, const std::string& nameStr) {
    // Both machines get the variable, because sendEvent() may choose either of them, depending on
    // the event.
    for (auto fsm : {getUniqueFsm(uniqueId), mainFsm.get()}) {
        if (fsm) fsm->set(nameStr, obj);
    }
}

// ---- cameras of combatants
void BattleActionCamera::registerCamera(int32_t uniqueId, int32_t cameraId) {
    if (cameraId == 0) return;
    cameraTargetDictionary.emplace(uniqueId, cameraId);
    // A second user of the same camera is entered above and shares the machine that is already
    // there.
    if (cameraFsmDictionary.contains(cameraId)) return;
    auto action = ServantAssetLoadManager::loadCameraAction(cameraId, &gameObject());
    if (!action) return;
    action->name(std::to_string(cameraId));
    auto fsm = action->get<StateMachine>();
    if (!fsm) return;
    initializeRegisterFsm(*fsm);
    cameraFsmDictionary[cameraId] = fsm;
}
void BattleActionCamera::initializeRegisterFsm(StateMachine& targetFsm) {
    if (!mainFsm) return;
    // The machine must move the same camera and node as the rig's own, so it takes over what
    // Initialize() set there.
    for (auto name : {"Camera", "Camera_obj"}) targetFsm.set(name, mainFsm->get<GameObject*>(name));
}
// Its last user goes: the rig's own machine takes over, or nobody would move the camera until the next event.
void BattleActionCamera::deleteCamera(int32_t uniqueId, int32_t cameraId) {
    if (cameraId == 0) return;
    cameraTargetDictionary.erase(uniqueId);
    // The combatant is already erased here, so this finds other users. If 1 and 2 both have camera
    // 12, it stays when 1 goes and is destroyed when 2 goes.
    auto isUsed = std::ranges::any_of(cameraTargetDictionary, [&](auto& one) { return one.second == cameraId; });
    auto found = cameraFsmDictionary.find(cameraId);
    if (isUsed || found == cameraFsmDictionary.end()) return;
    if (found->second) destroy(&found->second->gameObject());
    // Out of the map before the event below is sent, so that the destroyed machine isn't among
    // those that hear it.
    cameraFsmDictionary.erase(found);
    ServantAssetLoadManager::unloadCameraAction(cameraId);
    sendMainEvent(perf && perf->isPositionTactical() ? "RESET_CAMERA_TAC" : "RESET_CAMERA_BAT");
}
StateMachine* BattleActionCamera::getUniqueFsm(int32_t uniqueId, int32_t* cameraId) const {
    auto target = cameraTargetDictionary.find(uniqueId);
    if (target == cameraTargetDictionary.end()) return nullptr;
    auto fsm = cameraFsmDictionary.find(target->second);
    if (fsm == cameraFsmDictionary.end()) return nullptr;
    // Written when a machine entry is found and otherwise left alone, so the 0 that sendEvent()
    // starts with goes on meaning the rig.
    if (cameraId) *cameraId = target->second;
    return fsm->second;
}

// ---- modes
void BattleActionCamera::setSpecialCamera(bool active) {
    for (auto camera : {frontcamera.get(), middleCamera.get()}) {
        if (camera) camera->gameObject().isActive(active);
    }
}

// ---- the rig
void BattleActionCamera::ShakePosition(float range_x, float range_y, float range_z, float tm) {
    shake_.begin({range_x, range_y, range_z}, tm);
}
void BattleActionCamera::update() {
    // step() is also true in the frame that puts the rig back to its place, so the field hears
    // "SHAKE" for that last move too.
    if (shake_.step(gameObject()) && perf) perf->sendLocalEventFieldMotion("SHAKE");
}
void BattleActionCamera::playCameraAnimation(const std::string& animName) {
    auto player = get<ClipPlayer>();
    auto clip = player ? player->state(animName) : nullptr;
    if (!clip) return;
    // Rewound, so that a clip that is already running starts over. sample() then sets its first
    // pose at once instead of a frame later.
    clip->time = 0;
    player->play(animName);
    player->sample();
}
void BattleActionCamera::stopCameraAnimation() {
    if (auto player = get<ClipPlayer>()) player->stop();
    // Stopping alone would leave the rig wherever the clip had brought it.
    ResetTransform(gameObject());
}
}
