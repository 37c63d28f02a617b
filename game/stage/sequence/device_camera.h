#pragma once
// What a treasure device does to time, to the ground, to the camera and to the colours of the whole picture.
#include "game/effect/colour_effect.h"
#include "game/stage/sequence/device_event.h"

namespace engine {
class ClipPlayer;
}
namespace game {
// ---- time and ground
class USVDRChangeBgEvent : public DeviceEvent { // the device stands still until the ground is there
public:
    std::string bgName, bgType; // no name or 0: the one on which the device began
    bool parentCamera = false;
    bool aheadLoad = false; // the ground is loaded with the device
    Vec3 localPos{}, localEulerAng{};
    void prepare() override;
    void fire() override;
    COMPONENT(USVDRChangeBgEvent)
};
class USVDRReplaceTimeScale : public DeviceEvent { // so many times as fast as the battle runs
public:
    float targetTimeScale = 1.5f;
    void fire() override;
    COMPONENT(USVDRReplaceTimeScale)
};
class USVDRTimeScaleEditEvent : public DeviceEvent { // this fast, if the player wants devices hurried
public:
    float targetTimeScale = 1.5f;
    void fire() override;
    COMPONENT(USVDRTimeScaleEditEvent)
};

// ---- the view
class USVDRSetCameraEvent : public DeviceEvent { // also takes the camera off a ride
public:
    enum class CameraPosition : int32_t { Players, Enemies, PlayerNp, EnemyNp, All }; // seen from the player's side
    CameraPosition camPosition = CameraPosition::All;
    void fire() override;
    COMPONENT(USVDRSetCameraEvent)
};
// The camera rides on a clip of the device's own rig "animCamLoc", in its node "animCam_root"; if the rig has a node
// "animCam_aim", it keeps looking there.
class USVDRAnimationCameraEvent : public DeviceEvent {
public:
    std::string cutNumName = "treasureArms1_a"; // the clip
    float playbackSpeed = 1;
    void fire() override;
    void process(float time) override;
    COMPONENT(USVDRAnimationCameraEvent)

private:
    Ptr<ClipPlayer> clips_; // of the rig
    Ptr<GameObject> aim_;
};
class USVDRCameraSettingsEvent : public DeviceEvent {
public:
    float farClipPlane = 1000, nearClipPlane = 0.3f;
    void fire() override;
    COMPONENT(USVDRCameraSettingsEvent)
};
class USVDRCameraFlipEvent : public DeviceEvent { // left and right change places
public:
    bool cameraFlip = false, restoreFlip = false; // restored at the event's end, else at the device's
    void fire() override;
    COMPONENT(USVDRCameraFlipEvent)
};
class USVDRShakeCameraEvent : public DeviceEvent {
public:
    float verticalShakeSize = 1, horizontalShakeSize = 1; // units
    bool isFiexedUpdate = false;                          // not faster than 50 times a second
    void fire() override;
    void process(float time) override;
    COMPONENT(USVDRShakeCameraEvent)

private:
    int32_t steps_ = 0;
    float shown_ = -1;
};

// ---- colours of the whole picture
class ColourEvent : public CurveEvent { // changes how the cameras draw, until the device ends
public:
    bool isAffectedCutInCamera = true; // also who comes before the battlefield
    COMPONENT(ColourEvent)

protected:
    void change(const std::function<void(ColourEffect::Look&)>& change);
};
class USVDRCameraEffectEvent : public ColourEvent { // grey; the other kinds look as usual
public:
    enum class CameraEffectType : int32_t { Bloom, MotionBlur, Vignet, Grayscale };
    CameraEffectType effectType = CameraEffectType::Grayscale;
    float effectValue = 0.1f;
    bool isEnabled_ = false;
    void fire() override;
    void process(float) override {}
    void end() override { DeviceEvent::end(); }
    COMPONENT(USVDRCameraEffectEvent)

protected:
    const Curve& curve() const override { return none_; }
    void apply(float) override {}

private:
    Curve none_;
};
class USVDRToggleImageEffect : public USVDRCameraEffectEvent { // off, or on again with the values it had
public:
    enum class ImageEffectType : int32_t { Constrast, Saturation };
    ImageEffectType type = ImageEffectType::Constrast;
    bool isEnable = false;
    void fire() override;
    COMPONENT(USVDRToggleImageEffect)
};
class USVDRGrayscaleEffectEvent : public ColourEvent {
public:
    Curve fadeCurve;
    COMPONENT(USVDRGrayscaleEffectEvent)

protected:
    const Curve& curve() const override { return fadeCurve; }
    void apply(float value) override;
};
class USVDRSaturationEffect : public ColourEvent {
public:
    Curve saturationCurve;
    float maxValue = 1;
    COMPONENT(USVDRSaturationEffect)

protected:
    const Curve& curve() const override { return saturationCurve; }
    float most() const override { return maxValue; }
    void apply(float value) override { filter(value, 1); }
    virtual ColourEffect::Filter& filterOf(ColourEffect::Look& look) const { return look.pale; }
    void filter(float saturation, float contrast);
};
class USVDRContrastEffectEvent : public USVDRSaturationEffect {
public:
    Curve contrastCurve; // either may be the longer one
    void fire() override;
    void process(float time) override;
    void end() override;
    COMPONENT(USVDRContrastEffectEvent)

protected:
    ColourEffect::Filter& filterOf(ColourEffect::Look& look) const override { return look.harsh; }
};
class USVDRFadeEvent : public CurveEvent { // a sheet over everything
public:
    Curve fadeCurve;
    Colour fadeColour{1};
    COMPONENT(USVDRFadeEvent)

protected:
    const Curve& curve() const override { return fadeCurve; }
    void apply(float value) override;
};
class USVDRAmbientFadeEvent : public CurveEvent { // the light that falls on everybody
public:
    Curve fadeCurve;
    Colour fadeColorFrom{1}, fadeColorTo{1};
    void fire() override;
    COMPONENT(USVDRAmbientFadeEvent)

protected:
    const Curve& curve() const override { return fadeCurve; }
    void apply(float value) override;
};
}
