/*
 * Lends the battle's camera to the events of a device and gives it back afterwards. setup notes
 * the view and colours that lookBack restores, so it has to come first. In between, look and ride
 * take the camera from each other through rider_, while view_ keeps the place to return to. shake_
 * is held apart from the views and added whenever one is shown.
 */
#include "game/stage/sequence/vdr_sequence_manager.h"
#include "engine/scene/tween.h"
#include "engine/view/camera.h"
#include "engine/view/sprite.h"
#include "game/common/helpers/game_object_extensions.h"
#include "game/stage/director/battle_performance.h"
#include "game/stage/field/battle_action_camera.h"
#include "game/stage/sequence/battle_sequence_manager.h"
#include "game/story/script_manager.h"

namespace game {
FIELDS(VDRSequenceManager, faderObject, way)
CALLABLE(VDRSequenceManager, OnClickSkip)

// ---- the battle
void VDRSequenceManager::setup(BattlePerformance& performance) {
    performance_ = &performance;
    if (!mainCamera()) return;
    cameraRoot_ = mainCamera()->gameObject().parent();
    before_ = view_ = current();
    coloursBefore_ = ColourEffect::of(*mainCamera()).look();
}
Camera* VDRSequenceManager::mainCamera() const { return performance_ ? performance_->actorcamera() : nullptr; }
GameObject* VDRSequenceManager::getCameraTransform(const std::string& name) const {
    auto rig = performance_ ? performance_->actioncamera.get() : nullptr;
    return rig ? FindDeep(rig->gameObject(), name) : nullptr;
}
GameObject* VDRSequenceManager::getCharacterPosition(const std::string& name) const {
    return performance_ ? performance_->getFieldMotionObject(name) : nullptr;
}

// ---- from where it looks
VDRSequenceManager::View VDRSequenceManager::current() const {
    auto& eye = mainCamera()->gameObject();
    // The shake is taken off, because show adds it again.
    return {eye.localPosition() - shake_, eye.localRotation()};
}
void VDRSequenceManager::show(const View& view) {
    auto camera = mainCamera();
    if (!camera) return;
    auto& eye = camera->gameObject();
    // After a ride the camera still hangs under the rider's root. It has to change parents first,
    // since the values below are relative to the parent.
    if (cameraRoot_ && eye.parent() != cameraRoot_) eye.parent(cameraRoot_);
    eye.localPosition(view.position + shake_);
    eye.localRotation(view.rotation);
    eye.localScale(Vec3(1));
}
void VDRSequenceManager::look(GameObject& place) {
    constexpr double FOLLOWED = 1;
    if (!mainCamera()) return;
    rider_ = nullptr;
    place_ = &place;
    followsUntil_ = world().clock.time + FOLLOWED;
    lateUpdate();
}
void VDRSequenceManager::lateUpdate() {
    if (!place_ || rider_ || !mainCamera() || world().clock.time > followsUntil_) return;
    auto& eye = mainCamera()->gameObject();
    if (cameraRoot_ && eye.parent() != cameraRoot_) eye.parent(cameraRoot_);
    eye.position(place_->position());
    eye.rotation(place_->rotation());
    // Not through current(): the position was just set without the shake, and taking it off would
    // shift the view.
    view_ = {eye.localPosition(), eye.localRotation()};
    show(view_);
}
void VDRSequenceManager::ride(Component& rider, GameObject& root) {
    if (!mainCamera()) return;
    // Only the first of several riders in a row saves the view; later on the camera's local place
    // belongs to another's root.
    if (!rider_) view_ = current();
    rider_ = &rider;
    auto& eye = mainCamera()->gameObject();
    eye.parent(&root);
    eye.localPosition(shake_);
    eye.localRotation({1, 0, 0, 0});
    eye.localScale(Vec3(1));
}
void VDRSequenceManager::getOff(Component& rider) {
    if (!isRidden(rider)) return;
    rider_ = nullptr;
    show(view_);
}
void VDRSequenceManager::shake(Vec3 offset) {
    auto before = std::exchange(shake_, offset);
    // The new offset replaces the old one: x at 6 with a shake of 1 becomes 7 when the offset is
    // 2.
    if (auto camera = mainCamera())
        camera->gameObject().localPosition(camera->gameObject().localPosition() - before + offset);
}
// The shake is cleared before show, which would add it to the old view, and place_ is cleared so
// that lateUpdate doesn't pull the camera back.
void VDRSequenceManager::lookBack() {
    place_ = nullptr;
    rider_ = nullptr;
    shake_ = {};
    show(before_);
    if (mainCamera()) ColourEffect::of(*mainCamera()).look(coloursBefore_);
}

// ---- over it
Colour VDRSequenceManager::colour() const { return faderObject->colour(); }
void VDRSequenceManager::colour(Colour colour) { faderObject->colour(colour); }
void VDRSequenceManager::leave(Colour left, float time) {
    way->isActive(false);
    ScriptManager::closeNpCaptions();
    colour(left);
    // A sheet that can hardly be seen, or no time to fade, ends it at once.
    if (left.a < 0.01f || time <= 0) return destroy(&gameObject());
    // Only the alpha runs to 0 while the colour stays, so the sheet doesn't darken on its way out.
    ColourTween::begin(faderObject->gameObject(), time, {left.r, left.g, left.b, 0}).onFinished.add(whileAlive([this] {
        destroy(&gameObject());
    }));
}
void VDRSequenceManager::OnClickSkip() {
    if (auto player = BattleSequenceManager::Instance()) player->skip();
}
}
