#pragma once
// The screen stands still and grows blurred, or the old picture gives way to the new one. Whoever begins one says in
// each frame which frame it is; nothing else moves it on.
//
//     effect->StartBlur(20); … effect->UpdateFrame(n); … effect->StopBlur(20);
#include "game/effect/camera_effect.h"

namespace game {
class ScreenEffect : public CameraEffect {
public:
    void UpdateFrame(int32_t frame) { nowFrame = frame; }
    ~ScreenEffect() override;
    COMPONENT(ScreenEffect)

protected:
    void begin(int32_t frames); // a running one goes on from its picture
    bool isPending() const { return durationFrame != -1; }
    float progress(RenderTexture& source, bool captures); // 0 to 1; takes the picture of a new one
    Ptr<RenderTexture> captureTexture, blurTexture;

private:
    int32_t nowFrame = 0, startFrame = 0, endFrame = 0, durationFrame = -1;
};

class ScreenEffectBlur : public ScreenEffect {
public:
    enum class State : int32_t { NONE, START, STOP, KEEP };
    Curve curve; // how strong, by progress; as strong as it is far when empty
    float intensity = 1;
    Ptr<Material> material;

    void StartBlur(int32_t frames);
    void StopBlur(int32_t frames);
    bool IsCaptureing() const { return state == State::START && isPending(); }
    bool Actived() const { return state == State::START || state == State::KEEP; }
    void render(RenderTexture& source, RenderTexture* destination) override;
    void wake() override;
    COMPONENT(ScreenEffectBlur)

private:
    State state = State::NONE;
};

class ScreenEffectCrossFade : public ScreenEffect {
public:
    Curve blurCurve, fadeCurve;
    float intensity = 1;
    Ptr<Material> blurMaterial, fadeMaterial;

    void StartCrossFade(int32_t frames);
    bool IsCaptureing() const { return isPending(); }
    void render(RenderTexture& source, RenderTexture* destination) override;
    void wake() override;
    COMPONENT(ScreenEffectCrossFade)
};
}
