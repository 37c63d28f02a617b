/*
 * Changes the clock, the ground, the camera and the colours of the picture while a device plays.
 * Most events here note what they find, set their own value and leave a function with untilOver()
 * or untilDeviceEnds() that puts the old one back; what was found must therefore be read before it
 * is changed. Those functions hold Ptrs and test them, as the camera or scene may be gone by then.
 * Colour events go through ColourEvent::change(), which alters one part of a look and leaves the
 * others, so that several can be at work together.
 */
#include "game/stage/sequence/device_camera.h"
#include "engine/core/random.h"
#include "engine/scene/clip_player.h"
#include "engine/view/light.h"
#include "game/battle/battle_data.h"
#include "game/stage/actors/battle_actor_control.h"
#include "game/stage/director/battle_cut_ins.h"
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
FIELDS(USVDRShakeCameraEvent, verticalShakeSize, horizontalShakeSize, isFiexedUpdate)
FIELDS(ColourEvent, isAffectedCutInCamera)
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
    // Last is whoever has no later change of ground behind him; two at the same moment both count.
    // After a skip the last one must still load, or the device would end on the wrong ground.
    bool isLast = std::ranges::none_of(timeline()->events(), [this](auto event) {
        return event->at > at && dynamic_cast<USVDRChangeBgEvent*>(event);
    });
    if (player()->isSkipped() && !isLast) return; // nobody would see it
    length = 1;
    // Held before the change is asked for, so that goOn() finds its hold() even if the callback
    // comes at once.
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
    // A factor on the present speed: at 2, a target of 1.5 gives 3. USVDRTimeScaleEditEvent sets
    // 1.5 itself, whatever ran before.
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
    // Flipping the lowest bit swaps 0 with 1 and 2 with 3, so PlayerNp becomes
    // "NobleStartPos_enemy" for an enemy. Place 4 belongs to both sides and stays.
    if (isEnemys() && at < 4) at ^= 1; // its own side is the other one
    if (auto place = scene() ? scene()->getCameraTransform(PLACES[at]) : nullptr) scene()->look(*place);
}
void USVDRAnimationCameraEvent::fire() {
    if (!performance()) return;
    auto rig = player()->created("animCamLoc");
    if (!rig) rig = player()->create("animCamLoc");
    auto clips = rig ? rig->getBelow<ClipPlayer>() : nullptr;
    auto clip = clips ? clips->state(cutNumName) : nullptr;
    auto root = rig ? rig->find("animCam_root") : nullptr;
    // Nobody has touched the camera yet, so without clip or root it stays where it is.
    if (!clip || !root) return;
    rig->position(actor()->gameObject().position());
    // For enemies the ride is mirrored, not turned.
    rig->localScale({isEnemys() ? -1 : 1, 1, 1});
    rig->isActive(true);
    clips->play(cutNumName);
    clip->speed = 0; // the event moves it
    // A clip of 3 seconds at speed 1.5 lasts 2. The lower bound keeps a speed of 0 from dividing
    // by zero.
    length = clip->length() / std::max(playbackSpeed, 0.01f);
    clips_ = clips;
    aim_ = rig->find("animCam_aim");
    untilOver([scene = Ptr(scene()), self = Ptr<Component>(this)] {
        if (scene && self) scene->getOff(*self);
    });
    scene()->ride(*this, *root);
    // Places the camera in the first pose at once, instead of at the next step.
    process(0);
}
void USVDRAnimationCameraEvent::process(float time) {
    auto clip = clips_ ? clips_->state(cutNumName) : nullptr;
    // Once the camera is off this ride, the event must not go on turning it.
    if (!clip || !scene()->isRidden(*this)) return;
    clip->time = std::min(time * playbackSpeed, clip->length());
    clips_->sample();
    if (!aim_) return;
    auto& eye = scene()->mainCamera()->gameObject();
    // Only after sample(), since the clip may have moved both the eye and what it looks at.
    eye.rotation(glm::quatLookAtLH(glm::normalize(aim_->position() - eye.position()), Vec3(0, 1, 0)));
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
void USVDRShakeCameraEvent::fire() {
    steps_ = 0;
    // Below 0 it means that nothing was shown yet, so the first step is never held back.
    shown_ = -1;
    untilOver([scene = Ptr(scene())] {
        if (scene) scene->shake({});
    });
}
void USVDRShakeCameraEvent::process(float time) { // to and fro, never twice to the same side
    constexpr float STEP = 0.02f, PI = glm::pi<float>();
    // At 60 pictures a second one lasts 0.0167, less than STEP, so every second one shakes.
    if (isFiexedUpdate && shown_ >= 0 && time - shown_ < STEP) return;
    shown_ = time;
    auto step = float(steps_++);
    float x = randomRange(0.0f, horizontalShakeSize), y = randomRange(0.0f, verticalShakeSize);
    // The height changes sides at each step. Sideways the cosine has a period of 2.8 steps, which
    // gives +, -, -, +, -; the two don't fall into one rhythm.
    scene()->shake({std::cos(step * PI / 1.4f) < 0 ? -x : x, std::cos(step * PI) < 0 ? -y : y, 0});
}

// ---- colours
void ColourEvent::change(const std::function<void(ColourEffect::Look&)>& change) {
    // `change` runs once for the camera and once for the cut-ins, each time on that one's own
    // look, so it must not count on being called a single time.
    if (auto camera = scene()->mainCamera()) {
        auto& effect = ColourEffect::of(*camera);
        auto look = effect.look();
        change(look);
        effect.look(look);
    }
    if (!performance() || !isAffectedCutInCamera) return;
    auto& cutIns = *performance()->get<BattleCutIns>();
    auto look = cutIns.deviceColours();
    change(look);
    cutIns.deviceColours(look);
}
void USVDRCameraEffectEvent::fire() {
    CurveEvent::fire();
    length = 0;
    if (effectType == CameraEffectType::Grayscale)
        change([this](auto& look) { look.grey = isEnabled_ ? effectValue : 0; });
}
void USVDRToggleImageEffect::fire() {
    // Calls CurveEvent::fire() and not that of its parent class, which with its default values
    // would set grey to 0.
    CurveEvent::fire();
    length = 0;
    // Only the switch is touched; the values of the filter remain for when it is turned on again.
    change([this](auto& look) { (type == ImageEffectType::Constrast ? look.harsh : look.pale).isOn = isEnable; });
}
void USVDRGrayscaleEffectEvent::apply(float value) {
    change([value](auto& look) { look.grey = value; });
}
void USVDRSaturationEffect::filter(float saturation, float contrast) {
    // filterOf() decides which filter is replaced: `pale` here, `harsh` for
    // USVDRContrastEffectEvent, which shares this way.
    change([&](auto& look) { filterOf(look) = {saturation, contrast}; });
}
void USVDRContrastEffectEvent::fire() {
    USVDRSaturationEffect::fire();
    // The parent knows only the saturation curve. If that leaves a length of 1 and the contrast
    // curve ends at 2.5, the event lasts 2.5.
    length = std::max(length, contrastCurve.endTime());
}
void USVDRContrastEffectEvent::end() {
    // Both curves are shown at their end before it closes. CurveEvent::end() is passed over, since
    // curve() names just one of them.
    process(length);
    DeviceEvent::end();
}
void USVDRContrastEffectEvent::process(float time) {
    filter(std::clamp(saturationCurve.at(time), 0.0f, maxValue), std::clamp(contrastCurve.at(time), 0.0f, maxValue));
}
void USVDRFadeEvent::apply(float value) {
    // The curve is the sheet's opacity; the alpha of fadeColour itself is not used.
    if (scene()) scene()->colour({fadeColour.r, fadeColour.g, fadeColour.b, value});
}
void USVDRAmbientFadeEvent::fire() {
    CurveEvent::fire();
    untilDeviceEnds([before = SceneLight::ambient()] { SceneLight::ambient(before); });
}
void USVDRAmbientFadeEvent::apply(float value) {
    // 0 gives the first colour and 1 the second: from 0.2 to 1.0, a value of 0.5 gives 0.6.
    auto colour = fadeColorFrom + (fadeColorTo - fadeColorFrom) * value;
    SceneLight::ambient({colour.r, colour.g, colour.b, 1});
}
}
