#pragma once
// A widget that shows a texture, or a part of it, with a material of its own if it has one.
#include "engine/view/material.h"
#include "engine/view/sprite.h"

namespace engine {
class TextureWidget : public Widget {
public:
    Texture* mainTexture() const; // its own, else the material's
    void mainTexture(Ptr<Texture> texture) { mainTexture_ = texture; }
    Area uvRect() const { return {uvOrigin_.x, uvOrigin_.y, uvOrigin_.x + uvSize_.x, uvOrigin_.y + uvSize_.y}; }
    void uvRect(Vec2 origin, Vec2 size) { // from the lower left corner, 0 to 1; more repeats the picture
        uvOrigin_ = origin;
        uvSize_ = size;
    }
    Flip flip() const { return flip_; }
    void flip(Flip f) { flip_ = f; }
    Material* material() const override { return material_; }
    void material(Ptr<Material> material) { material_ = material; }
    Shader* shader() const { return material_ ? material_->shader() : nullptr; }
    void shader(Ptr<Shader> shader); // gives it a material of its own when it has none

    Vec2 naturalSize() const override;
    Texture* texture() const override { return mainTexture(); }
    void fill(Geometry& g) override;

    COMPONENT(TextureWidget)

private:
    Ptr<Texture> mainTexture_;
    Ptr<Material> material_;
    Vec2 uvOrigin_{0}, uvSize_{1};
    Flip flip_ = Flip::None;
};
}
