/*
 * Makes many rows out of one that is written in short. allLevels() first splits by the "each"
 * columns and calls itself for the rest; then the first column that is a range or a list tells how
 * many rows there are, and fillIn() gives each row its share of the ranges and lists. Formulas
 * come last, when the row's other numbers are settled. A text that turns out to be nothing but a
 * number becomes one; otherwise the digits are put into the text.
 */
#include "content/samples/builder/levels.h"
#include "content/samples/builder/formulas.h"
#include <charconv>
#include <cmath>
#include <optional>

namespace samples {
namespace {
// The next "200..300" in a text.
struct Range {
    int64_t from = 0, to = 0;
    size_t start = 0, end = 0; // in the text
    // `part` runs from 0 to 1. In three rows "200..300" gives 200, 250 and 300; a falling range
    // works as well, as the difference is then negative.
    int64_t at(double part) const { return from + std::llround(double(to - from) * part); }
};
// Grows outwards from the two dots and needs digits on both sides, so dots in ordinary text are
// passed over. It doesn't reach back before `from`.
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

// "2|3|5", or "雪|月|花"
std::vector<std::string> readList(const std::string& text) {
    // Begins with one empty part, so a text without a stroke is a list of one, which callers take
    // for no list.
    std::vector<std::string> parts(1);
    // A stroke behind a backslash doesn't separate. The backslash stays in the text until
    // workOutAll() removes it.
    for (auto c : text)
        c == '|' && !parts.back().ends_with('\\') ? void(parts.emplace_back()) : parts.back().push_back(c);
    return parts;
}

void become(Json& value, int64_t number) {
    value.kind = Json::Whole;
    value.whole = number;
}
void fillIn(Json& value, int64_t step, int64_t steps) {
    for (auto& item : value.items) fillIn(item, step, steps);
    if (value.kind != Json::Text) return;
    if (auto list = readList(value.text); list.size() > 1) {
        // Ranges stretch to any number of rows, but a list must have exactly one entry for each.
        if (int64_t(list.size()) != steps + 1) throw std::invalid_argument(value.text + " isn't as long as the range");
        value.text = list[size_t(step)];
        int64_t number = 0;
        auto end = value.text.data() + value.text.size();
        // Only an entry that is a number to its end becomes one: "2|3|5" gives numbers, while "3x"
        // stays text.
        if (auto read = std::from_chars(value.text.data(), end, number); read.ec == std::errc() && read.ptr == end)
            become(value, number);
        return;
    }
    for (size_t from = 0; auto range = findRange(value.text, from);) {
        // A range such as "5..5" makes a single row with 0 steps, which mustn't be divided by.
        auto number = range->at(steps ? double(step) / double(steps) : 0);
        if (isWhole(*range, value.text)) return become(value, number);
        auto digits = std::to_string(number);
        value.text.replace(range->start, range->end - range->start, digits);
        // Goes on behind the new digits, so that they aren't taken for part of another range.
        from = range->start + digits.size();
    }
}

// Formulas, from the first column to the last, so that a later one may use what an earlier one gave.
void workOutAll(Json& value, const Json& row) {
    for (auto& item : value.items) workOutAll(item, row);
    if (value.kind != Json::Text) return;
    for (size_t at = 0; (at = value.text.find("\\|", at)) != std::string::npos; ++at) value.text.erase(at, 1);
    auto columnOf = [&](const std::string& name) {
        // The row is the one being worked on, so results of earlier columns are already in it. A
        // column that is still text isn't found.
        for (size_t i = 0; i < row.items.size(); ++i)
            if (row.names[i].text == name && row.items[i].kind == Json::Whole) return double(row.items[i].whole);
        throw std::invalid_argument("no number " + name + " stands before " + value.text);
    };
    for (size_t start = 0; (start = value.text.find("(=", start)) != std::string::npos;) {
        auto end = start + 2;
        // Counts brackets to find the end, as a formula may have its own: in "(=2*(3+1))" it stops
        // behind the last one, and the cut leaves "2*(3+1)", which gives 8.
        for (int32_t open = 1; open; ++end) {
            if (end == value.text.size()) throw std::invalid_argument("a bracket is open in " + value.text);
            open += (value.text[end] == '(') - (value.text[end] == ')');
        }
        auto number = std::llround(workOut(value.text.substr(start + 2, end - start - 3), columnOf));
        if (start == 0 && end == value.text.size()) return become(value, number);
        value.text.replace(start, end - start, std::to_string(number));
    }
}
}

// A list counts something, or names rows in their first column. Whoever wrote a stroke within a text meant one row.
static void needNumbers(const std::vector<Json>& rows, const std::string& list) {
    auto& first = rows[0].items;
    // Comparing the first two rows is enough to tell. The list is accepted if the first column
    // differs or if any column that isn't text does.
    for (size_t i = 0; i < first.size(); ++i)
        if ((!i || first[i].kind != Json::Text) && first[i].write() != rows[1].items[i].write()) return;
    throw std::invalid_argument(list + " makes rows with the same numbers: a stroke within a text is \\\\|");
}

std::vector<Json> allLevels(const Json& row) {
    constexpr std::string_view Each = "each ";
    for (size_t i = 0; i < row.items.size(); ++i) {
        auto& text = row.items[i].text;
        if (row.items[i].kind != Json::Text || !text.starts_with(Each)) continue;
        auto range = findRange(text, 0);
        // The range has to be all that follows "each "; otherwise it is an ordinary text.
        if (!range || range->start != Each.size() || range->end != text.size()) continue;
        std::vector<Json> rows;
        for (auto number = range->from; number <= range->to; ++number) {
            auto one = row;
            become(one.items[i], number);
            // The column is a number now, so the next call passes it and finds the next "each":
            // "each 1..2" before "each 1..3" gives six rows, with the left one changing slowest.
            for (auto& level : allLevels(one)) rows.push_back(level);
        }
        return rows;
    }
    std::vector<Json> rows{row};
    for (auto& column : row.items) {
        if (column.kind != Json::Text) continue;
        auto range = findRange(column.text, 0);
        bool isRange = range && isWhole(*range, column.text);
        // A range makes one row for each whole number in it, falling or rising: "5..1" gives five
        // rows, "2|3|5" three.
        auto steps = isRange ? std::abs(range->to - range->from) : int64_t(readList(column.text).size()) - 1;
        if (!isRange && !steps) continue;
        rows.assign(size_t(steps) + 1, row);
        for (int64_t step = 0; step <= steps; ++step) fillIn(rows[size_t(step)], step, steps);
        if (!isRange) needNumbers(rows, column.text);
        // The first such column alone sets the count; fillIn() has already fitted the others to
        // it.
        break;
    }
    for (auto& level : rows) workOutAll(level, level);
    return rows;
}
}
