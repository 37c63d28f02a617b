/*
 * Turns loosely typed column values into numbers, texts, lists or parsed JSON. A missing column
 * arrives here as a null value and ends as 0 or empty, so callers can read it without asking
 * first.
 */
#include "server/row.h"

namespace server {
int64_t toNumber(const Value& value) {
    switch (value.kind()) {
    case Value::Bool: return value.asBool();
    case Value::Int: return value.asInt();
    case Value::Double: return int64_t(value.asDouble());
    case Value::Text: {
        auto& text = value.asText();
        int64_t number = 0;
        // Stops at the first character that cannot belong to the number: "12,7" gives 12, and
        // "abc" leaves the 0. readCounts() in bank.cpp relies on that stop.
        std::from_chars(text.data(), text.data() + text.size(), number);
        return number;
    }
    default: return 0;
    }
}
std::vector<int64_t> toNumbers(const Value& value) {
    std::vector<int64_t> numbers;
    if (value.isArray()) {
        for (auto& item : value.items()) numbers.push_back(toNumber(item));
    }
    return numbers;
}

std::string Row::text(std::string_view column) const {
    auto found = value(column);
    return found.isText() ? found.asText() : "";
}
Value Row::value(std::string_view column) const {
    auto found = value_.isDictionary() ? value_.find(column) : nullptr;
    return found ? *found : Value();
}
Value Row::json(std::string_view column) const {
    auto found = value(column);
    return found.isText() ? engine::json::parse(found.asText()) : found;
}
void Row::setNumbers(std::string_view column, const std::vector<int64_t>& numbers) { set(column, toList(numbers)); }
// A row that was not found stays one that counts as false; an empty dictionary would count as
// true.
Row Row::copy() const { return value_ ? Row(Value::dictionary(value_.members())) : Row(); }

Value toList(const std::vector<int64_t>& numbers) { return Value::array({numbers.begin(), numbers.end()}); }
Value toList(const std::vector<Row>& rows) {
    auto list = Value::array();
    for (auto& row : rows) list.add(row.whole());
    return list;
}
}
