/*
 * Works out a panel's clip region and tests or moves things against it. The stored centre, size
 * and offset become finalClipRegion, drawCallClipRange halves its size, and the corners,
 * visibility tests and constraining all start from that range, in the panel's own space.
 */
#include "engine/view/panel.h"
#include "engine/view/affine.h"
#include "engine/view/bounds.h"
#include "engine/view/screen.h"
#include "engine/view/spring.h"

namespace engine {
FIELDS(Panel, depth_, alpha_, clipping_, clipCenter_, clipSize_, clipOffset_, clipSoftness_, clipTexture_, clipTurn_,
       sortingOrder_)

glm::vec4 Panel::baseClipRegion() const { return {clipCenter_, clipSize_ != Vec2() ? clipSize_ : gameObject().size}; }
// Writing back a region that was read while no size was set fixes the object's present size; the
// region then no longer follows the object.
void Panel::baseClipRegion(glm::vec4 region) {
    clipCenter_ = {region.x, region.y};
    clipSize_ = {region.z, region.w};
}
glm::vec4 Panel::finalClipRegion() const {
    auto region = baseClipRegion();
    region.x += clipOffset_.x;
    region.y += clipOffset_.y;
    // Only the size falls back to the screen's; the centre keeps its place and offset.
    if (!hasClipping() || region.z <= 0 || region.w <= 0) {
        region.z = Screen::unitsWide();
        region.w = Screen::unitsHigh();
    }
    return region;
}
glm::vec4 Panel::drawCallClipRange() const {
    auto region = finalClipRegion();
    // A region {10, 0, 200, 100} becomes {10, 0, 100, 50}, so its edges in x are at -90 and 110.
    return {region.x, region.y, region.z / 2, region.w / 2};
}
Corners Panel::localCorners() const {
    auto r = drawCallClipRange();
    return {
        Vec3(r.x - r.z, r.y - r.w, 0), {r.x - r.z, r.y + r.w, 0}, {r.x + r.z, r.y + r.w, 0}, {r.x + r.z, r.y - r.w, 0}};
}
Corners Panel::worldCorners() const {
    auto corners = localCorners();
    auto world = Affine::of(gameObject());
    for (auto& corner : corners) corner = world.point(corner);
    return corners;
}
bool Panel::isVisible(Vec3 worldPoint) const {
    if (!isCutting()) return true;
    auto p = Affine::of(gameObject()).inverse().point(worldPoint);
    auto r = drawCallClipRange();
    // Points on the edge count as inside, and depth is ignored.
    return std::abs(p.x - r.x) <= r.z && std::abs(p.y - r.y) <= r.w;
}
bool Panel::isVisible(const Widget& widget) const {
    if (!widget.isVisible()) return false;
    if (!isCutting()) return true;
    auto inverse = Affine::of(gameObject()).inverse();
    Bounds bounds;
    // A turned widget is measured by the upright box around its corners, so it may count as
    // visible when only that box reaches in.
    for (auto corner : widget.worldCorners()) bounds.include(inverse.point(corner));
    auto r = drawCallClipRange();
    return bounds.max.x > r.x - r.z && bounds.min.x < r.x + r.z && bounds.max.y > r.y - r.w && bounds.min.y < r.y + r.w;
}

static float shiftInside(float min, float max, float low, float high) {
    // Larger than the range: for 0 to 100, a box from 20 to 150 moves by -20 to close the gap, and
    // one from -50 to 150 stays.
    if (max - min > high - low) return min > low ? low - min : max < high ? high - max : 0;
    return min < low ? low - min : max > high ? high - max : 0;
}
Vec3 Panel::constrainOffset(Vec2 min, Vec2 max) const {
    auto r = drawCallClipRange();
    // Soft edges are left out of the room, so that the target doesn't come to rest where it fades.
    auto soft = clipping_ == Clipping::SoftClip ? clipSoftness_ : Vec2();
    return {shiftInside(min.x, max.x, r.x - r.z + soft.x, r.x + r.z - soft.x),
            shiftInside(min.y, max.y, r.y - r.w + soft.y, r.y + r.w - soft.y), 0};
}
bool Panel::constrainTargetToBounds(GameObject& target, bool immediate) {
    auto bounds = Bounds::ofWidgets(target, gameObject());
    auto offset = constrainOffset(Vec2(bounds.min), Vec2(bounds.max));
    if (offset == Vec3()) return false;
    auto to = target.localPosition() + offset;
    if (immediate)
        target.localPosition(to);
    else
        SpringPosition::begin(target, to, 13);
    return true;
}
}
