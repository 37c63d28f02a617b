#include "game/stage/sequence/device_camera.h"
#include "engine/scene/clip_player.h"
#include "engine/view/light.h"
#include "game/battle/battle_data.h"
#include "game/stage/actors/battle_actor_control.h"
#include "game/stage/director/battle_performance.h"
#include "game/stage/field/battle_performance_bg.h"
#include "game/stage/sequence/battle_sequence_manager.h"
#include "game/stage/sequence/vdr_sequence_manager.h"

namespace game {
FIELDS(USVDRChangeBgEvent, bgName, bgType, parentCamera, aheadLoad, localPos, localEulerAng)
FIELDS(USVDRReplaceTimeScale, targetTimeScale)
FIELDS(USVDRTimeScaleEditEvent, targetTimeScale)
FIELDS(USVDRSetCameraEvent, camPosition)
FIELDS(USVDRAnimationCameraEvent, cutNumName, playbackSpeed)
FIELDS(USVDRCameraSettingsEvent, farClipPlane, nearClipPlane)
FIELDS(USVDRCameraFlipEvent, cameraFlip, restoreFlip)
FIELDS(USVDRShakeCameraEvent, verticalShakeSize, horizontalShakeSize)
FIELDS(ColourEvent)
FIELDS(USVDRCameraEffectEvent, effectType, effectValue, isEnabled_)
FIELDS(USVDRToggleImageEffect, type, isEnable)
FIELDS(USVDRGrayscaleEffectEvent, fadeCurve)
FIELDS(USVDRSaturationEffect, saturationCurve, maxValue)
FIELDS(USVDRContrastEffectEvent, contrastCurve)
FIELDS(USVDRFadeEvent, fadeCurve, fadeColour)
FIELDS(USVDRAmbientFadeEvent, fadeCurve, fadeColorFrom, fadeColorTo)

// ---- time and ground
void USVDRChangeBgEvent::prepare() {
    if (!performance() || (!bgName.empty() && bgName != "0")) return;
    bgName = std::to_string(performance()->CurrentGroundNo);
    bgType = std::to_string(performance()->CurrentGroundType);
}
void USVDRChangeBgEvent::fire() {
    if (!performance()) return;
    bool isLast = std::ranges::none_of(timeline()->events(), [this](auto event) {
        return event->at > at && dynamic_cast<USVDRChangeBgEvent*>(event);
    });
    if (player()->isSkipped() && !isLast) return; // nobody would see it
    length = 1;
    player()->hold();
    performance()->bgPerf->changeBg({.bgNo = std::atoi(bgName.c_str()),
                                     .tp = std::atoi(bgType.c_str()),
                                     .pos = localPos,
                                     .rot = localEulerAng,
                                     .changeDirect = true,
                                     .parentCamera = parentCamera,
                                     .callback = [player = Ptr(player()), ground = performance()->bgPerf] {
                                         if (ground) ground->setCutNodeNoble(true);
                                         if (player) player->goOn();
                                     }});
}
void USVDRReplaceTimeScale::fire() {
    double before = world().clock.scale;
    world().clock.scale = before * double(targetTimeScale);
    untilOver([before] { world().clock.scale = before; });
}
void USVDRTimeScaleEditEvent::fire() {
    if (!performance() || !performance()->data->IsHighspeedTd(actor()->BattleSvtData())) return;
    double before = world().clock.scale;
    world().clock.scale = double(targetTimeScale);
    untilOver([before] { world().clock.scale = before; });
}

// ---- the view
void USVDRSetCameraEvent::fire() {
    static constexpr std::array PLACES{"Unit_Player2", "Unit_Enemy2", "NobleStartPos_player", "NobleStartPos_enemy",
                                       "BattleFazeCameraPos"};
    auto at = size_t(camPosition);
    if (isEnemys() && at < 4) at ^= 1; // its own side is the other one
    auto place = scene() ? scene()->getCameraTransform(PLACES[at]) : nullptr;
    auto camera = place ? scene()->mainCamera() : nullptr;
    if (!camera) return;
    auto& eye = camera->gameObject();
    untilDeviceEnds([eye = Ptr(&eye), position = eye.localPosition(), rotation = eye.localRotation()] {
        if (!eye) return;
        eye->localPosition(position);
        eye->localRotation(rotation);
    });
    eye.position(place->position());
    eye.rotation(place->rotation());
}
void USVDRAnimationCameraEvent::fire() {
    auto camera = performance() ? performance()->actorcamera() : nullptr;
    auto rig = player()->created("animCamLoc");
    if (!rig) rig = player()->create("animCamLoc");
    auto clips = rig ? rig->getBelow<ClipPlayer>() : nullptr;
    auto clip = clips ? clips->state(cutNumName) : nullptr;
    auto root = rig ? rig->find("animCam_root") : nullptr;
    if (!camera || !clip || !root) return;
    rig->position(actor()->gameObject().position());
    rig->localScale({isEnemys() ? -1 : 1, 1, 1});
    rig->isActive(true);
    clips->play(cutNumName);
    clip->speed = 0; // the event moves it
    length = clip->length() / std::max(playbackSpeed, 0.01f);
    clips_ = clips;
    aim_ = rig->find("animCam_aim");
    camera_ = &camera->gameObject();
    auto place = camera_->localPosition();
    auto rotation = camera_->localRotation();
    untilOver([camera = camera_, parent = Ptr(camera_->parent()), place, rotation] {
        if (!camera) return;
        camera->parent(parent);
        camera->localPosition(place);
        camera->localRotation(rotation);
        camera->localScale(Vec3(1));
    });
    camera_->parent(root);
    camera_->localPosition({});
    camera_->localRotation({1, 0, 0, 0});
    camera_->localScale(Vec3(1));
    process(0);
}
void USVDRAnimationCameraEvent::process(float time) {
    auto clip = clips_ ? clips_->state(cutNumName) : nullptr;
    if (!clip || !camera_) return;
    clip->time = std::min(time * playbackSpeed, clip->length());
    clips_->sample();
    if (aim_)
        camera_->rotation(glm::quatLookAtLH(glm::normalize(aim_->position() - camera_->position()), Vec3(0, 1, 0)));
}
void USVDRCameraSettingsEvent::fire() {
    if (auto camera = scene()->mainCamera()) {
        untilOver([camera = Ptr(camera), far = camera->farthest(), near = camera->nearest()] {
            if (!camera) return;
            camera->farthest(far);
            camera->nearest(near);
        });
        camera->farthest(farClipPlane);
        camera->nearest(nearClipPlane);
    }
}
void USVDRCameraFlipEvent::fire() {
    if (auto camera = scene()->mainCamera()) {
        auto back = [camera = Ptr(camera), before = camera->isMirrored()] {
            if (camera) camera->isMirrored(before);
        };
        restoreFlip ? untilOver(back) : untilDeviceEnds(back);
        camera->isMirrored(cameraFlip);
    }
}
void USVDRShakeCameraEvent::place(Vec3 offset) {
    auto camera = performance() ? performance()->actorcamera() : nullptr;
    if (!camera) return;
    camera->gameObject().localPosition(camera->gameObject().localPosition() - offset_ + offset);
    offset_ = offset;
}
void USVDRShakeCameraEvent::fire() {
    untilOver([this] { place({}); });
}
void USVDRShakeCameraEvent::process(float time) {
    constexpr float SIZE = 0.01f, FAST = 61, FASTER = 83; // in turn it points everywhere
    float left = length > 0 ? 1 - std::min(time / length, 1.0f) : 0;
    place(Vec3(horizontalShakeSize * std::sin(time * FAST), verticalShakeSize * std::cos(time * FASTER), 0) * SIZE *
          left);
}

// ---- colours
void ColourEvent::fire() {
    CurveEvent::fire();
    if (auto camera = scene()->mainCamera()) {
        untilDeviceEnds([camera = Ptr(camera)] {
            if (camera) ColourEffect::of(*camera).look({});
        });
    }
}
void ColourEvent::change(const std::function<void(ColourEffect::Look&)>& change) {
    if (auto camera = scene()->mainCamera()) {
        auto& effect = ColourEffect::of(*camera);
        auto look = effect.look();
        change(look);
        effect.look(look);
    }
}
void USVDRCameraEffectEvent::fire() {
    ColourEvent::fire();
    length = 0;
    if (effectType == CameraEffectType::Grayscale)
        change([this](auto& look) { look.grey = isEnabled_ ? effectValue : 0; });
}
void USVDRToggleImageEffect::fire() {
    if (!isEnable)
        change([this](auto& look) { (type == ImageEffectType::Constrast ? look.contrast : look.saturation) = 1; });
}
void USVDRGrayscaleEffectEvent::apply(float value) {
    change([value](auto& look) { look.grey = value; });
}
void USVDRSaturationEffect::apply(float value) {
    change([value](auto& look) { look.saturation = value; });
}
void USVDRContrastEffectEvent::process(float time) {
    USVDRSaturationEffect::process(time);
    change([&](auto& look) { look.contrast = std::clamp(contrastCurve.at(time), 0.0f, maxValue); });
}
void USVDRFadeEvent::apply(float value) {
    if (scene()) scene()->colour({fadeColour.r, fadeColour.g, fadeColour.b, value});
}
void USVDRAmbientFadeEvent::fire() {
    CurveEvent::fire();
    untilDeviceEnds([before = SceneLight::ambient()] { SceneLight::ambient(before); });
}
void USVDRAmbientFadeEvent::apply(float value) {
    auto colour = fadeColorFrom + (fadeColorTo - fadeColorFrom) * value;
    SceneLight::ambient({colour.r, colour.g, colour.b, 1});
}
}
