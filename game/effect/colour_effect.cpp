/*
 * Joins grey and two filters into one saturation and one contrast, drawn with a single copy. The
 * filter components draw nothing: they read the camera's look, replace their own part and hand the
 * whole back, which also decides whether the effect is enabled. A look must therefore be changed
 * as a copy and stored through look().
 */
#include "game/effect/colour_effect.h"

namespace game {
FIELDS(ColourEffect)
FIELDS(SaturationImageEffect, saturation)
FIELDS(ContrastImageEffect, contrast)

ColourEffect& ColourEffect::of(Camera& camera) {
    if (auto own = camera.get<ColourEffect>()) return *own;
    auto& made = camera.gameObject().add<ColourEffect>();
    // The default look changes nothing, so it stays off until look() gets another one.
    made.isEnabled(false);
    return made;
}
void ColourEffect::look(const Look& look) {
    look_ = look;
    isEnabled(look.saturation() != 1 || look.contrast() != 1);
}
float ColourEffect::Look::saturation() const {
    // Shares multiply: grey 0.5 and one filter at 0.4 leave 0.5 * 0.4 = 0.2; grey 1 leaves
    // nothing, whatever the filters say.
    float left = 1 - grey;
    for (auto& filter : {pale, harsh}) left *= filter.isOn ? filter.saturation : 1;
    return left;
}
float ColourEffect::Look::contrast() const {
    float all = 1;
    for (auto& filter : {pale, harsh}) all *= filter.isOn ? filter.contrast : 1;
    return all;
}
void ColourEffect::render(RenderTexture& source, RenderTexture* destination) {
    if (!material_) material_ = Material::create(Shader::find("Hidden/Saturation"));
    material_->number("_Saturation", look_.saturation());
    material_->number("_Contrast", look_.contrast());
    graphics().copy(&source, destination, material_);
}

void SaturationImageEffect::filter(bool isOn) const {
    auto camera = get<Camera>();
    if (!camera) return;
    auto& effect = ColourEffect::of(*camera);
    auto look = effect.look();
    set(look, isOn);
    effect.look(look);
}
}
