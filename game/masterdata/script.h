#pragma once
// Reading a row's script: settings by name that only some rows have. A row without a script simply has none of them,
// and a setting of an unusable kind counts as missing.
#include "engine/core/value.h"
#include <optional>

namespace game::script {
using engine::List;
using engine::Value;

const Value* find(const Value& script, std::string_view key); // nothing when it is missing
inline bool has(const Value& script, std::string_view key) { return find(script, key); }
int32_t number(const Value& script, std::string_view key, int32_t fallback = 0);
float fraction(const Value& script, std::string_view key, float fallback);
std::optional<std::string> text(const Value& script, std::string_view key);
List<int32_t> numbers(const Value& script, std::string_view key, const List<int32_t>& fallback = {});

// Texts that hold several values.
std::vector<std::string> split(std::string_view text, char separator); // one piece for an empty text
// A whole number with blanks around it and a sign; nothing for other text or beyond 32 bits.
std::optional<int32_t> readNumber(std::string_view text);
// Lists as texts, "[12,3]"; a piece that is no number counts as 0, so "[]" gives one 0.
List<List<int32_t>> numberLists(const List<std::string>& texts);
}
