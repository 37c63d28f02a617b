/*
 * Fills an object from a built-in layout and scales it evenly so that the layout fits into the
 * size the object had.
 */
#include "game/ui/parts/own_look.h"
#include "engine/scene/layout.h"

namespace game {
using namespace engine;

void takeLook(GameObject& object, const std::string& path) {
    auto size = addParts(object, path);
    if (size == Vec2()) return;
    if (object.size != Vec2()) {
        // The smaller ratio wins: a layout of 200 by 100 in an object of 100 by 100 gives 0.5. The
        // object then has the size 200 by 100 and shows as 100 by 50 of its former units.
        auto factor = std::min(object.size.x / size.x, object.size.y / size.y);
        object.localScale(object.localScale() * Vec3(factor, factor, 1));
    }
    object.size = size;
}
}
