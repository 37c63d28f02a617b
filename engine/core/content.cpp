/*
 * Finds shipped files by trying a fixed row of folders in order and taking the first hit, so a
 * file in an earlier folder hides its namesake in a later one. Names that lead out of the folder
 * are turned away before the search. What is missing gives an empty result, not an exception.
 */
#include "engine/core/content.h"
#include <cstdlib>
#include <fstream>
#include <set>

namespace engine {
static const std::vector<std::filesystem::path>& places() {
    // Worked out once, at the first call; a later change of the variable has no effect.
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
// Names may come from a server's data: they never lead out of the folder.
static bool staysInside(const std::filesystem::path& name) {
    // `a/../b` becomes `b` and passes, `a/../../b` becomes `../b` and doesn't.
    auto plain = name.lexically_normal();
    return !plain.is_absolute() && (plain.empty() || *plain.begin() != "..");
}
std::filesystem::path contentPath(std::string_view name) {
    if (!staysInside(name)) return {};
    std::error_code none;
    for (auto& place : places()) {
        if (auto path = place / name; std::filesystem::exists(path, none)) return path;
    }
    return {};
}
std::string readContent(std::string_view name) {
    std::error_code none;
    auto path = contentPath(name);
    // Fails for the empty path that contentPath() gives when nothing was found.
    auto size = std::filesystem::file_size(path, none);
    if (none) return {};
    std::string bytes(size, '\0');
    std::ifstream(path, std::ios::binary).read(bytes.data(), std::streamsize(size));
    return bytes;
}
std::vector<std::string> contentFiles(std::string_view folder) {
    // Sorts, and keeps a name once when several places have it.
    std::set<std::string> names;
    if (!staysInside(folder)) return {};
    for (auto& place : places()) {
        std::error_code none;
        for (auto& file : std::filesystem::recursive_directory_iterator(place / folder, none)) {
            if (file.is_regular_file(none)) names.insert(file.path().lexically_relative(place).generic_string());
        }
    }
    return {names.begin(), names.end()};
}
}
