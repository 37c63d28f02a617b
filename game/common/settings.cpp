/*
 * Merges the settings files into one map on first use and answers lookups from it. Names are
 * joined from family and setting, and a later source replaces an earlier one: content file, then
 * the file of CLIENT_SETTINGS, then set().
 */
#include "game/common/settings.h"
#include "engine/core/content.h"
#include <cstdlib>
#include <fstream>
#include <iterator>
#include <map>

namespace game::settings {
using engine::Value;

// A width of 1024 in the family "screen" becomes "screen.width". Assigning by key lets a second
// file replace single settings and keep the rest.
static void read(std::map<std::string, Value, std::less<>>& all, const std::string& json, const char* file) {
    auto families = engine::json::parse(json);
    if (!families.isDictionary()) throw std::runtime_error(std::string(file) + " is missing or no settings file");
    for (auto& [family, settings] : families.members()) {
        for (auto& [name, value] : settings.members()) all[family + "." + name] = value;
    }
}
static auto& all() {
    // Runs once, at the first lookup. If reading throws, the static stays uninitialised and the
    // next lookup tries again.
    static auto known = [] {
        std::map<std::string, Value, std::less<>> settings;
        read(settings, engine::readContent("settings.json"), "content/settings.json");
        if (auto own = std::getenv("CLIENT_SETTINGS")) {
            std::ifstream file(own, std::ios::binary);
            read(settings, {std::istreambuf_iterator<char>(file), {}}, "the file named by CLIENT_SETTINGS");
        }
        return settings;
    }();
    return known;
}
bool has(std::string_view name) { return all().contains(name); }
// The reference stays valid, since a std::map doesn't move its entries; a later set() of the same
// name changes the value behind it.
const Value& value(std::string_view name) {
    auto found = all().find(name);
    if (found == all().end()) engine::throwMissing(("setting " + std::string(name)).c_str());
    return found->second;
}
const std::string& text(std::string_view name) { return value(name).asText(); }
int64_t number(std::string_view name) { return value(name).asInt(); }
bool flag(std::string_view name) { return value(name).asBool(); }
void set(std::string_view name, Value value) { all().insert_or_assign(std::string(name), std::move(value)); }
}
