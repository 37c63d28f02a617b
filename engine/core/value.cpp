/*
 * Keeps the text, list or dictionary of a Value in one counted heap block, and turns JSON into
 * such values and back. kind_ alone tells what a block holds, so the accessors check it before
 * they cast. For reading, rapidjson reports its events to a Builder, whose stack folds finished
 * items into their list or dictionary until one value is left. Writing goes down the value by
 * recursion and appends to the caller's string.
 */
#include "engine/core/value.h"
#include <cstdio>
#include <rapidjson/error/error.h>
#include <rapidjson/memorystream.h>
#include <rapidjson/prettywriter.h>
#include <rapidjson/reader.h>
#include <rapidjson/stringbuffer.h>

namespace engine {
void throwMissing(const char* what) { throw MissingThing(std::string("missing: ") + what); }
const reflect::Type& Record::reflected() const { throwMissing("class description"); }

[[noreturn]] static void isNo(const char* kind) { throw std::runtime_error(std::string("not a ") + kind); }

// The block starts with a count of 1, which the returned Value takes over. holders is the first
// member, so its address is the block's, and content() and destroy() cast it back. The kind must
// fit T.
template<class T> Value Value::shared(Kind kind, T content) {
    Value v;
    v.kind_ = kind;
    v.u_.holders = &(new Shared<T>{1, std::move(content)})->holders;
    return v;
}
Value::Value(std::string text) : Value(shared(Text, std::move(text))) {}
Value Value::array(std::vector<Value> items) { return shared(Array, std::move(items)); }
Value Value::dictionary(std::vector<Member> members) { return shared(Dictionary, std::move(members)); }

// Runs when the last holder lets go. The cast must name the type that shared() made for this kind,
// as delete runs its destructor; a list thereby lets go of its own items, level by level.
void Value::destroy() {
    switch (kind_) {
    case Text: delete reinterpret_cast<Shared<std::string>*>(u_.holders); break;
    case Array: delete reinterpret_cast<Shared<std::vector<Value>>*>(u_.holders); break;
    default: delete reinterpret_cast<Shared<std::vector<Member>>*>(u_.holders);
    }
}

bool Value::asBool() const {
    if (kind_ != Bool) isNo("boolean");
    return u_.whole;
}
int64_t Value::asInt() const {
    if (kind_ != Int) isNo("whole number");
    return u_.whole;
}
double Value::asDouble() const {
    if (kind_ != Double) isNo("fraction");
    return u_.fraction;
}
const std::string& Value::asText() const {
    if (kind_ != Text) isNo("text");
    return content<std::string>();
}
// Changeable even from a const Value, because the list lies in the shared block: a change made
// through one copy shows in the others.
std::vector<Value>& Value::items() const {
    if (kind_ != Array) isNo("list");
    return content<std::vector<Value>>();
}
std::vector<Value::Member>& Value::members() const {
    if (kind_ != Dictionary) isNo("dictionary");
    return content<std::vector<Member>>();
}
std::string Value::text() const {
    char digits[40];
    switch (kind_) {
    case Bool: return u_.whole ? "True" : "False";
    case Int: return std::to_string(u_.whole);
    // At most 15 significant digits and no trailing zeros: 2.0 gives 2, and 1e20 gives 1E+20. The
    // longest result has 22 characters and fits the buffer.
    case Double: return std::string(digits, size_t(std::snprintf(digits, sizeof digits, "%.15G", u_.fraction)));
    case Text: return asText();
    default: isNo("single value");
    }
}
// Looks from the front, so the first of two equal keys wins: {"a":1,"a":2} gives 1. The pointer
// leads into the vector of members and may dangle once that grows.
const Value* Value::find(std::string_view key) const {
    for (auto& member : members()) {
        if (member.first == key) return &member.second;
    }
    return nullptr;
}
const Value& Value::operator[](std::string_view key) const {
    auto value = find(key);
    if (!value) throwMissing("dictionary key");
    return *value;
}
const Value& Value::operator[](size_t index) const {
    auto& all = items();
    if (index >= all.size()) throwMissing("list index");
    return all[index];
}
// A known key keeps its place in the order, a new one goes to the end. Copies that share the
// dictionary see the change.
void Value::set(std::string_view key, Value value) {
    if (auto known = find(key))
        *const_cast<Value*>(known) = std::move(value);
    else
        members().emplace_back(key, std::move(value));
}

namespace {
// Builds values as the parser reports them. What belongs to lists and dictionaries that are still open lies on a stack,
// so that each is made once, in its right size.
struct Builder : rapidjson::BaseReaderHandler<rapidjson::UTF8<>, Builder> {
    std::vector<Value::Member> stack;
    std::vector<char> isKeyed; // of each open list or dictionary: it has a key in the one around it
    bool hasKey = false;       // the top of the stack waits for its value

