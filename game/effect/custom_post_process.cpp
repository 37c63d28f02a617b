/*
 * Draws a camera's picture again with depth blur, glow or both. apply() turns a setting and a
 * distance into the fields, and render() hands those fields to the materials that wake() made. The
 * passes work on smaller temporary textures, each of which is released once the last copy that
 * reads it is done. The two switches also decide whether the component runs at all.
 */
#include "game/effect/custom_post_process.h"

namespace game {
FIELDS(CustomPostProcess, DofIntensity, DofTargetLength, DofNearMinLength, DofNearMaxLength, DofFarMinLength,
       DofFarMaxLength, DofDepthLimit, BloomThreshold, BloomIntensity, BloomBlurSize, BloomBlurIterations, dofEnabled,
       bloomEnabled)

float CustomPostProcessSetting::GetDofDistanceRatio(float distance) const {
    // With the limits 0.5 and 3 a distance of 1.75 gives 0.5; nearer than 0.5 gives 0 and farther
    // than 3 gives 1.
    return std::clamp((distance - DofFocusMinDistance) / (DofFocusMaxDistance - DofFocusMinDistance), 0.0f, 1.0f);
}
CustomPostProcessSetting::DofSetting CustomPostProcessSetting::at(float distance) const {
    float part = GetDofDistanceRatio(distance);
    // The member pointer picks the same field from both settings. Halfway between them,
    // intensities of 1 and 3 give 2.
    auto between = [&](float DofSetting::* value) {
        return std::lerp(DofFocusMinSetting.*value, DofFocusMaxSetting.*value, part);
    };
    return {between(&DofSetting::intensity), between(&DofSetting::nearMinLength), between(&DofSetting::nearMaxLength),
            between(&DofSetting::farMinLength), between(&DofSetting::farMaxLength)};
}

void CustomPostProcess::wake() {
    dofMaterial = Material::create(Shader::find("Hidden/DepthOfField"));
    dofBlurMaterial = Material::create(Shader::find("Hidden/Blur"));
    bloomMaterial = Material::create(Shader::find("Hidden/Bloom"));
}
void CustomPostProcess::DofEnabled(bool on) {
    dofEnabled = on;
    // The component stays on while either effect is wanted and goes off with the last one.
    isEnabled(dofEnabled || bloomEnabled);
}
void CustomPostProcess::BloomEnabled(bool on) {
    bloomEnabled = on;
    isEnabled(dofEnabled || bloomEnabled);
}
// Takes over everything but DofDepthLimit, which keeps its value.
void CustomPostProcess::apply(const CustomPostProcessSetting& setting, float distance) {
    auto dof = setting.at(distance);
    DofIntensity = dof.intensity;
    DofTargetLength = distance;
    DofNearMinLength = dof.nearMinLength;
    DofNearMaxLength = dof.nearMaxLength;
    DofFarMinLength = dof.farMinLength;
    DofFarMaxLength = dof.farMaxLength;
    BloomThreshold = setting.BloomThreshold;
    BloomIntensity = setting.BloomIntensity;
    BloomBlurSize = setting.BloomBlurSize;
    BloomBlurIterations = setting.BloomBlurIterations;
    // Written straight to the field, because BloomEnabled() below then sets the component's state
    // from both flags. It has to come first.
    dofEnabled = setting.DofEnabled;
    BloomEnabled(setting.BloomEnabled);
}

void CustomPostProcess::render(RenderTexture& source, RenderTexture* destination) {
    if (dofEnabled && bloomEnabled) {
        // The glow is drawn first, at full size, so that the depth blur softens it together with
        // the picture.
        auto bright = RenderTexture::temporary(source.width(), source.height());
        RenderBloom(source, bright);
        RenderDof(*bright, destination);
        RenderTexture::release(bright);
    } else if (dofEnabled) {
        RenderDof(source, destination);
    } else if (bloomEnabled) {
        RenderBloom(source, destination);
    } else {
        // With both off the picture must still reach the destination.
        graphics().copy(&source, destination);
    }
}
void CustomPostProcess::RenderDof(RenderTexture& source, RenderTexture* destination) {
    // The least range handed to the shader. Where the greatest length isn't above the smallest,
    // the difference would be zero or negative.
    constexpr float Shortest = 1e-5f;
    Ptr<RenderTexture> levels[3];
    for (int32_t i = 0; i < 3; ++i) { // each a little softer
        levels[i] = RenderTexture::temporary(source.width() / 2, source.height() / 2, false);
        // With an intensity of 1 the factors are 1, 1.2 and 1.4. Each level is blurred from the
        // source and not from the level before.
        dofBlurMaterial->number("_Factor", float(1 + 0.2 * i) * DofIntensity);
        blur(source, *levels[i], *dofBlurMaterial);
        dofMaterial->texture("_MipmapTex" + std::to_string(i), levels[i]);
    }
    for (auto [name, value] : {std::pair("_Intensity", DofIntensity),
                               {"_TargetLength", DofTargetLength},
                               {"_NearMinLength", DofNearMinLength},
                               {"_NearRangeLength", std::max(DofNearMaxLength - DofNearMinLength, Shortest)},
                               {"_FarMinLength", DofFarMinLength},
                               {"_FarRangeLength", std::max(DofFarMaxLength - DofFarMinLength, Shortest)},
                               {"_DepthLimit", DofDepthLimit}})
        dofMaterial->number(name, value);
    graphics().copy(&source, destination, dofMaterial);
    // The material reads these levels during the copy above, so they can't be released sooner.
    for (auto& level : levels) RenderTexture::release(level);
}
void CustomPostProcess::RenderBloom(RenderTexture& source, RenderTexture* destination) {
    auto light = RenderTexture::temporary(source.width() / 4, source.height() / 4, false);
    bloomMaterial->number("_Spread", BloomBlurSize);
    bloomMaterial->vector("_ThresholdParams", {1, -BloomThreshold, 0, 0});
    graphics().copy(&source, light, bloomMaterial, 0);
    // Draws the light into a new texture and lets that take its place, so one is held between
    // steps. Sizes stop at 1, since halving a small picture would reach 0.
    auto next = [&](int32_t width, int32_t height, int32_t pass) {
        auto softer = RenderTexture::temporary(std::max(width, 1), std::max(height, 1), false);
        graphics().copy(light, softer, bloomMaterial, pass);
        RenderTexture::release(light);
        light = softer;
    };
    // Two iterations make one step down and one up: a picture of 1920x1080 goes from 480x270 to
    // 240x135 and back. Halving rounds down, so with three it ends at 480x268. With one iteration
    // or fewer neither loop runs.
    for (int32_t i = 1; i < BloomBlurIterations; ++i) next(light->width() / 2, light->height() / 2, 1);
    for (int32_t i = 1; i < BloomBlurIterations; ++i) next(light->width() * 2, light->height() * 2, 2);
    bloomMaterial->number("_BloomIntensity", BloomIntensity);
    bloomMaterial->texture("_BloomTex", light);
    graphics().copy(&source, destination, bloomMaterial, 3);
    RenderTexture::release(light);
}
}
