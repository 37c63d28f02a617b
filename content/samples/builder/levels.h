#pragma once
// One line for all levels of a thing. In { "skillId": 7, "lv": "1..10", "svals": ["[1000,3,-1,200..300]"] } the first
// range makes ten rows, and every other range in the row runs from its first number to its last along with it, while
// "2|3|5" names what each row has, and makes three where there is no range; a text with such a stroke writes "\\|".
// "rarity": "each 1..5" repeats all of that for each number.
//
// A rule stands where its numbers would: "qp": "(= 20 * rarity * lv)" is worked out from the row's other columns, and
// rounded. Within a text only the formula is replaced. It knows + - * / % ^ and brackets.
#include "content/samples/builder/json_source.h"

namespace samples {
// The row itself when it has none of these. Throws std::invalid_argument with what is wrong.
std::vector<Json> allLevels(const Json& row);
}
