/*
 * Turns loosely typed settings and texts into numbers, fractions, texts and lists. The typed
 * readers look their setting up through find, which gives null for a script that is no dictionary,
 * and the numeric ones convert with asNumber. What can't be read ends in the caller's fallback, or
 * in 0 inside a list.
 */
#include "game/masterdata/script.h"

namespace game::script {
std::vector<std::string> split(std::string_view text, char separator) {
    std::vector<std::string> parts;
    for (size_t from = 0;;) {
        auto to = text.find(separator, from);
        // For the last piece to is npos, and substr cuts the overlong length at the end of the
        // text. "a," gives "a" and an empty piece.
        parts.emplace_back(text.substr(from, to - from));
        if (to == text.npos) return parts;
        from = to + 1;
    }
}

std::optional<int32_t> readNumber(std::string_view text) {
    auto isBlank = [](char c) { return c == ' ' || (c >= '\t' && c <= '\r'); };
    while (!text.empty() && isBlank(text.front())) text.remove_prefix(1);
    while (!text.empty() && isBlank(text.back())) text.remove_suffix(1);
    // from_chars knows a minus but no plus, so a plus is dropped here. "+-5" keeps its plus and
    // fails, where it would otherwise be read as -5.
    if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
    int32_t number = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // The whole text must be used up: "12a" stops at the a and gives nothing.
    if (error != std::errc() || end != text.data() + text.size()) return {};
    return number;
}

List<List<int32_t>> numberLists(const List<std::string>& texts) {
    List<List<int32_t>> all;
    all.own();
    if (!texts) return all;
    // Each text is a copy, so the caller's list keeps its brackets. "[12,x,3]" becomes 12, 0, 3.
    for (auto text : texts) {
        std::erase_if(text, [](char c) { return c == '[' || c == ']'; });
        List<int32_t> numbers;
        for (auto& piece : split(text, ',')) numbers.add(readNumber(piece).value_or(0));
        all.add(numbers);
    }
    return all;
}

static std::optional<int32_t> asNumber(const Value& value) {
    if (value.kind() == Value::Int) return int32_t(value.asInt());
    return value.isText() ? readNumber(value.asText()) : std::nullopt;
}

const Value* find(const Value& script, std::string_view key) {
    return script.isDictionary() ? script.find(key) : nullptr;
}

int32_t number(const Value& script, std::string_view key, int32_t fallback) {
    auto value = find(script, key);
    return value ? asNumber(*value).value_or(fallback) : fallback;
}

float fraction(const Value& script, std::string_view key, float fallback) {
    auto value = find(script, key);
    if (!value) return fallback;
    // Doubles are taken here, before asNumber, which accepts just an Int or a text.
    if (value->kind() == Value::Double) return float(value->asDouble());
    auto whole = asNumber(*value);
    return whole ? float(*whole) : fallback;
}

std::optional<std::string> text(const Value& script, std::string_view key) {
    auto value = find(script, key);
    if (!value || !*value || value->isArray() || value->isDictionary()) return {};
    return value->text();
}

List<int32_t> numbers(const Value& script, std::string_view key, const List<int32_t>& fallback) {
    auto value = find(script, key);
    if (!value || !value->isArray()) return fallback;
    List<int32_t> all;
    all.own();
    // An unreadable item becomes 0 and isn't left out, so the items after it keep their positions.
    for (auto& item : value->items()) all.add(asNumber(item).value_or(0));
    return all;
}
}
