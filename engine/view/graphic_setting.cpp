/*
 * Picks the shadow setting for the device's resolution, and changes the shader of a map's material
 * with its grade.
 */
#include "engine/view/graphic_setting.h"

namespace engine {
FIELDS(ShadowSetting, resolution, distanceMin, distanceMax)
FIELDS(GraphicSetting, shadowSettings, shadowTargetDistanceMin, shadowTargetDistanceMax)
FIELDS(RenderOption, mat)

ShadowSetting* GraphicSetting::GetShadowSetting() {
    auto fits = [](const ShadowSetting& setting) { return setting.resolution == ShadowSetting::current; };
    for (size_t i = 0; i < shadowSettings.size() && !(current_ && fits(*current_)); ++i)
        if (fits(shadowSettings[i])) current_ = &shadowSettings[i];
    return current_;
}

void RenderOption::Setting(Grade grade) {
    // Without a material the grade isn't stored either, so the same call still takes effect once
    // there is one.
    if (!mat || std::exchange(setting_, grade) == grade) return;
    mat->shader(Shader::find(grade == Grade::Normal ? "Adv/Map/Ground_RIM_LM" : "Adv/Map/Texture_RIM_LM"));
}
}
