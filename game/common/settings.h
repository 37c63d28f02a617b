#pragma once
// What differs from one build of the game to the next: addresses, keys, salts, identifiers. The values stand in
// `content/settings.json`, grouped by family, and are asked for as "net.signSalt". CLIENT_SETTINGS names a further file
// whose values go first, so that a real key never stands in the repository.
//
// A setting that nobody gave is a failure that reaches the caller. Values may be secret: never log them.
#include "engine/core/value.h"

namespace game::settings {
const engine::Value& value(std::string_view name);
const std::string& text(std::string_view name);
int64_t number(std::string_view name);
bool flag(std::string_view name);
bool has(std::string_view name);

// For the whole process; tests use it to point the client at their own server.
void set(std::string_view name, engine::Value value);
}
