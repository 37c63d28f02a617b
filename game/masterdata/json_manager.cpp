#include "game/masterdata/json_manager.h"
#include <charconv>
#include <cmath>
#include <cstdio>

namespace game {
using engine::reflect::Field;
using engine::reflect::fieldAt;
using engine::reflect::Kind;
using engine::reflect::Type;

// ---- single values
template<class N> static N parseNumber(const std::string& text) {
    N number{};
    auto end = text.data() + text.size();
    auto [stop, error] = std::from_chars(text.data(), end, number);
    if (error == std::errc::result_out_of_range) throw std::out_of_range("number out of range: " + text);
    // The whole text has to be used up: for a whole number "1.5" stops at the point and "12a" at
    // the letter, and both fail, as does the empty text.
    if (error != std::errc() || stop != end) throw std::invalid_argument("not such a number: " + text);
    return number;
}
static int64_t toInt64(const Value& v) {
    if (v.kind() == Value::Int) return v.asInt();
    if (!v) engine::throwMissing("number");
    return parseNumber<int64_t>(v.text());
}
static int32_t toInt32(const Value& v) {
    auto n = toInt64(v);
    // The cast wraps around, so a number that doesn't fit comes back changed: 2147483648 turns
    // into -2147483648 and is refused.
    if (n != int32_t(n)) throw std::out_of_range("beyond 32 bits: " + std::to_string(n));
    return int32_t(n);
}
static float toFloat(const Value& v) {
    // Whole numbers have to fit 32 bits here, although a float could hold larger ones.
    if (v.kind() == Value::Int) return float(toInt32(v));
    if (!v) engine::throwMissing("number");
    // The number is read as a double, written out by Value and read again as a float. A number
    // such as 1e39 passes the first step and fails the second, instead of becoming infinite.
    return parseNumber<float>(Value(parseNumber<double>(v.text())).text());
}
// A fraction that happens to be whole is written without a point.
static double toDouble(const Value& v) { return v.kind() == Value::Int ? double(v.asInt()) : v.asDouble(); }
static std::string toText(const Value& v) { return v ? v.text() : std::string(); }
// Elements of a list take asText(), while a single field takes text(), which writes numbers out as
// well.
static std::string textElement(const Value& v) { return v ? v.asText() : std::string(); }

// ---- records
static Ref<Record> newRecord(const Type& type, const Value& v) {
    Ref<Record> made(type.create());
    // For a null value this returns at once, so the caller gets a record with its default values
    // and not an absent one.
    JsonManager::CreateByDictInside(*made, v);
    return made;
}
// The list is complete before it is returned, so an element that fails leaves the field in
// setList() as it was.
template<class E, class F> static List<E> newList(const Value& v, F convert) {
    std::vector<E> items;
    items.reserve(v.items().size());
    for (auto& item : v.items()) items.push_back(convert(item));
    return List<E>(std::move(items));
}
// A missing list leaves the field as it is: toJson() writes an absent one as null.
template<class E, class F> static void setList(Record& r, const Field& f, const Value& v, F convert) {
    if (v) fieldAt<List<E>>(r, f) = newList<E>(v, convert);
}
// The kind is all that tells which C++ type lies behind the field, so each case must name exactly
// the type that kind stands for. There is no default: a new kind needs a case here and in the
// put() for fields, or it is passed over in silence.
static void setField(Record& r, const Field& f, const Value& v) {
    switch (f.kind) {
    case Kind::Int32: fieldAt<int32_t>(r, f) = toInt32(v); break;
    case Kind::Int64: fieldAt<int64_t>(r, f) = toInt64(v); break;
    case Kind::Bool: fieldAt<bool>(r, f) = v.asBool(); break;
    case Kind::Float: fieldAt<float>(r, f) = toFloat(v); break;
    case Kind::Double: fieldAt<double>(r, f) = toDouble(v); break;
    case Kind::Text: fieldAt<std::string>(r, f) = toText(v); break;
    case Kind::MaybeText: fieldAt<std::optional<std::string>>(r, f) = v ? std::optional(v.text()) : std::nullopt; break;
    // A value that arrives as a text is taken for JSON inside JSON and parsed once more; anything
    // else is kept as it came.
    case Kind::Any: fieldAt<Value>(r, f) = v.isText() ? engine::json::parse(v.asText()) : v; break;
    case Kind::Bytes: setList<uint8_t>(r, f, v, [](auto& e) { return uint8_t(toInt32(e)); }); break;
    case Kind::Bools: setList<bool>(r, f, v, [](auto& e) { return e.asBool(); }); break;
    case Kind::Int32s: setList<int32_t>(r, f, v, toInt32); break;
    case Kind::Int64s: setList<int64_t>(r, f, v, toInt64); break;
    case Kind::Floats: setList<float>(r, f, v, [](auto& e) { return float(toDouble(e)); }); break;
    case Kind::Doubles: setList<double>(r, f, v, toDouble); break;
    case Kind::Texts: setList<std::string>(r, f, v, textElement); break;
    case Kind::Object: fieldAt<Ref<Record>>(r, f) = newRecord(f.of(), v); break;
    case Kind::Objects: setList<Ref<Record>>(r, f, v, [&](auto& e) { return newRecord(f.of(), e); }); break;
    }
}
void JsonManager::CreateByDictInside(Record& target, const Value& dictionary) {
    if (!dictionary) return;
    auto& type = target.reflected();
    size_t next = 0; // rows of one table carry their keys in one order
    for (auto& [key, value] : dictionary.members()) {
        // Tries the field after the last match before searching by name. With the fields text,
        // rate and share in that order, "rate" is found at once after "text". Unknown keys are
        // skipped and leave the guess alone.
        auto field = next < type.count && type.fields[next].name == key ? &type.fields[next] : type.find(key);
        if (!field) continue;
        // find() can return a field outside this type's own array; the subtraction would then be
        // meaningless, so the guess stays as it is.
        if (field >= type.fields && field < type.fields + type.count) next = size_t(field - type.fields) + 1;
        // A failure here leaves the fields before it already set, so a target that is in use can
        // end up half filled.
        setField(target, *field, value);
    }
}

Value JsonManager::parsed(const Value& source) {
    if (!source) engine::throwMissing("JSON value");
    return source.isText() ? engine::json::parse(source.asText()) : source;
}
Value JsonManager::getDictionary(std::string_view text) {
    static const Value empty = Value::dictionary();
    // These are compared as exact texts, before any parsing; "[]" counts as an empty dictionary
    // although JSON makes it an array.
    if (text.empty() || text == "{}" || text == "[]") return empty;
    return getDictionary(engine::json::parse(text));
}

// ---- rows of rows: the general conversions, which take nearly everything
static double toAnyDouble(const Value& v) {
    switch (v.kind()) {
    case Value::Null: return 0;
    case Value::Bool: return v.asBool();
    case Value::Int: return double(v.asInt());
    case Value::Double: return v.asDouble();
    default: return parseNumber<double>(v.asText());
    }
}
static int64_t rounded(double number) { // halves to the even neighbour
    // Written as a negation so that NaN, for which every comparison is false, is refused too. 2^63
    // itself is the first number too large for the cast.
    if (!(std::abs(number) < 0x1p63)) throw std::out_of_range("number out of range: " + std::to_string(number));
    return int64_t(std::nearbyint(number));
}
// The kind decides how strict this is: the number 2.5 is rounded to 2, but the text "2.5" fails.
// Null counts as 0 and true as 1.
template<class N> static N toAnyWhole(const Value& v) {
    int64_t n = v.kind() == Value::Int      ? v.asInt()
                : v.kind() == Value::Double ? rounded(v.asDouble())
                : v.kind() == Value::Text   ? parseNumber<int64_t>(v.asText())
                                            : int64_t(toAnyDouble(v));
    if (n != N(n)) throw std::out_of_range("number out of range: " + std::to_string(n));
    return N(n);
}
template<class T> static T toAny(const Value& v) {
    if constexpr (std::is_same_v<T, std::string>)
        return toText(v);
    else if constexpr (std::is_integral_v<T>)
        return toAnyWhole<T>(v);
    else
        return T(toAnyDouble(v));
}
// The JSON [[1,2],[],null] gives three rows, of which the last two are absent. An empty text gives
// no list at all, and a null source is a failure.
template<class T> List<List<T>> JsonManager::DeserializeMultiArray(const Value& source) {
    if (source.isText() && source.asText().empty()) return {};
    auto value = parsed(source);
    return newList<List<T>>(
        value, [](auto& row) { return !row || row.items().empty() ? List<T>() : newList<T>(row, toAny<T>); });
}
// The body of the template is visible only in this file, so an element type without a line here
// fails at link time.
template List<List<int32_t>> JsonManager::DeserializeMultiArray(const Value&);
template List<List<int64_t>> JsonManager::DeserializeMultiArray(const Value&);
template List<List<float>> JsonManager::DeserializeMultiArray(const Value&);
template List<List<double>> JsonManager::DeserializeMultiArray(const Value&);
template List<List<std::string>> JsonManager::DeserializeMultiArray(const Value&);

// ---- writing
static void put(std::string& out, int64_t number) {
    // The longest number, -9223372036854775808, takes 20 characters; to_chars() adds no
    // terminator.
    char digits[24];
    out.append(digits, std::to_chars(digits, digits + sizeof digits, number).ptr);
}
// Floats arrive widened to double: 0.1f is then about 0.10000000149, and seven digits bring back
// 0.1. Large numbers get an exponent, so 1e9 becomes 1E+09 with seven digits but 1000000000 with
// fifteen.
static void put(std::string& out, double number, int32_t precision) {
    char digits[40];
    out.append(digits, size_t(std::snprintf(digits, sizeof digits, "%.*G", precision, number)));
}
static void put(std::string& out, const std::string& text) {
    out += '"';
    for (char c : text) {
        // The cast matters where char is signed: the bytes of UTF-8 characters would be negative,
        // pass for control characters and be escaped.
        if (uint8_t(c) < ' ') { // a line break or a tab
            char code[8];
            out.append(code, size_t(std::snprintf(code, sizeof code, "\\u%04x", unsigned(c))));
            continue;
        }
        if (c == '\\' || c == '"') out += '\\';
        out += c;
    }
    out += '"';
}
static void put(std::string& out, const Value& v);
// Fields and records call each other, so this has to be known before the put() for fields.
static void put(std::string& out, const Record& r);
template<class L, class F> static void putList(std::string& out, const L& items, F putItem) {
    out += '[';
    bool isFirst = true;
    for (const auto& item : items) {
        if (!isFirst) out += ',';
        isFirst = false;
        putItem(item);
    }
    out += ']';
}
static void put(std::string& out, const Value& v) {
    switch (v.kind()) {
    case Value::Null: out += "null"; break;
    case Value::Bool: out += v.asBool() ? "true" : "false"; break;
    case Value::Int: put(out, v.asInt()); break;
    case Value::Double: put(out, v.asDouble(), 15); break;
    case Value::Text: put(out, v.asText()); break;
    case Value::Array: putList(out, v.items(), [&](auto& item) { put(out, item); }); break;
    // A dictionary goes to the engine's writer with everything in it, so the formats chosen above
    // don't apply inside.
    case Value::Dictionary: engine::json::write(out, v); break;
    }
}
template<class E, class F> static void putField(std::string& out, const Record& r, const Field& f, F putItem) {
    auto& list = fieldAt<List<E>>(r, f);
    if (list)
        putList(out, list, putItem);
    else
        out += "null";
}
static void put(std::string& out, const Record& r, const Field& f) {
    auto record = [&](const Ref<Record>& each) {
        if (each)
            put(out, *each);
        else
            out += "null";
    };
    auto number = [&](int64_t n) { put(out, n); };
    auto truth = [&](bool b) { out += b ? "true" : "false"; };
    switch (f.kind) {
    case Kind::Int32: put(out, int64_t(fieldAt<int32_t>(r, f))); break;
    case Kind::Int64: put(out, fieldAt<int64_t>(r, f)); break;
    case Kind::Bool: truth(fieldAt<bool>(r, f)); break;
    case Kind::Float: put(out, fieldAt<float>(r, f), 7); break;
    case Kind::Double: put(out, fieldAt<double>(r, f), 15); break;
    case Kind::Text: put(out, fieldAt<std::string>(r, f)); break;
    case Kind::MaybeText:
        if (auto& text = fieldAt<std::optional<std::string>>(r, f))
            put(out, *text);
        else
            out += "null";
        break;
    case Kind::Any: put(out, fieldAt<Value>(r, f)); break;
    case Kind::Bytes: putField<uint8_t>(out, r, f, number); break;
    case Kind::Bools: putField<bool>(out, r, f, truth); break;
    case Kind::Int32s: putField<int32_t>(out, r, f, number); break;
    case Kind::Int64s: putField<int64_t>(out, r, f, number); break;
    case Kind::Floats: putField<float>(out, r, f, [&](float n) { put(out, n, 7); }); break;
    case Kind::Doubles: putField<double>(out, r, f, [&](double n) { put(out, n, 15); }); break;
    case Kind::Texts: putField<std::string>(out, r, f, [&](auto& text) { put(out, text); }); break;
    case Kind::Object: record(fieldAt<Ref<Record>>(r, f)); break;
    case Kind::Objects: putField<Ref<Record>>(out, r, f, record); break;
    }
}
static void put(std::string& out, const Record& r) {
    out += '{';
    bool isFirst = true;
    // The type's own fields come first, so when such a text is read back the guess in
    // CreateByDictInside() holds for them; the parents' keys are searched by name. The comma flag
    // spans all the types.
    for (auto type = &r.reflected(); type; type = type->parent()) {
        for (size_t i = 0; i < type->count; ++i) {
            if (!isFirst) out += ',';
            isFirst = false;
            out.append(1, '"').append(type->fields[i].name) += "\":";
            put(out, r, type->fields[i]);
        }
    }
    out += '}';
}
std::string JsonManager::toJson(const Value& value) {
    std::string out;
    put(out, value);
    return out;
}
std::string JsonManager::toJson(const Record& record) {
    std::string out;
    put(out, record);
    return out;
}

std::string JsonHelper::indented(std::string_view json) {
    std::string out;
    engine::json::writeIndented(out, engine::json::parse(json));
    return out;
}

// ---- escapes
static void putUnit(std::string& out, uint32_t unit) {
    // Holds six characters and the terminator, so a unit must not exceed 0xffff.
    char escape[8];
    std::snprintf(escape, sizeof escape, "\\u%04x", unit);
    out += escape;
}
std::string JsonHelper::String2Unicode(std::string_view text) {
    std::string out;
    for (size_t i = 0; i < text.size();) {
        auto lead = uint8_t(text[i]);
        size_t length = lead < 0x80 ? 1 : lead < 0xe0 ? 2 : lead < 0xf0 ? 3 : 4;
        // Keeps the payload bits of the lead byte. For the bytes e7 ac ac the length is 3, the
        // mask 0x0f and the start 7; two rounds of six bits make it 0x7b2c.
        uint32_t code = length == 1 ? lead : lead & (0x7fu >> length);
        // The second condition keeps a character cut off at the end of the text from reading past
        // it.
        for (size_t k = 1; k < length && i + k < text.size(); ++k) code = code << 6 | (uint8_t(text[i + k]) & 0x3f);
        i += length;
        if (code < 0x10000) {
            putUnit(out, code);
        } else {
            // Codes beyond 16 bits become a surrogate pair: 0x1f600 less 0x10000 is 0xf600, which
            // gives d83d from its upper bits and de00 from its lower ten.
            putUnit(out, 0xd800 + ((code - 0x10000) >> 10));
            putUnit(out, 0xdc00 + ((code - 0x10000) & 0x3ff));
        }
    }
    return out;
}
static void putUtf8(std::string& out, uint32_t code) {
    if (code < 0x80) {
        out += char(code);
    } else if (code < 0x800) {
        out += char(0xc0 | code >> 6);
        out += char(0x80 | (code & 0x3f));
    } else if (code < 0x10000) {
        out += char(0xe0 | code >> 12);
        out += char(0x80 | (code >> 6 & 0x3f));
        out += char(0x80 | (code & 0x3f));
    } else {
        out += char(0xf0 | code >> 18);
        out += char(0x80 | (code >> 12 & 0x3f));
        out += char(0x80 | (code >> 6 & 0x3f));
        out += char(0x80 | (code & 0x3f));
    }
}
std::string JsonHelper::Unicode2String(std::string_view text) {
    auto unitAt = [&](size_t i) -> int32_t { // -1: no escape there
        // The length is checked first, since the other conditions read ahead.
        if (i + 6 > text.size() || text[i] != '\\' || (text[i + 1] != 'u' && text[i + 1] != 'U')) return -1;
        int32_t unit = 0;
        auto end = text.data() + i + 6;
        auto [stop, error] = std::from_chars(text.data() + i + 2, end, unit, 16);
        // All four characters must be hex digits. from_chars() would accept a minus sign for a
        // signed number, so it is ruled out separately.
        return error == std::errc() && stop == end && text[i + 2] != '-' ? unit : -1;
    };
    std::string out;
    for (size_t i = 0; i < text.size();) {
        auto unit = unitAt(i);
        if (unit < 0) {
            out += text[i++];
            continue;
        }
        i += 6;
        // The position has already moved past the first escape, so this looks at the one that
        // follows. If that is no low surrogate, it is left for the next round.
        auto low = unit >= 0xd800 && unit < 0xdc00 ? unitAt(i) : -1;
        if (low >= 0xdc00 && low < 0xe000) {
            // Undoes the split: d83d and de00 give 0x10000 + 0xf400 + 0x200, which is 0x1f600.
            putUtf8(out, uint32_t(0x10000 + ((unit - 0xd800) << 10) + (low - 0xdc00)));
            i += 6;
        } else {
            // A surrogate without its partner ends up here too and is written as three bytes like
            // other units of its size.
            putUtf8(out, uint32_t(unit));
        }
    }
    return out;
}
}
