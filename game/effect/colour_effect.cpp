#include "game/effect/colour_effect.h"

namespace game {
FIELDS(ColourEffect)

ColourEffect& ColourEffect::of(Camera& camera) {
    if (auto own = camera.get<ColourEffect>()) return *own;
    auto& made = camera.gameObject().add<ColourEffect>();
    made.isEnabled(false);
    return made;
}
void ColourEffect::look(const Look& look) {
    look_ = look;
    isEnabled(look != Look());
}
void ColourEffect::render(RenderTexture& source, RenderTexture* destination) {
    if (!material_) material_ = Material::create(Shader::find("Hidden/Saturation"));
    material_->number("_Saturation", look_.saturation * (1 - look_.grey));
    material_->number("_Contrast", look_.contrast);
    graphics().copy(&source, destination, material_);
}
}
