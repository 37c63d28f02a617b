/*
 * Finds where a ray enters a box, and measures the box around a tree of widgets. ofWidgets()
 * builds a transform from the object into the wanted space and walks down the children with it,
 * adding the corners of each widget that counts. On the way it takes out press effects and widens
 * for repeating tweens, so the result stays still while the content moves.
 */
#include "engine/view/bounds.h"
#include "engine/scene/tween.h"
#include "engine/view/affine.h"
#include "engine/view/collider.h"
#include "engine/view/widget.h"

namespace engine {
std::optional<float> Bounds::hit(const Ray& ray) const {
    // Narrows the stretch of the ray that lies between the faces of each axis. For a box from 2 to
    // 4 in z straight ahead of the origin, near is 2 and far 4.
    float near = -INFINITY, far = INFINITY;
    for (int32_t axis = 0; axis < 3; ++axis) {
        float from = ray.origin[axis], along = ray.direction[axis];
        // Parallel to these faces: dividing would fail, so the origin itself must lie between
        // them.
        if (along == 0) {
            if (from < min[axis] || from > max[axis]) return {};
            continue;
        }
        float a = (min[axis] - from) / along, b = (max[axis] - from) / along;
        near = std::max(near, std::min(a, b));
        far = std::min(far, std::max(a, b));
    }
    // far < 0 means the box is behind; a ray that starts inside has a negative near and gives 0.
    if (near > far || far < 0) return {};
    return std::max(near, 0.0f);
}

// What moves to and fro by itself counts with its whole way: else the list in which it lies would move after it.
template<class T> static const T* swinging(const GameObject& o) {
    auto tween = o.get<T>();
    return tween && tween->isEnabled() && tween->style != Tween::Style::Once ? tween : nullptr;
}
static void includeWidgets(Bounds& bounds, GameObject& o, const Affine& toSpace, bool withHidden) {
    if (!withHidden && !o.isActive()) return;
    for (auto c : o.components()) {
        if (!(c->classType().viewPart & view_part::Widget) || (!withHidden && !c->isEnabled())) continue;
        for (auto corner : static_cast<Widget*>(c)->localCorners()) bounds.include(toSpace.point(corner));
    }
    for (auto child : o.children()) {
        auto at = Affine::below(toSpace, *child);
        // A row that gives under the finger counts as it stands, else its list would move at a touch.
        if (auto touch = child->localScale() == Vec3(1) ? nullptr : child->get<Collider>()) {
            // pressedScale is the factor that ButtonScale put into the local scale; dividing by it
            // gives the size at rest.
            at.x /= touch->pressedScale.x;
            at.y /= touch->pressedScale.y;
        }
        // Swaps the scale of the moment for the largest: at 1.1 in a beat from 1 to 1.2, the axes
        // grow by 1.2 / 1.1. A scale of 0 can't be divided out.
        if (auto beat = swinging<ScaleTween>(*child); beat && child->localScale().x && child->localScale().y) {
            auto most = glm::max(beat->from, beat->to) / child->localScale();
            at.x *= most.x;
            at.y *= most.y;
        }
        // Counts the child once at each end of its way. The ends are in the parent's space, which
        // is what toSpace maps from; those of a tween in world space are not, so it is passed
        // over.
        if (auto way = swinging<PositionTween>(*child); way && !way->isInWorldSpace) {
            at.origin = toSpace.point(way->from);
            includeWidgets(bounds, *child, at, withHidden);
            at.origin = toSpace.point(way->to);
        }
        includeWidgets(bounds, *child, at, withHidden);
    }
}
Bounds Bounds::ofWidgets(GameObject& o, const GameObject& space, bool withHidden) {
    Bounds bounds;
    includeWidgets(bounds, o, Affine::of(space).inverse() * Affine::of(o), withHidden);
    return bounds;
}
}
