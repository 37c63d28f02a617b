#pragma once
// Texts with numbered places, as the game's texts, file names and picture names use them:
//
//     formatText("{0}/{1:D2}", 7, 5)  "7/05"
//
// {n:Dk} and {n:000} write at least k digits, {n:N0} groups them by threes. A place without an argument, and a brace
// that begins none, stay as they are; "{{" and "}}" are single braces.
#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>
#include <type_traits>

namespace game {
class FormatArgument {
public:
    template<class N>
        requires std::is_integral_v<N> || std::is_enum_v<N>
    FormatArgument(N n) : number_(int64_t(n)),
                          isNumber_(true) {}
    FormatArgument(double n);
    FormatArgument(float n); // with the digits that it really holds
    FormatArgument(std::string text) : text_(std::move(text)) {}
    FormatArgument(std::string_view text) : text_(text) {}
    FormatArgument(const char* text) : text_(text) {}
    std::string write(std::string_view form) const;

private:
    int64_t number_ = 0;
    std::string text_;
    bool isNumber_ = false;
};

std::string formatTextWith(std::string_view format, std::initializer_list<FormatArgument> arguments);
template<class... A> std::string formatText(std::string_view format, const A&... arguments) {
    return formatTextWith(format, {FormatArgument(arguments)...});
}
std::string groupDigits(std::string digits); // "-1,234,567"
}
