/*
 * Works out where a collider's box lies and how far along a ray it is struck. Place and size come
 * from the widget or object until a setter fixes both; localBounds makes a box of them, bounds
 * carries its corners into the world, and hit instead carries the ray into the box's own space.
 * MeshCollider uses that box test to spare itself the triangles. TriggerZone compares world bounds
 * in lateUpdate and remembers who was inside, so that newcomers alone get a message.
 */
#include "engine/view/collider.h"
#include "engine/view/widget.h"

namespace engine {
FIELDS(Collider, center_, size_, isOwn_)
FIELDS(MeshCollider)
FIELDS(TriggerZone, tag, size)

Vec3 Collider::center() const {
    if (isOwn_) return center_;
    auto widget = get<Widget>();
    return widget ? Vec3(widget->area().center(), 0) : center_;
}
Vec3 Collider::size() const {
    // A size other than zero counts even while the widget is followed; center_ gives way to the
    // widget in that state.
    if (isOwn_ || size_ != Vec3()) return size_;
    auto widget = get<Widget>();
    return Vec3(widget ? widget->size() : gameObject().size, 0);
}
void Collider::center(Vec3 center) {
    // Must come before isOwn_ is set, after which size() returns size_ as it is. On a 100 by 40
    // widget a first own centre thus keeps 100 by 40.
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
    // The bits of i choose the corner: 5 is binary 101 and takes max.x, min.y, max.z. A turned box
    // may reach furthest with any of the eight.
    for (int32_t i = 0; i < 8; ++i)
        out.include(
            world.point({i & 1 ? box.max.x : box.min.x, i & 2 ? box.max.y : box.min.y, i & 4 ? box.max.z : box.min.z}));
    return out;
}
std::optional<float> Collider::hit(const Ray& ray) const { return hit(ray, Affine::of(gameObject())); }
std::optional<float> Collider::hit(const Ray& ray, const Affine& world) const {
    auto box = localBounds();
    // Undoes the object's shrinking: at 0.8 a box 100 wide becomes 125 here, and 100 again in the
    // world.
    box.min /= pressedScale;
    box.max /= pressedScale;
    // Depth is not asked for, because a widget's box has none.
    if (box.max.x <= box.min.x || box.max.y <= box.min.y) return {};
    if (glm::length(glm::cross(world.x, world.y)) < 1e-12f) return {}; // scaled to nothing
    auto upright = world;
    // A zero z axis would leave the matrix without an inverse.
    if (world.z == Vec3()) upright.z = {0, 0, 1}; // flat, but seen
    auto inverse = upright.inverse();
    return box.hit({inverse.point(ray.origin), inverse.direction(ray.direction)});
}

std::optional<float> MeshCollider::hit(const Ray& ray, const Affine& world) const {
    // The box is the mesh's, as localBounds is virtual.
    if (!Collider::hit(ray, world)) return {};
    auto inverse = world.inverse();
    Vec3 from = inverse.point(ray.origin), along = inverse.direction(ray.direction);
    std::optional<float> nearest;
    for (auto& part : mesh_->parts) {
        for (size_t i = 0; i + 2 < part.size(); i += 3) {
            auto isThere = [&](size_t k) { return size_t(part[k]) < mesh_->vertices.size(); };
            if (!isThere(i) || !isThere(i + 1) || !isThere(i + 2)) continue;
            Vec3 a = mesh_->vertices[size_t(part[i])], toB = mesh_->vertices[size_t(part[i + 1])] - a,
                 toC = mesh_->vertices[size_t(part[i + 2])] - a;
            auto across = glm::cross(along, toC);
            float volume = glm::dot(toB, across);
            // The ray runs along the triangle's plane, or the triangle has no area. The sign is
            // not looked at, so both sides can be hit.
            if (volume == 0) continue;
            auto offset = from - a;
            float u = glm::dot(offset, across) / volume;
            auto turned = glm::cross(offset, toB);
            float v = glm::dot(along, turned) / volume, distance = glm::dot(toC, turned) / volume;
            // u and v weigh the corners b and c: 0.25 and 0.5 lie inside, 0.75 and 0.5 beyond the
            // edge between them.
            if (u >= 0 && v >= 0 && u + v <= 1 && distance >= 0 && (!nearest || distance < *nearest))
                nearest = distance;
        }
    }
    return nearest;
}

Bounds TriggerZone::bounds() const {
    auto half = (size != Vec3() ? size : Vec3(gameObject().size, 0)) / 2.0f;
    auto world = Affine::of(gameObject());
    Bounds out;
    for (auto corner :
         {Vec3(-half.x, -half.y, 0), Vec3(half.x, half.y, 0), Vec3(-half.x, half.y, 0), Vec3(half.x, -half.y, 0)})
        out.include(world.point(corner));
    return out;
}
void TriggerZone::lateUpdate() {
    auto own = bounds();
    std::vector<Ptr<Collider>> now;
    for (auto collider : gameObject().root().allBelow<Collider>(false)) {
        auto other = collider->bounds();
        // Depth is ignored, and boxes that just touch count as overlapping.
        bool isApart =
            other.max.x < own.min.x || other.min.x > own.max.x || other.max.y < own.min.y || other.min.y > own.max.y;
        if (!isApart && collider->isLive()) now.emplace_back(collider);
    }
    // inside_ is renewed before any receiver runs, and the loop goes over a local list. A collider
    // that was out for one pass is told again on its return.
    auto before = std::exchange(inside_, now);
    for (auto& collider : now) {
        if (collider && std::ranges::find(before, collider) == before.end())
            collider->gameObject().send("OnTriggerEnter", {Arg(static_cast<Object*>(this))});
    }
}
}
