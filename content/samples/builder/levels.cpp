#include "content/samples/builder/levels.h"
#include <charconv>
#include <cmath>
#include <optional>

namespace samples {
namespace {
struct Range {
    int64_t from = 0, to = 0;
    size_t start = 0, end = 0; // in the text
    int64_t at(double part) const { return from + std::llround(double(to - from) * part); }
};

// The next "200..300" in a text.
std::optional<Range> findRange(const std::string& text, size_t from) {
    auto isDigit = [&](size_t i) { return i < text.size() && text[i] >= '0' && text[i] <= '9'; };
    for (auto dots = text.find("..", from); dots != text.npos; dots = text.find("..", dots + 1)) {
        Range range{.start = dots, .end = dots + 2};
        while (range.start > from && isDigit(range.start - 1)) --range.start;
        while (isDigit(range.end)) ++range.end;
        if (range.start == dots || range.end == dots + 2) continue;
        std::from_chars(&text[range.start], &text[dots], range.from);
        std::from_chars(&text[dots + 2], text.data() + range.end, range.to);
        return range;
    }
    return {};
}

bool isWhole(const Range& range, const std::string& text) { return range.start == 0 && range.end == text.size(); }

void fillIn(Json& value, double part) {
    for (auto& item : value.items) fillIn(item, part);
    if (value.kind != Json::Text) return;
    for (size_t from = 0; auto range = findRange(value.text, from);) {
        auto number = range->at(part);
        if (isWhole(*range, value.text)) {
            value.kind = Json::Whole;
            value.whole = number;
            return;
        }
        auto digits = std::to_string(number);
        value.text.replace(range->start, range->end - range->start, digits);
        from = range->start + digits.size();
    }
}
}

std::vector<Json> allLevels(const Json& row) {
    for (auto& column : row.items) {
        if (column.kind != Json::Text) continue;
        auto range = findRange(column.text, 0);
        if (!range || !isWhole(*range, column.text)) continue;
        std::vector<Json> rows;
        auto steps = std::abs(range->to - range->from);
        for (int64_t step = 0; step <= steps; ++step) {
            rows.push_back(row);
            fillIn(rows.back(), steps ? double(step) / double(steps) : 0);
        }
        return rows;
    }
    return {row};
}
}
