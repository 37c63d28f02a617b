/*
 * Saves a record by turning it into a tree of Values and loads it by the way back; message_pack.h
 * handles the bytes themselves. Writing goes from write() through toValue(), which picks a
 * conversion by each field's kind and calls itself for nested records. Reading parses first, then
 * fill() hands each entry it finds to set(), which comes back to fill() for nested records. Both
 * directions walk a class's own fields before its base's and ask keyOf() for the key, so they must
 * go on agreeing in both.
 */
#include "engine/core/record_pack.h"
#include "engine/core/message_pack.h"

namespace engine::messagePack {
using reflect::Field;
using reflect::fieldAt;
using reflect::Kind;
using reflect::Type;

// The name under which a type's i-th field is saved; empty when it isn't.
static std::string_view keyOf(const Type& type, size_t i) {
    // With the keys "a .b" the four fields are saved as "a", under the whole name, not at all, and
    // as "b".
    if (type.keys.empty() || type.keys[i] == ' ') return type.fields[i].name;
    return type.keys[i] == '.' ? std::string_view() : type.keys.substr(i, 1);
}

// ---- records to values
static Value toValue(const Record& record);
// A record reached through two Refs is written out twice and comes back as two records. Records
// that refer to each other in a circle would never end here.
static Value toValue(const Ref<Record>& record) { return record ? toValue(*record) : Value(); }
static Value toValue(uint8_t byte) { return int64_t(byte); }
template<class T> static Value toValue(const T& plain) { return plain; }
template<class T> static Value listOf(const Record& r, const Field& f) {
    auto& list = fieldAt<List<T>>(r, f);
    // A list that tests false becomes null, not an empty array; setList() turns null back into an
    // absent list.
    if (!list) return {};
    std::vector<Value> items;
    items.reserve(list.size());
    // Naming T makes the field's element type choose the toValue() overload, whatever the iterator
    // yields.
    for (T item : list) items.push_back(toValue(item));
    return Value::array(std::move(items));
}
static Value toValue(const Record& r, const Field& f) {
    switch (f.kind) {
    case Kind::Int32: return fieldAt<int32_t>(r, f);
    case Kind::Int64: return fieldAt<int64_t>(r, f);
    case Kind::Bool: return fieldAt<bool>(r, f);
    case Kind::Float: return double(fieldAt<float>(r, f));
    case Kind::Double: return fieldAt<double>(r, f);
    case Kind::Text: return fieldAt<std::string>(r, f);
    case Kind::MaybeText: {
        auto& text = fieldAt<std::optional<std::string>>(r, f);
        return text ? Value(*text) : Value();
    }
    case Kind::Any: return fieldAt<Value>(r, f);
    case Kind::Bytes: return listOf<uint8_t>(r, f);
    case Kind::Bools: return listOf<bool>(r, f);
    case Kind::Int32s: return listOf<int32_t>(r, f);
    case Kind::Int64s: return listOf<int64_t>(r, f);
    case Kind::Floats: return listOf<float>(r, f);
    case Kind::Doubles: return listOf<double>(r, f);
    case Kind::Texts: return listOf<std::string>(r, f);
    case Kind::Object: return toValue(fieldAt<Ref<Record>>(r, f));
    case Kind::Objects: return listOf<Ref<Record>>(r, f);
    }
    // Every enumerator has returned by now.
    return {};
}
static Value toValue(const Record& record) {
    std::vector<Value::Member> members;
    // reflected() is virtual, so the object's real class decides, also behind a Ref<Record>.
    for (auto type = &record.reflected(); type; type = type->parent()) {
        for (size_t i = 0; i < type->count; ++i) {
            auto key = keyOf(*type, i);
            if (!key.empty()) members.emplace_back(key, toValue(record, type->fields[i]));
        }
    }
    return Value::dictionary(std::move(members));
}
std::string write(const Record& record) {
    std::string bytes;
    write(bytes, toValue(record));
    return bytes;
}

// ---- and back
static void fill(Record& record, const Value& map);
// A fractional field takes a whole number too: an entry 3 is read as 3.0.
static double fraction(const Value& v) { return v.kind() == Value::Int ? double(v.asInt()) : v.asDouble(); }
// The map doesn't name its class, so the record is made as the class that the field declares. The
// Ref holds it before fill() runs, which may throw.
static Ref<Record> object(const Field& f, const Value& v) {
    if (!v) return nullptr;
    Ref<Record> record(f.of().create());
    fill(*record, v);
    return record;
}
template<class T, class Convert> static void setList(Record& r, const Field& f, const Value& v, Convert convert) {
    auto& list = fieldAt<List<T>>(r, f);
    // Emptied first, so that old items don't mix with the new ones and null leaves the list
    // absent.
    list = {};
    if (!v) return;
    auto& items = list.own();
    items.reserve(v.items().size());
    for (auto& item : v.items()) items.push_back(convert(item));
}
static void set(Record& r, const Field& f, const Value& v) {
    auto whole = [](const Value& item) { return item.asInt(); };
    switch (f.kind) {
    case Kind::Int32: fieldAt<int32_t>(r, f) = int32_t(v.asInt()); break;
    case Kind::Int64: fieldAt<int64_t>(r, f) = v.asInt(); break;
    case Kind::Bool: fieldAt<bool>(r, f) = v.asBool(); break;
    case Kind::Float: fieldAt<float>(r, f) = float(fraction(v)); break;
    case Kind::Double: fieldAt<double>(r, f) = fraction(v); break;
    // A plain text can't be absent, so null becomes an empty one; MaybeText below keeps the
    // difference.
    case Kind::Text: fieldAt<std::string>(r, f) = v ? v.asText() : std::string(); break;
    case Kind::MaybeText:
        fieldAt<std::optional<std::string>>(r, f) = v ? std::optional(v.asText()) : std::nullopt;
        break;
    case Kind::Any: fieldAt<Value>(r, f) = v; break;
    case Kind::Bytes: setList<uint8_t>(r, f, v, whole); break;
    case Kind::Bools: setList<bool>(r, f, v, [](auto& item) { return item.asBool(); }); break;
    case Kind::Int32s: setList<int32_t>(r, f, v, whole); break;
    case Kind::Int64s: setList<int64_t>(r, f, v, whole); break;
    case Kind::Floats: setList<float>(r, f, v, fraction); break;
    case Kind::Doubles: setList<double>(r, f, v, fraction); break;
    case Kind::Texts:
        setList<std::string>(r, f, v, [](auto& item) { return item ? item.asText() : std::string(); });
        break;
    case Kind::Object: fieldAt<Ref<Record>>(r, f) = object(f, v); break;
    case Kind::Objects: setList<Ref<Record>>(r, f, v, [&](auto& item) { return object(f, item); }); break;
    }
}
static void fill(Record& record, const Value& map) {
    size_t next = 0; // entries come in the order of the fields
    auto& members = map.members();
    for (auto type = &record.reflected(); type; type = type->parent()) {
        for (size_t i = 0; i < type->count; ++i) {
            auto key = keyOf(*type, i);
            if (key.empty()) continue;
            // Entries in the expected order are matched without a search. Given {"a", "X"} and
            // fields keyed "a", "LIMIT", "b", the first matches and next becomes 1; "X" is
            // unknown, so next stays there and the others go through find(), which leaves a field
            // alone when its key is missing.
            bool isNext = next < members.size() && members[next].first == key;
            if (auto value = isNext ? &members[next].second : map.find(key)) set(record, type->fields[i], *value);
            next += isNext;
        }
    }
}
// The bytes are parsed whole before a field is touched, so damaged ones leave the record as it
// was. A wrong kind is noticed only in set(), when earlier fields have changed already.
void read(Record& into, std::string_view bytes) { fill(into, read(bytes)); }
}
