#include "engine/core/content.h"
#include <cstdlib>
#include <fstream>
#include <iterator>
#include <vector>

namespace engine {
static const std::vector<std::filesystem::path>& places() {
    static const auto all = [] {
        std::vector<std::filesystem::path> found;
        if (auto chosen = std::getenv("CLIENT_CONTENT")) found.emplace_back(chosen);
        std::error_code none;
        auto program = std::filesystem::read_symlink("/proc/self/exe", none).parent_path();
        found.push_back(program / "content");
        found.push_back(program.parent_path() / "content");
        return found;
    }();
    return all;
}
std::filesystem::path contentPath(std::string_view name) {
    std::error_code none;
    for (auto& place : places()) {
        if (auto path = place / name; std::filesystem::exists(path, none)) return path;
    }
    return {};
}
std::string readContent(std::string_view name) {
    std::ifstream file(contentPath(name), std::ios::binary);
    return {std::istreambuf_iterator<char>(file), {}};
}
}
