#include "game/ui/parts/own_look.h"
#include "engine/scene/resources.h"

namespace game {
using namespace engine;

void takeLook(GameObject& object, std::string_view path) {
    auto look = Resources::object(path);
    if (!look) return;
    for (auto part : look->children()) {
        if (object.child(part->name())) continue;
        auto& own = copy(*part, &object);
        own.name(part->name());
        own.isPlaced = true;
    }
    if (object.size == Vec2() || look->size == Vec2()) {
        object.size = look->size;
        return;
    }
    auto factor = std::min(object.size.x / look->size.x, object.size.y / look->size.y);
    object.localScale(object.localScale() * Vec3(factor, factor, 1));
    object.size = look->size;
}
}
