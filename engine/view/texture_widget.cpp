/*
 * Chooses the texture a widget shows, its own before the material's, and from it works out the
 * natural size and the quad to draw; with neither texture nor material, fill() draws nothing.
 */
#include "engine/view/texture_widget.h"

namespace engine {
FIELDS(TextureWidget, mainTexture_, material_, uvOrigin_, uvSize_, flip_)

Texture* TextureWidget::mainTexture() const {
    if (mainTexture_) return mainTexture_;
    return material_ ? material_->mainTexture() : nullptr;
}
void TextureWidget::shader(Ptr<Shader> shader) {
    if (material_)
        material_->shader(shader);
    else if (shader)
        material_ = Material::create(shader);
}
Vec2 TextureWidget::naturalSize() const {
    // A picture of 200 by 100 with a uvSize_ of (0.5, 1) is naturally 100 by 100.
    auto texture = mainTexture();
    return texture ? Vec2(texture->width(), texture->height()) * uvSize_ : Widget::naturalSize();
}
void TextureWidget::fill(Geometry& g) {
    if (!mainTexture() && !material_) return;
    auto a = area();
    auto uv = uvRect();
    if (flip_ == Flip::Horizontally || flip_ == Flip::Both) std::swap(uv.left, uv.right);
    if (flip_ == Flip::Vertically || flip_ == Flip::Both) std::swap(uv.bottom, uv.top);
    g.quad(a.left, a.bottom, a.right, a.top, uv.left, uv.bottom, uv.right, uv.top, Tint(g.colour).premultiplied());
}
}
