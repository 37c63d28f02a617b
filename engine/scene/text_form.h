#pragma once
// The small text form that layouts and graphs share: words with quotes, numbers, and the values of fields.
#include "engine/core/type.h"
#include <charconv>
#include <cmath>

namespace engine {
struct TextLine {
    int32_t number = 0, indent = 0;
    std::string text;
};

// Cuts a line at its blanks. "quoted words" stay one word and keep their opening quote, so that "12" can be told
// from 12.
std::vector<std::string> words(std::string_view line);
std::vector<TextLine> textLines(std::string_view text); // without empty lines and those that start with "#"
std::string_view trim(std::string_view text);
std::string inQuotes(std::string_view text);
// Calls use() for each part that isn't empty. Separators inside quotes don't count.
template<class F> void split(std::string_view text, char separator, F use) {
    bool inQuotes = false;
    for (size_t i = 0, from = 0; i <= text.size(); ++i) {
        if (i < text.size() && text[i] == '"') inQuotes = !inQuotes;
        if (i != text.size() && (text[i] != separator || inQuotes)) continue;
        if (auto part = trim(text.substr(from, i - from)); !part.empty()) use(part);
        from = i + 1;
    }
}

// These leave `out` as it was when the text is something else.
template<class N> bool number(std::string_view text, N& out) {
    N read{};
    auto end = text.data() + text.size();
    auto result = std::from_chars(text.data(), end, read);
    if (result.ec != std::errc() || result.ptr != end) return false;
    if constexpr (std::is_floating_point_v<N>) {
        if (!std::isfinite(read)) return false;
    }
    out = read;
    return true;
}
bool numbers(std::string_view text, char separator, Vec3& out); // two or three
bool colour(std::string_view text, Colour& out);                // "#ff8800" or "#ff8800cc"
bool curve(std::string_view text, Curve& out); // "0,0/0.4,1.2/1,1": time and value; with the slopes "0,0,2,2/1,1,0,0"
std::string curveText(const Curve& curve);
// What a word stands for: a "text", true, a number, a place, a colour, else the word itself.
Arg literal(const std::string& word);
template<class N> std::string shortest(N n) { // the fewest digits that give the same number again
    char digits[40];
    return std::string(digits, std::to_chars(digits, digits + sizeof digits, n).ptr);
}

// Values only, no references. False, and no change, for text that is no such value.
bool setField(void* owner, const Field& field, std::string_view text);
std::string fieldText(const void* owner, const Field& field);
template<class T> T& fieldAt(void* owner, const Field& f) {
    return *reinterpret_cast<T*>(static_cast<char*>(owner) + f.at);
}
}
