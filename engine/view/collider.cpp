#include "engine/view/collider.h"
#include "engine/view/widget.h"

namespace engine {
FIELDS(Collider, center_, size_, isOwn_)

Vec3 Collider::center() const {
    if (isOwn_) return center_;
    auto widget = get<Widget>();
    return widget ? Vec3(widget->area().center(), 0) : center_;
}
Vec3 Collider::size() const {
    if (isOwn_ || size_ != Vec3()) return size_;
    auto widget = get<Widget>();
    return Vec3(widget ? widget->size() : gameObject().size, 0);
}
void Collider::center(Vec3 center) {
    size_ = size();
    center_ = center;
    isOwn_ = true;
}
void Collider::size(Vec3 size) {
    center_ = center();
    size_ = size;
    isOwn_ = true;
}
Bounds Collider::localBounds() const {
    auto middle = center(), half = size() / 2.0f;
    return {middle - half, middle + half};
}
Bounds Collider::bounds() const {
    auto box = localBounds();
    auto world = Affine::of(gameObject());
    Bounds out;
    for (int32_t i = 0; i < 8; ++i)
        out.include(
            world.point({i & 1 ? box.max.x : box.min.x, i & 2 ? box.max.y : box.min.y, i & 4 ? box.max.z : box.min.z}));
    return out;
}
std::optional<float> Collider::hit(const Ray& ray) const { return hit(ray, Affine::of(gameObject())); }
std::optional<float> Collider::hit(const Ray& ray, const Affine& world) const {
    auto inverse = world.inverse();
    auto box = localBounds();
    if (box.max.x <= box.min.x || box.max.y <= box.min.y) return {};
    return box.hit({inverse.point(ray.origin), inverse.direction(ray.direction)});
}
}
