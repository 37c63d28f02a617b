#pragma once
// All classes that derive from one: for tests that hold a list against what there is.
#include "engine/core/type.h"
#include <vector>

namespace engine {
std::vector<const Type*> typesBelow(const Type& base);
}
