#pragma once
// Shows or hides a part that a layout may lack.
#include "engine/core/object.h"

namespace game {
inline void show(engine::Component* part, bool isShown) {
    if (part) part->gameObject().isActive(isShown);
}
inline void show(const engine::Ptr<engine::GameObject>& object, bool isShown) {
    if (object) object->isActive(isShown);
}
}
