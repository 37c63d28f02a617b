#pragma once
#include <cstdint>

namespace game {
// How a battle that counts as won came to its end: its story goes on accordingly. The server gets the number.
enum class WinResult : int32_t { None, Normal, TimeLimit, Lose };
}
