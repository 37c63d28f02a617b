#pragma once
// Keeps small files on the device from being read or changed elsewhere: AES-256-GCM with a key that this device made
// for itself. A file from another device, or one that was changed, doesn't open.
#include <optional>
#include <string>
#include <string_view>

namespace engine::seal {
std::string close(std::string_view bytes);
std::optional<std::string> open(std::string_view sealed);
}
