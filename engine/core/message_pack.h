#pragma once
// Values in the MessagePack format, whole numbers in their shortest form. Byte strings read as texts, keys of maps too.
//
// Reading stops after the first value, so bytes may follow. What is no MessagePack, is cut short or lies deeper than
// any sane data is a failure that reaches the caller.
#include "engine/core/value.h"

namespace engine::messagePack {
Value read(std::string_view bytes);
void write(std::string& out, const Value& value);
}
