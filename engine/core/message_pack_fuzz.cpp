// MessagePack from files and servers: refused, or read so that it can be written and read again.
#include "engine/core/message_pack.h"
#include <cstdint>
#include <cstdlib>
#include <stdexcept>

using namespace engine;

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    std::string_view bytes(reinterpret_cast<const char*>(data), size);
    try {
        messagePack::readOuter(bytes);
    } catch (const std::runtime_error&) {
    }
    Value value;
    try {
        value = messagePack::read(bytes);
    } catch (const std::runtime_error&) {
        return 0;
    }
    std::string once, twice;
    messagePack::write(once, value);
    messagePack::write(twice, messagePack::read(once));
    if (once != twice) abort();
    std::string_view all(once);
    if (messagePack::take(all) != once || !all.empty()) abort();
    return 0;
}
