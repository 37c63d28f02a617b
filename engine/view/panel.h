#pragma once
// Panels group widgets: they are drawn together, in the order of the panels' depths, wherever the panels stand in the
// tree. A panel inside a panel counts as one of its own, but is cut by both.
//
// The clip region stands still on the screen while a scroll view moves the panel's object one way and clipOffset the
// other: both are plain values that callers may read and write back.
#include "engine/view/texture.h"
#include "engine/view/widget.h"
#include <glm/vec4.hpp>

namespace engine {
class Panel : public Component {
public:
    static constexpr bool plainPart = true;
    static constexpr uint8_t viewPart = view_part::Panel;
    // Whole; cut to the shape of a texture; cut, with soft edges; only a boundary for scrolling, nothing is cut.
    enum class Clipping : int32_t { None = 0, TextureMask = 1, SoftClip = 3, ConstrainButDontClip = 4 };

    int32_t depth() const { return depth_; }
    void depth(int32_t d) { depth_ = d; }
    float alpha() const { return alpha_; }
    void alpha(float a) { alpha_ = a; }
    int32_t sortingOrder() const { return sortingOrder_; } // counts before all depths
    void sortingOrder(int32_t n) { sortingOrder_ = n; }

    Clipping clipping() const { return clipping_; }
    void clipping(Clipping c) { clipping_ = c; }
    bool hasClipping() const { return clipping_ != Clipping::None; }
    bool isCutting() const { return clipping_ == Clipping::TextureMask || clipping_ == Clipping::SoftClip; }
    // Centre and size in the panel's space, before clipOffset. A size that nobody gave is the object's.
    glm::vec4 baseClipRegion() const;
    void baseClipRegion(glm::vec4 region);
    Vec2 clipOffset() const { return clipOffset_; }
    void clipOffset(Vec2 offset) { clipOffset_ = offset; }
    Vec2 clipSoftness() const { return clipSoftness_; }
    void clipSoftness(Vec2 softness) { clipSoftness_ = softness; }
    Texture* clipTexture() const { return clipTexture_; }
    void clipTexture(Ptr<Texture> mask) { clipTexture_ = mask; }
    Vec3 clipTextureRotateInfo() const { return clipTurn_; } // the mask turns about x, y by the angle z, in radians
    void clipTextureRotateInfo(Vec3 turn) { clipTurn_ = turn; }
    // Centre and size with clipOffset; the whole screen when nothing is clipped.
    glm::vec4 finalClipRegion() const;
    glm::vec4 drawCallClipRange() const; // the same, with half the size

    float width() const { return finalClipRegion().z; }
    float height() const { return finalClipRegion().w; }
    Vec2 viewSize() const { return {width(), height()}; }
    Corners localCorners() const; // of the final clip region
    Corners worldCorners() const;
    bool isVisible(Vec3 worldPoint) const; // inside the clip region
    bool isVisible(const Widget& widget) const;

    // How far a box from `min` to `max` in the panel's space must move to lie inside the region; when it is larger, so
    // that it leaves no gap.
    Vec3 constrainOffset(Vec2 min, Vec2 max) const;
    // Moves the target inside, at once or with a spring. False when it is inside already.
    bool constrainTargetToBounds(GameObject& target, bool immediate);

    COMPONENT(Panel)

private:
    int32_t depth_ = 0, sortingOrder_ = 0;
    float alpha_ = 1;
    Clipping clipping_ = Clipping::None;
    Vec2 clipCenter_{}, clipSize_{}, clipOffset_{}, clipSoftness_{4, 4};
    Ptr<Texture> clipTexture_;
    Vec3 clipTurn_{};
};
}
