/*
 * Both sums come from zlib's crc32_z, and a result can be passed back in to go on with more bytes.
 */
#include "game/net/wire/crc32.h"
#include <zlib.h>

namespace game {
uint32_t Crc32::Compute(std::string_view bytes, uint32_t crc) {
    return uint32_t(crc32_z(crc, reinterpret_cast<const Bytef*>(bytes.data()), bytes.size()));
}
uint32_t Crc32::Compute(std::string_view bytes, int32_t length, uint32_t crc) {
    return length <= 0 ? 0 : Compute(bytes.substr(0, size_t(length)), crc);
}
}
