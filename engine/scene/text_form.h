#pragma once
// The small text form that layouts and graphs share: words with quotes, numbers, and the values of fields.
#include "engine/core/type.h"

namespace engine {
struct TextLine {
    int32_t number = 0, indent = 0;
    std::string text;
};

// Cuts a line at its blanks. "quoted words" stay one word and keep their opening quote, so that "12" can be told
// from 12.
std::vector<std::string> words(std::string_view line);
std::string_view trim(std::string_view text);
std::string inQuotes(std::string_view text);

template<class N> bool number(std::string_view text, N& out) {
    auto end = text.data() + text.size();
    auto result = std::from_chars(text.data(), end, out);
    return result.ec == std::errc() && result.ptr == end && !text.empty();
}
bool numbers(std::string_view text, char separator, Vec3& out); // two or three
bool colour(std::string_view text, Colour& out);                // "#ff8800" or "#ff8800cc"

// Values only, no references. False, and no change, for text that is no such value.
bool setField(void* owner, const Field& field, std::string_view text);
std::string fieldText(const void* owner, const Field& field);
template<class T> T& fieldAt(void* owner, const Field& f) {
    return *reinterpret_cast<T*>(static_cast<char*>(owner) + f.at);
}
}
