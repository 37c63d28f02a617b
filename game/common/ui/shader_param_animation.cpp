/*
 * Two components copy their fields into a material every frame. The first writes freely named
 * numbers and texture offsets, having looked up material and names at its start; the second writes
 * the edge and softness once on waking, then just progress and colour.
 */
#include "game/common/ui/shader_param_animation.h"
#include "engine/view/renderer.h"

namespace game {
FIELDS(ShaderParamAnimation, FloatType, VectorType, FloatNameA, FloatNameB, FloatNameC, FloatNameD, FloatValueA,
       FloatValueB, FloatValueC, FloatValueD, Vector2NameA, Vector2NameB, Vector2NameC, Vector2NameD, Vector2ValueA,
       Vector2ValueB, Vector2ValueC, Vector2ValueD)
FIELDS(ShaderCutoutDisplayProgress, startPos, transmissionRatioRange, isSharedMaterial, displayProgress,
       multiplySyntheticColor)

void ShaderParamAnimation::SetupMaterial() {
    auto renderer = get<Renderer>();
    material = renderer ? renderer->material() : nullptr;
    // Taken once: a name changed later has no effect until this runs again.
    floats_ = {FloatNameA, FloatNameB, FloatNameC, FloatNameD};
    textures_ = {Vector2NameA, Vector2NameB, Vector2NameC, Vector2NameD};
}
void ShaderParamAnimation::UpdateMaterial() {
    if (!material) return;
    const float values[] = {FloatValueA, FloatValueB, FloatValueC, FloatValueD};
    const Vec2 offsets[] = {Vector2ValueA, Vector2ValueB, Vector2ValueC, Vector2ValueD};
    // The enumeration's value is the count: Float_2 writes A and B. It must not exceed 4, the
    // length of these arrays.
    for (size_t i = 0; i < size_t(FloatType); ++i) material->number(floats_[i], values[i]);
    for (size_t i = 0; i < size_t(VectorType); ++i) material->textureOffset(textures_[i], offsets[i]);
}

static const Property DisplayProgress = "_DisplayProgress", SyntheticColor = "_MultiplySyntheticColor";

void ShaderCutoutDisplayProgress::wake() {
    auto renderer = get<Renderer>();
    if (!renderer) return;
    shaderMaterial = isSharedMaterial ? renderer->sharedMaterial() : renderer->material();
    if (!shaderMaterial) return;
    using From = DisplayStartPosition;
    // Two flags tell four edges apart, vertical and proportion: Left 0 1, Top 1 0, Right 0 0,
    // Bottom 1 1.
    shaderMaterial->whole("_IsVertical", startPos == From::Top || startPos == From::Bottom);
    shaderMaterial->whole("_IsProportion", startPos == From::Left || startPos == From::Bottom);
    shaderMaterial->number("_TransmissionRatioRange", transmissionRatioRange);
    // A range of 0.5 gives 2; a range of 0 gives 0 instead of a division by zero.
    shaderMaterial->number("_TransmissionCoefficient", transmissionRatioRange > 0 ? 1 / transmissionRatioRange : 0);
    // Puts the first progress and colour in at once, without waiting for a frame.
    update();
}
void ShaderCutoutDisplayProgress::update() {
    if (!shaderMaterial) return;
    shaderMaterial->number(DisplayProgress, displayProgress);
    shaderMaterial->colour(SyntheticColor, multiplySyntheticColor);
}
}
