/*
 * Builds table keys from columns or from text and gives them back as text or as a hash. Up to four
 * whole numbers are kept as numbers; everything else is one text with colons between the columns.
 * Both ways of building agree, because mixed columns are joined and sent through fromText(): the
 * text "12" and the number 3 make the same key as 12 and 3.
 */
#include "game/masterdata/key.h"
#include <charconv>
#include <functional>

namespace game {
static void append(std::string& text, int64_t number) {
    char digits[24];
    text.append(digits, std::to_chars(digits, digits + sizeof digits, number).ptr);
}

Key::Key(std::initializer_list<Part> columns) {
    bool isPlain = columns.size() <= 4;
    for (auto& column : columns) isPlain &= !column.isText;
    if (isPlain) {
        for (auto& column : columns) numbers_[count_++] = column.number;
        return;
    }
    std::string text;
    for (auto& column : columns) {
        if (&column != columns.begin()) text += ':';
        if (column.isText)
            text += column.text;
        else
            append(text, column.number);
    }
    *this = fromText(text);
}

Key Key::fromText(std::string_view text) {
    Key key;
    for (auto rest = text; key.count_ < 4;) {
        int64_t number;
        auto end = rest.data() + rest.size();
        auto [stop, error] = std::from_chars(rest.data(), end, number);
        std::string written;
        if (error == std::errc()) append(written, number);
        auto length = size_t(stop - rest.data());
        // Only numbers that text() would write in the same way count as numbers, so the original
        // text can always be restored.
        if (written.empty() || written != rest.substr(0, length)) break; // "007" and "-0" are texts
        key.numbers_[key.count_++] = number;
        if (stop == end) return key;
        if (*stop != ':') break;
        rest.remove_prefix(length + 1);
    }
    key.count_ = IsText;
    // Drops numbers stored before the break, such as the 1 of "1:a".
    key.numbers_ = {};
    key.text_ = text;
    return key;
}

std::string Key::text() const {
    if (count_ == IsText) return text_;
    std::string text;
    for (uint8_t i = 0; i < count_; ++i) {
        if (i) text += ':';
        append(text, numbers_[i]);
    }
    return text;
}

size_t Key::hash() const {
    if (count_ == IsText) return std::hash<std::string>()(text_);
    // Starting from the count makes 0 and 0:0 start differently.
    uint64_t h = count_;
    for (uint8_t i = 0; i < count_; ++i) {
        h = (h ^ uint64_t(numbers_[i])) * 0x9e3779b97f4a7c15u;
        h ^= h >> 32;
    }
    return h;
}
}
