/*
 * Keeps a gender and turns it into its name or number and back. Names go through Parse and ToName,
 * which undo each other for the three kinds.
 */
#pragma once
#include "game/common/kinds/kind.h"
#include <string_view>

namespace game {
// A gender with its name, "MALE", "FEMALE" or "OTHER". Any other name means OTHER.
class Gender {
public:
    enum class Type : int32_t { MALE = 1, FEMALE, OTHER };
    Gender() = default;
    Gender(Type type) : type_(type) {}
    explicit Gender(std::string_view name) : type_(Parse(name)) {}

    Type Value() const { return type_; }
    Type Get() const { return type_; }
    void Value(Type type) { type_ = type; }
    void Set(Type type) { type_ = type; }
    void Set(std::string_view name) { type_ = Parse(name); }
    int32_t ToInteger() const { return int32_t(type_); }
    std::string_view ToString() const { return ToName(type_); }

    // The view points to a literal, so it stays valid after the Gender is gone.
    static std::string_view ToName(Type type) {
        return type == Type::MALE ? "MALE" : type == Type::FEMALE ? "FEMALE" : "OTHER";
    }
    // Upper and lower case count: "male" gives OTHER.
    static Type Parse(std::string_view name) {
        return name == "MALE" ? Type::MALE : name == "FEMALE" ? Type::FEMALE : Type::OTHER;
    }
    static Type ToData(std::string_view name) { return Parse(name); }

private:
    Type type_ = Type::OTHER;
};
}
