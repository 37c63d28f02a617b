#pragma once
// One line for all levels of a thing. In { "skillId": 7, "lv": "1..10", "svals": ["[1000,3,-1,200..300]"] } the first
// range makes ten rows, and every other range in the row runs from its first number to its last along with it.
#include "content/samples/builder/json_source.h"

namespace samples {
std::vector<Json> allLevels(const Json& row); // the row itself when it has no such range
}
