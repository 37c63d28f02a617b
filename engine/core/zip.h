#pragma once
// Reads ZIP archives from memory. They may come from anywhere: what is damaged, or claims to be larger than it can be,
// has no content.
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {
struct ZipPart {
    std::string name;
    std::shared_ptr<const std::string> content; // nothing when it is damaged
};
std::optional<std::vector<ZipPart>> readZip(std::string_view bytes); // in their order; nothing for other bytes
}
