/*
 * Shows a picture on a sprite and scales the object so that it fills the widget. Given and loaded
 * pictures both pass through SetTexture(), which drops the old transparency, sets the sprite up
 * and scales it. The scale the object had at first is kept and multiplied anew each time, so it
 * has to be stored before the first scaling; wake() or SetTexture() does so, whichever comes
 * first.
 */
#include "game/figure/ex_ui_sprite_renderer.h"

namespace game {
FIELDS(ExUISpriteRenderer, spriteRenderer, defaultTexture)
CALLABLE(ExUISpriteRenderer, ClearImage, ReScaleUpdate)

GameObject& ExUISpriteRenderer::build() {
    if (!spriteRenderer) spriteRenderer = &gameObject().ensure<SpriteRenderer>();
    return gameObject();
}
void ExUISpriteRenderer::start() {
    if (defaultTexture) SetImage(defaultTexture);
    ReScaleUpdate();
}

// ---- its picture
void ExUISpriteRenderer::alphaImage(Ptr<Texture> alpha) {
    constexpr const char* WithAlpha = "Custom/Sprite-ScriptActionFigureNormal2";
    auto material = spriteRenderer->material();
    if (!alpha) {
        // The material and its shader stay; just the second picture is taken off.
        if (material && material->has("_SubTex")) material->texture("_SubTex", nullptr);
        return;
    }
    if (!material) spriteRenderer->material(Material::create(Shader::find(WithAlpha)));
    material = spriteRenderer->material();
    // A material that came from elsewhere may lack the slot for a second picture, so its shader is
    // exchanged before the picture is set.
    if (!material->has("_SubTex")) material->shader(Shader::find(WithAlpha));
    material->texture("_SubTex", alpha);
}
void ExUISpriteRenderer::SetTexture(Ptr<Texture> texture) {
    // Otherwise the transparency of the picture before would cut into this one.
    alphaImage(nullptr);
    spriteRenderer->texture(texture);
    // One pixel is one unit, which lets scaleToSize() divide the size of the widget by that of the
    // texture.
    spriteRenderer->pixelsPerUnit(1);
    spriteRenderer->pivot(pivotOffset());
    InitBaseScale();
    scaleToSize();
}
void ExUISpriteRenderer::SetImage(Ptr<Texture> texture) {
    assets.finish();
    SetTexture(texture);
}
void ExUISpriteRenderer::ClearImage() {
    spriteRenderer->texture(nullptr);
    alphaImage(nullptr);
    assets.finish();
}
void ExUISpriteRenderer::SetAssetImage(const std::string& assetName, Callback callback) {
    LoadAssetTexture(assetName, {}, false, std::move(callback));
}
void ExUISpriteRenderer::SetAssetImage(const std::string& assetName, const std::string& label, Callback callback) {
    LoadAssetTexture(assetName, label, false, std::move(callback));
}
void ExUISpriteRenderer::SetAssetImage2(const std::string& assetName, const std::string& label, Callback callback) {
    LoadAssetTexture(assetName, label, true, std::move(callback));
}
void ExUISpriteRenderer::LoadAssetTexture(const std::string& assetName, const std::string& label, bool isUseAlpha,
                                          Callback callback) {
    // Both are kept until the asset is there, when SetAssetTexture() reads them.
    assetLabel = label;
    isUseAlphaImage = isUseAlpha;
    assets.loadOrTell({assetName}, callback);
}
void ExUISpriteRenderer::SetAssetTexture() {
    auto& entry = *assets.entry();
    SetTexture(assetLabel.empty() ? entry.GetObject<Texture>() : entry.GetObject<Texture>(assetLabel));
    // Has to follow SetTexture(), which takes the second picture off. For the label "sky" it is
    // "skya".
    if (isUseAlphaImage) alphaImage(entry.GetObject<Texture>(assetLabel + "a"));
}

// ---- its size: the picture fills the widget
void ExUISpriteRenderer::InitBaseScale() {
    if (std::exchange(isInit, true)) return;
    baseScale = gameObject().localScale();
}
void ExUISpriteRenderer::scaleToSize() {
    // Noted even without a picture: ReScaleUpdate() compares with it, and SetTexture() scales by
    // itself later.
    oldWidth = width();
    oldHeight = height();
    auto texture = spriteRenderer->texture();
    if (!texture) return;
    // A texture of 512 by 512 in a widget of 1024 by 576 is scaled by 2 and 1.125.
    Vec3 factor(float(oldWidth) / float(texture->width()), float(oldHeight) / float(texture->height()), 1);
    gameObject().localScale(baseScale * factor);
}
void ExUISpriteRenderer::ReScaleUpdate() {
    // Until the first scale is stored there is nothing to multiply, so a change of size waits for
    // SetTexture().
    if (isInit && (width() != oldWidth || height() != oldHeight)) scaleToSize();
}

void ExUISpriteRenderer::SetTweenColor(Colour c) {
    colour(c);
    spriteRenderer->isEnabled(c.a > 0);
    spriteRenderer->colour(c);
}
}
