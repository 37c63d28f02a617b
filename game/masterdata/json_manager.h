#pragma once
// Data classes from JSON and back, by the names of their fields.
//
// Rows of tables, records of replies and states kept in the preferences all take this road. The conversions are strict
// where the server's types are known: a fraction for a whole number, a number for a truth value or a value out of range
// is a failure that reaches the caller.
#include "engine/core/reflect.h"
#include <concepts>

namespace game {
using engine::Dict;
using engine::List;
using engine::make;
using engine::Record;
using engine::Ref;
using engine::Value;

struct JsonManager {
    // ---- reading
    // The dictionary of a JSON text: one shared empty dictionary for "", "{}" and "[]", nothing for what is no JSON.
    // A text that holds something else than a dictionary is a failure. Callers don't change what they get.
    static Value getDictionary(std::string_view text);
    template<std::same_as<Value> V> static Value getDictionary(const V& parsed) { // the value itself
        if (parsed) parsed.members();                                             // a failure when it is none
        return parsed;
    }

    static void CreateByDictInside(Record& target, const Value& dictionary); // nothing, for nothing
    // A new T filled from a dictionary or the JSON text of one; nothing for the empty text.
    template<class T> static Ref<T> Deserialize(const Value& source) {
        auto value = parsed(source);
        if (source.isText() && source.asText().empty()) return nullptr;
        auto made = make<T>();
        CreateByDictInside(*made, value);
        return made;
    }
    template<class T> static List<Ref<T>> DeserializeArray(const Value& source) {
        if (source.isText() && source.asText().empty()) return {};
        auto value = parsed(source);
        std::vector<Ref<T>> rows;
        rows.reserve(value.items().size());
        for (auto& item : value.items()) {
            if (!item) engine::throwMissing("element");
            rows.push_back(Deserialize<T>(item));
        }
        return List<Ref<T>>(std::move(rows));
    }
    // Rows of numbers or texts; an empty or missing row stays absent.
    template<class T> static List<List<T>> DeserializeMultiArray(const Value& source);

    // ---- writing, in compact form. Only quotes and backslashes are escaped: the server reads it so.
    static std::string toJson(const Value& value);
    static std::string toJson(const Record& record); // the class's own fields in order, then its bases'
    template<class T> static std::string toJson(const List<T>& list) {
        if (!list) return "null";
        std::string text = "[";
        for (const auto& item : list) {
            if (text.size() > 1) text += ',';
            if constexpr (requires { item.get(); })
                text += item ? toJson(*item) : "null";
            else
                text += toJson(Value(item));
        }
        return text + "]";
    }

private:
    static Value parsed(const Value& source); // a text is read as JSON; a missing value is a failure
};

struct JsonHelper {
    static Value ToObject(std::string_view json) { return engine::json::parse(json); }
    template<class T> static Ref<T> ToObject(std::string_view json) { return JsonManager::Deserialize<T>(json); }
    template<class T> static std::string ToJson(const T& value, bool prettyPrint = false) {
        auto json = JsonManager::toJson(value);
        return prettyPrint ? indented(json) : json;
    }
    static std::string String2Unicode(std::string_view text); // every UTF-16 unit as \uXXXX
    static std::string Unicode2String(std::string_view text); // and back

private:
    static std::string indented(std::string_view json);
};
}
