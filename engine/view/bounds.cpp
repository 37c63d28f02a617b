#include "engine/view/bounds.h"
#include "engine/view/affine.h"
#include "engine/view/collider.h"
#include "engine/view/widget.h"

namespace engine {
std::optional<float> Bounds::hit(const Ray& ray) const {
    float near = -INFINITY, far = INFINITY;
    for (int32_t axis = 0; axis < 3; ++axis) {
        float from = ray.origin[axis], along = ray.direction[axis];
        if (along == 0) {
            if (from < min[axis] || from > max[axis]) return {};
            continue;
        }
        float a = (min[axis] - from) / along, b = (max[axis] - from) / along;
        near = std::max(near, std::min(a, b));
        far = std::min(far, std::max(a, b));
    }
    if (near > far || far < 0) return {};
    return std::max(near, 0.0f);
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
            at.x /= touch->pressedScale.x;
            at.y /= touch->pressedScale.y;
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
