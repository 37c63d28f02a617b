#pragma once
// The log. Lines go to whoever listens (the log file, the debug screen, tests), warnings and errors to standard error,
// too.
//
// An error is something that should not have happened: a test in which one is logged fails, unless it takes the lines
// with takeLog() from engine/core/test_log.h. Warnings are for content that leaves something out or misspells it.
// Never log a secret: keys, passwords, login tokens, signatures.
#include <cstdint>
#include <functional>
#include <string>
#include <string_view>

namespace engine::log {
enum class Level : uint8_t { Info, Warning, Error };
using Listener = std::function<void(Level, const std::string& line)>;

void info(std::string_view line);
void warn(std::string_view line);
void error(std::string_view line);

int32_t listen(Listener listener); // gives a number for unlisten()
void unlisten(int32_t listener);
}

namespace engine {
// Stands in place of a call to something that does not exist yet, named "Class.Operation". Logs it once, does nothing.
void notBuilt(std::string_view operation);
}
