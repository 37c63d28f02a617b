#pragma once
// A row of any table, by its columns' names. Columns that it lacks read as 0 or empty, and so does a row that was not
// found, which counts as false: `if (auto item = master.find("mstItem", 5))`.
//
// Copies share their columns.
#include "engine/core/value.h"

namespace server {
using engine::Value;

int64_t toNumber(const Value& value); // also of a bool, a fraction or a text of digits; 0 for anything else
std::vector<int64_t> toNumbers(const Value& value); // of a list; empty for anything else

class Row {
public:
    Row() = default;
    explicit Row(Value value) : value_(std::move(value)) {}
    static Row of(std::vector<Value::Member> columns) { return Row(Value::dictionary(std::move(columns))); }
    explicit operator bool() const { return value_.isDictionary(); }

    int64_t operator[](std::string_view column) const { return toNumber(value(column)); }
    std::string text(std::string_view column) const;
    std::vector<int64_t> numbers(std::string_view column) const { return toNumbers(value(column)); }
    Value value(std::string_view column) const; // null when it lacks the column
    // A column of JSON text, or one that already is a dictionary or a list.
    Value json(std::string_view column) const;

    void set(std::string_view column, Value value) { value_.set(column, std::move(value)); }
    void add(std::string_view column, int64_t amount) { set(column, (*this)[column] + amount); }
    void setNumbers(std::string_view column, const std::vector<int64_t>& numbers);
    void raiseTo(std::string_view column, int64_t number) { set(column, std::max((*this)[column], number)); }

    const Value& whole() const { return value_; }
    Row copy() const; // with columns of its own

private:
    Value value_;
};

Value toList(const std::vector<int64_t>& numbers);
Value toList(const std::vector<Row>& rows);
}
