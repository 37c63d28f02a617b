#pragma once
// What a part of the interface looks like when its layout gives it no more than a name and a place. For build().
#include "engine/core/object.h"

namespace game {
// Copies what lies in a built-in layout below the object. What it has already, by name, stays. When the layout gave it
// a size, the whole is scaled to that.
void takeLook(engine::GameObject& object, std::string_view path);
}
