#pragma once
// Colours that mean the same on every screen. Layouts write them as numbers.
#include "engine/core/arg.h"

namespace game {
inline constexpr engine::Colour RaisedColour{1, 0.851f, 0.541f, 1}; // what has grown, or is a record; #ffd98a
}