    Value result() { return std::move(stack.front().second); }
    // Traced for {"a":[1,2]}: the key lays a pair with a Null on the stack; the list's opening
    // saves hasKey as true and clears it; 1 and 2 go on top without names; the list's end takes
    // both off, restores hasKey and so puts the list into the pair of "a".
    bool put(Value v) {
        if (std::exchange(hasKey, false))
            stack.back().second = std::move(v);
        else
            stack.emplace_back(std::string(), std::move(v));
        return true;
    }
    bool open() { // nothing real lies deeper, and what reads or frees a value goes down its levels by calls
        // At level 1001 the answer is false, which stops the reader with an error, and parse()
        // gives Null.
        isKeyed.push_back(std::exchange(hasKey, false));
        return isKeyed.size() <= 1000;
    }
    // v must have taken its content off the stack before: the top `count` entries are emptied
    // shells by now. hasKey returns to its state at the opening, so that put() knows whether v
    // belongs to a key.
    bool close(Value v, size_t count) {
        stack.erase(stack.end() - ptrdiff_t(count), stack.end());
        hasKey = isKeyed.back();
        isKeyed.pop_back();
        return put(std::move(v));
    }
    bool Null() { return put({}); }
    bool Bool(bool b) { return put(b); }
    bool Int(int n) { return put(int64_t(n)); }
    bool Uint(unsigned n) { return put(int64_t(n)); }
    bool Int64(int64_t n) { return put(n); }
    // From 2^63 up the number turns negative but keeps its bits: 18446744073709551615 becomes -1.
    bool Uint64(uint64_t n) { return put(int64_t(n)); } // marks may use all 64 bits
    bool Double(double d) { return put(d); }
    bool String(const char* text, rapidjson::SizeType length, bool) { return put(std::string(text, length)); }
    bool Key(const char* text, rapidjson::SizeType length, bool) {
        stack.emplace_back(std::string(text, length), Value());
        return hasKey = true;
    }
    bool StartObject() { return open(); }
    bool StartArray() { return open(); }
    bool EndObject(rapidjson::SizeType count) {
        auto first = std::make_move_iterator(stack.end() - count), last = std::make_move_iterator(stack.end());
        return close(Value::dictionary(std::vector<Value::Member>(first, last)), count);
    }
    bool EndArray(rapidjson::SizeType count) {
        std::vector<Value> items;
        items.reserve(count);
        for (auto i = stack.end() - count; i != stack.end(); ++i) items.push_back(std::move(i->second));
        return close(Value::array(std::move(items)), count);
    }
};
}

namespace json {
// An escaped half of a character, as a cut name has it, becomes the sign for an unreadable one.
static std::string withoutHalves(std::string_view text) {
    std::string out(text);
    auto half = [&](size_t i) { // 1: the first half of a character begins there, 2: the second
        if (i + 6 > out.size() || out[i] != '\\' || out[i + 1] != 'u' || (out[i + 2] | 32) != 'd') return 0;
        char c = char(out[i + 3] | 32);
        return c >= '8' && c <= 'b' ? 1 : c >= 'c' && c <= 'f' ? 2 : 0;
    };
    for (size_t i = 0; i < out.size(); ++i) {
        if (out[i] != '\\') continue;
        auto first = half(i);
        if (first == 1 && half(i + 6) == 2)
            i += 11;
        else if (first)
            out.replace(i, 6, "\\ufffd"), i += 5;
        else
            ++i; // whatever is escaped
    }
    return out;
}
Value parse(std::string_view text) {
    if (text.starts_with("\xEF\xBB\xBF")) text.remove_prefix(3);
    // Takes a new Builder for each attempt, as a failed one leaves parts on its stack. `value` is
    // set on success alone, so it stays Null otherwise.
    auto read = [](std::string_view all, Value& value) {
        Builder builder;
        rapidjson::Reader reader;
        rapidjson::MemoryStream stream(all.data(), all.size());
        auto result = reader.Parse(stream, builder);
        if (result) value = builder.result();
        return result.Code();
    };
    Value value;
    // The repaired copy may go after this line, since String() and Key() copy their characters
    // out.
    if (read(text, value) == rapidjson::kParseErrorStringUnicodeSurrogateInvalid) read(withoutHalves(text), value);
    return value;
}

template<class Writer> static void writeTo(Writer& out, const Value& v) {
    switch (v.kind()) {
    case Value::Null: out.Null(); break;
    case Value::Bool: out.Bool(v.asBool()); break;
    case Value::Int: out.Int64(v.asInt()); break;
    case Value::Double: {
        auto digits = v.text();
        out.RawValue(digits.data(), digits.size(), rapidjson::kNumberType);
        break;
    }
    case Value::Text: out.String(v.asText().data(), rapidjson::SizeType(v.asText().size())); break;
    case Value::Array:
        out.StartArray();
        for (auto& item : v.items()) writeTo(out, item);
        out.EndArray();
        break;
    case Value::Dictionary:
        out.StartObject();
        for (auto& [key, member] : v.members()) {
            out.Key(key.data(), rapidjson::SizeType(key.size()));
            writeTo(out, member);
        }
        out.EndObject();
        break;
    }
}
template<class Writer> static void writeWith(std::string& out, const Value& v) {
    rapidjson::StringBuffer buffer;
    Writer writer(buffer);
    writeTo(writer, v);
    out.append(buffer.GetString(), buffer.GetSize());
}
void write(std::string& out, const Value& v) { writeWith<rapidjson::Writer<rapidjson::StringBuffer>>(out, v); }
void writeIndented(std::string& out, const Value& v) {
    writeWith<rapidjson::PrettyWriter<rapidjson::StringBuffer>>(out, v);
}
}
}
