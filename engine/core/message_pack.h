#pragma once
// Values in the MessagePack format, whole numbers in their shortest form. Byte strings read as texts, keys of maps too.
//
// Reading stops after the first value, so bytes may follow. What is no MessagePack, is cut short or lies deeper than
// any sane data is a failure that reaches the caller.
#include "engine/core/value.h"

namespace engine::messagePack {
Value read(std::string_view bytes);
// The same, but the values of dictionaries stay packed, as texts: who needs one of many reads only that. A key that
// comes twice is refused, and one that is no text is left out with its value.
Value readOuter(std::string_view bytes);
std::string_view take(std::string_view& bytes); // the first value as it stands, which is gone from the bytes then
void write(std::string& out, const Value& value);
}
