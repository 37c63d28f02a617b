/*
 * Loads a bundle and shows its picture through a mask shader, with the bundle's second texture as
 * the mask. SetAlphaMaskTexture() starts the load, and HeldAssets calls SetTexture() once the
 * bundle is there. The material made then belongs to this class, which destroys it at the next
 * picture or in destroyed().
 */
#include "game/figure/ui_alpha_mask_texture.h"

namespace game {
FIELDS(UIAlphaMaskTextureRender)
FIELDS(UIAlphaMaskTexture, texture_)

GameObject& UIAlphaMaskTexture::build() {
    // A second call keeps the child that is already wired.
    if (texture_) return gameObject();
    auto& picture = gameObject().childOrNew("texture");
    picture.isPlaced = true;
    texture_ = &picture.ensure<TextureWidget>();
    return gameObject();
}
void UIAlphaMaskTexture::SetAlphaMaskTexture(const std::string& loadName, Callback callback) {
    if (!loadName.empty()) return assets.loadOrTell({loadName}, callback);
    if (callback) callback();
}
void UIAlphaMaskTexture::SetTexture() {
    auto material = Material::create(Shader::find("Custom/SpriteWithMask"));
    material->texture("_MaskTex", GetAlphaTexture(*assets.entry()));
    // Each picture makes a new material, so the one before has to go here or it would stay behind.
    destroy(texture_->material());
    texture_->material(material);
    texture_->uvRect({0, 0}, {1, 1});
    texture_->mainTexture(GetTexture(*assets.entry()));
    texture_->makePixelPerfect();
}
void UIAlphaMaskTexture::SetActive(bool isActive) {
    if (texture_) texture_->gameObject().isActive(isActive);
}
void UIAlphaMaskTexture::SetOffsetDirect(Vec3 offset) { gameObject().localPosition(offset); }
void UIAlphaMaskTexture::SetSizeDirect(int32_t width, int32_t height) { texture_->size({width, height}); }
void UIAlphaMaskTexture::destroyed() {
    if (texture_) {
        SetActive(false);
        destroy(texture_->material());
        texture_->material(nullptr);
    }
    assets.release();
}
}
