#pragma once
// Downloaded texts that tell of themselves: each looks as usual, and carries its key and all values that it was given.
//
// With JOURNEY_TEXTS=FOLDER every journey plays with them, and keeps what its labels showed in a file of its own there,
// a line for each: "words", which no text gave, "gap", a place that no value filled, and "text", with its values in
// order. JOURNEY_TEXTS_LONG=1 makes them twice as long, for a look at the pictures; "small" is what can't be read then.
#include "engine/core/object.h"
#include <functional>

namespace journeys {
using namespace engine;

std::string markedTexts();                   // the set, as it is downloaded
std::string withoutMarks(std::string label); // what a player reads
const std::string& worldWithMarkedTexts();   // the sample data with it; lasts as long as the process

// What the visible labels show now.
struct ShownText {
    std::string key;                 // none: words that stand in a layout, a table or in the code
    std::string words;               // without those of the texts inside it
    std::vector<std::string> values; // as they were given, also those that it doesn't show
    bool hasGap = false;             // it shows a place that no value filled
    std::string label;               // where
    bool isSmall = false;            // it had to shrink until nobody can read it
};
void lookAtTexts(const std::function<void(const ShownText&)>& each);
}
