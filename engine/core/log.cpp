/*
 * Sends each line to standard error, unless it is mere information, and then to the listeners in
 * the order of their numbers. The numbers rise from 1, so that is the order in which they came.
 */
#include "engine/core/log.h"
#include <cstdio>
#include <map>
#include <set>

namespace engine::log {
static auto& listeners() {
    static std::map<int32_t, Listener> all;
    return all;
}
static void write(Level level, std::string_view line) {
    // Indexed by Level, so the order must match that enum. Listeners get the line without its
    // head.
    static constexpr const char* heads[] = {"", "warning: ", "error: "};
    std::string whole(line);
    // A player's terminal stays quiet while all goes well; the log file has every line.
    if (level != Level::Info) std::fprintf(stderr, "%s%s\n", heads[size_t(level)], whole.c_str());
    auto copy = listeners(); // a listener may end itself
    for (auto& [number, listener] : copy) listener(level, whole);
}
void info(std::string_view line) { write(Level::Info, line); }
void warn(std::string_view line) { write(Level::Warning, line); }
void error(std::string_view line) { write(Level::Error, line); }

int32_t listen(Listener listener) {
    static int32_t last = 0;
    listeners().emplace(++last, std::move(listener));
    return last;
}
void unlisten(int32_t listener) { listeners().erase(listener); }
}

void engine::notBuilt(std::string_view operation) {
    static std::set<std::string, std::less<>> told;
    // emplace() tells whether the name is new, so repeated calls stay silent.
    if (told.emplace(operation).second) log::info("not built yet: " + std::string(operation));
}
