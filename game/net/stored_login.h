#pragma once
#include <string_view>

namespace game {
// Is this a player's number? Replies and files write it as text, and whatever is none is no login.
bool isUserId(std::string_view text);
}
