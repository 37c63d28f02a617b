#pragma once
// What lies before and behind the point that a camera looks at is blurred, and bright things shine.
#include "game/effect/camera_effect.h"

namespace game {
// How blurred, for two distances of that point; in between it lies between them.
struct CustomPostProcessSetting {
    struct DofSetting {
        float intensity = 1, nearMinLength = 0.5f, nearMaxLength = 1, farMinLength = 0.5f, farMaxLength = 2;
    };
    float DofFocusMinDistance = 0.5f, DofFocusMaxDistance = 3;
    DofSetting DofFocusMinSetting, DofFocusMaxSetting;
    bool DofEnabled = true, BloomEnabled = true;
    float BloomThreshold = 0.25f, BloomIntensity = 1, BloomBlurSize = 1;
    int32_t BloomBlurIterations = 2;
    float GetDofDistanceRatio(float distance) const;
    DofSetting at(float distance) const;
};

class CustomPostProcess : public CameraEffect {
public:
    float DofIntensity = 1, DofTargetLength = 1, DofNearMinLength = 0.5f, DofNearMaxLength = 1, DofFarMinLength = 0.5f,
          DofFarMaxLength = 2, DofDepthLimit = 0, BloomThreshold = 0.25f, BloomIntensity = 1, BloomBlurSize = 1;
    int32_t BloomBlurIterations = 2;

    bool DofEnabled() const { return dofEnabled; }
    void DofEnabled(bool on);
    bool BloomEnabled() const { return bloomEnabled; }
    void BloomEnabled(bool on);
    void apply(const CustomPostProcessSetting& setting, float distance); // of what the camera looks at

    void render(RenderTexture& source, RenderTexture* destination) override;
    void wake() override;
    COMPONENT(CustomPostProcess)

private:
    void RenderDof(RenderTexture& source, RenderTexture* destination);
    void RenderBloom(RenderTexture& source, RenderTexture* destination);
    bool dofEnabled = true, bloomEnabled = true;
    Ptr<Material> dofMaterial, dofBlurMaterial, bloomMaterial;
};
}
