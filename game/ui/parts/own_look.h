#pragma once
// What a part of the interface looks like when its layout gives it no more than a name and a place. For build().
#include "engine/core/object.h"

namespace game {
// Adds the parts of a built-in layout that the object lacks. When the object has a size, the whole is scaled to it.
void takeLook(engine::GameObject& object, const std::string& path);
}
