#pragma once
// Numbers as story scripts write them. What is no number reads as 0, so that a slip in a script costs an effect and not
// the story.
#include <algorithm>
#include <charconv>
#include <cstdint>
#include <string_view>

namespace game {
template<class N = int64_t> N scriptNumber(std::string_view text) {
    auto begin = text.find_first_not_of(" \t+");
    if (begin == text.npos) return 0;
    text.remove_prefix(begin);
    N number = 0;
    std::from_chars(text.data(), text.data() + text.size(), number);
    return number;
}
inline int64_t wholeOf(std::string_view text) { return scriptNumber<int64_t>(text); }
inline int32_t intOf(std::string_view text) { return scriptNumber<int32_t>(text); }
inline float floatOf(std::string_view text) { return scriptNumber<float>(text); }
}
