#pragma once
// Ends of times as the master data tell them: a moment, or 0 when there is no end.
#include <cstdint>

namespace game {
constexpr int64_t Never = 253'402'300'799; // the last second that a calendar of four digits shows
constexpr int64_t endOrNever(int64_t end) { return end == 0 ? Never : end; }
}
