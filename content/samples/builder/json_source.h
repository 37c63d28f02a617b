#pragma once
// A JSON file as people write it by hand, with comments and commas at the end of lists allowed. Every value knows its
// line, so that a mistake can be shown where it stands.
#include <filesystem>
#include <string>
#include <vector>

namespace samples {
struct SourceError : std::runtime_error {
    SourceError(const std::filesystem::path& file, size_t line, const std::string& what)
        : std::runtime_error(file.string() + ":" + std::to_string(line) + ": " + what) {}
};

struct Json {
    enum Kind : uint8_t { Null, Bool, Whole, Fraction, Text, List, Object };
    Kind kind = Null;
    size_t line = 0;
    int64_t whole = 0; // also of a bool
    double fraction = 0;
    std::string text;
    std::vector<Json> items; // of a list or an object
    std::vector<Json> names; // of an object's items: texts with lines of their own

    std::string write() const; // as JSON text without blanks

    // ---- of an object
    const Json* find(std::string_view name) const; // null when it has none
    Json* find(std::string_view name) { return const_cast<Json*>(std::as_const(*this).find(name)); }
    int64_t number(std::string_view name, int64_t otherwise = 0) const;
    std::vector<int64_t> numbers(std::string_view name) const; // of a list, or the only one
    using Members = std::vector<std::pair<std::string, Json>>;
    void add(std::string name, Json value); // on the object's line; what it has already stays
    void add(Members members);
    Json take(std::string_view name); // out of it; Null when it has none
};
Json whole(int64_t number);
Json quoted(std::string text);
Json list(std::vector<Json> items);
Json object(Json::Members members, size_t line = 0);

std::string readFile(const std::filesystem::path& file);
Json readJson(const std::filesystem::path& file); // throws SourceError
}
