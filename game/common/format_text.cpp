/*
 * Fills the numbered places of a text. formatTextWith scans the format once and copies what is no
 * place, and FormatArgument::write turns the matching argument into text by the form after the
 * colon. Fractions become text when the argument is made, so forms have no effect on them.
 */
#include "game/common/format_text.h"
#include <algorithm>
#include <charconv>
#include <cstdio>

namespace game {
// G counts significant digits and drops zeros at the end. With 7 digits 1.1f gives "1.1"; with 15
// its inexact tail would show.
static std::string fraction(double n, int32_t precision) {
    char digits[40];
    return {digits, size_t(std::snprintf(digits, sizeof digits, "%.*G", precision, n))};
}
FormatArgument::FormatArgument(double n) : text_(fraction(n, 15)) {}
FormatArgument::FormatArgument(float n) : text_(fraction(double(n), 7)) {}
std::string groupDigits(std::string digits) {
    size_t first = !digits.empty() && digits[0] == '-';
    // Goes from the end to the front, so an insertion doesn't shift the places still to come:
    // "-1234567" becomes "-1234,567", then "-1,234,567". The sign is never followed by a comma.
    for (auto i = digits.size(); i > first + 3;) digits.insert(i -= 3, 1, ',');
    return digits;
}
std::string FormatArgument::write(std::string_view form) const {
    if (!isNumber_) return text_;
    auto digits = std::to_string(number_);
    if (form == "N0" || form == "#,0") return groupDigits(digits);
    size_t width = 0;
    // A "D" without a number leaves the width at 0, and an unknown form also gives the plain
    // digits.
    if (!form.empty() && (form[0] == 'D' || form[0] == 'd'))
        std::from_chars(form.data() + 1, form.data() + form.size(), width);
    else if (std::ranges::all_of(form, [](char c) { return c == '0'; }))
        width = form.size();
    size_t sign = digits[0] == '-';
    // The sign doesn't count towards the width: -12 in a width of 5 gets three zeros after the
    // minus, "-00012".
    if (width = std::min<size_t>(width, 99); digits.size() - sign < width)
        digits.insert(sign, width - (digits.size() - sign), '0');
    return digits;
}

std::string formatTextWith(std::string_view format, std::initializer_list<FormatArgument> arguments) {
    std::string out;
    for (size_t i = 0; i < format.size(); ++i) {
        char c = format[i];
        if ((c == '{' || c == '}') && i + 1 < format.size() && format[i + 1] == c) {
            out += c;
            ++i;
            continue;
        }
        auto end = c == '{' ? format.find('}', i) : format.npos;
        size_t index = 0;
        auto place = end == format.npos ? std::string_view() : format.substr(i + 1, end - i - 1);
        auto [stop, error] = std::from_chars(place.data(), place.data() + place.size(), index);
        // The number must fill the place or end at a colon, so "{1x}" is no place.
        bool isWhole = error == std::errc() && (stop == place.data() + place.size() || *stop == ':');
        // Only the brace is copied here; the following characters then pass through the loop as
        // ordinary text.
        if (!isWhole || index >= arguments.size()) {
            out += c;
            continue;
        }
        auto colon = place.find(':');
        out += arguments.begin()[index].write(colon == place.npos ? std::string_view() : place.substr(colon + 1));
        i = end;
    }
    return out;
}
}
