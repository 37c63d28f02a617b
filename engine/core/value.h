#pragma once
// A value whose shape only the data knows: what JSON or MessagePack text held. Dictionaries keep their order. Copies of
// texts, lists and dictionaries share.
//
// Asking a value for a kind that it is not throws; find() and the kind tell beforehand.
#include "engine/core/list.h"
#include <string_view>

namespace engine {
class Value {
public:
    enum Kind : uint8_t { Null, Bool, Int, Double, Text, Array, Dictionary };
    using Member = std::pair<std::string, Value>;

    Value() = default;
    Value(std::nullptr_t) {}
    Value(bool b) : kind_(Bool) { u_.whole = b; }
    Value(int64_t n) : kind_(Int) { u_.whole = n; }
    Value(int32_t n) : Value(int64_t(n)) {}
    Value(double d) : kind_(Double) { u_.fraction = d; }
    Value(std::string text);
    Value(std::string_view text) : Value(std::string(text)) {}
    Value(const char* text) : Value(std::string(text)) {}
    static Value array(std::vector<Value> items = {});
    static Value dictionary(std::vector<Member> members = {});
    Value(const Value& o) : kind_(o.kind_), u_(o.u_) {
        if (kind_ >= Text) ++*u_.holders;
    }
    Value(Value&& o) noexcept : kind_(std::exchange(o.kind_, Null)), u_(o.u_) {}
    ~Value() {
        if (kind_ >= Text && --*u_.holders == 0) destroy();
    }
    Value& operator=(Value o) noexcept {
        std::swap(kind_, o.kind_);
        std::swap(u_, o.u_);
        return *this;
    }

    Kind kind() const { return kind_; }
    explicit operator bool() const { return kind_ != Null; }
    bool isText() const { return kind_ == Text; }
    bool isArray() const { return kind_ == Array; }
    bool isDictionary() const { return kind_ == Dictionary; }

    bool asBool() const;
    int64_t asInt() const;
    double asDouble() const;
    const std::string& asText() const;
    std::vector<Value>& items() const;
    std::vector<Member>& members() const;
    std::string text() const; // any scalar as the system prints it: "True", "1.5"; throws for lists and dictionaries

    const Value* find(std::string_view key) const; // nothing when the dictionary lacks it
    const Value& operator[](std::string_view key) const;
    const Value& operator[](size_t index) const;
    void set(std::string_view key, Value value);
    void add(Value value) { items().push_back(std::move(value)); }

private:
    template<class T> struct Shared {
        int32_t holders = 1;
        T content;
    };
    template<class T> T& content() const { return reinterpret_cast<Shared<T>*>(u_.holders)->content; }
    template<class T> static Value shared(Kind kind, T content);
    void destroy();

    Kind kind_ = Null;
    union {
        int64_t whole;
        double fraction;
        int32_t* holders; // of the Shared content, whose first member it is
    } u_{};
};

namespace json {
// Null for text that is no JSON, whatever it holds.
Value parse(std::string_view text);
void write(std::string& out, const Value& value);
void writeIndented(std::string& out, const Value& value); // for people: four blanks for each level
}
}
