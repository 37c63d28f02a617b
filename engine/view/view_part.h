#pragma once
// What the view does with a component of the engine's own; a class says it once as `viewPart`.
#include <cstdint>

namespace engine::view_part {
inline constexpr uint8_t Widget = 1, Panel = 2, Renderer = 4, Collider = 8, Camera = 16;
}
