#pragma once
// The CRC-32 of zip and PNG files.
#include <cstdint>
#include <string_view>

namespace game {
struct Crc32 {
    static uint32_t Compute(std::string_view bytes, uint32_t crc = 0); // goes on from `crc`
    // The first `length` bytes, or all when there are fewer; 0 for a length of 0 or less.
    static uint32_t Compute(std::string_view bytes, int32_t length, uint32_t crc);
};
}
