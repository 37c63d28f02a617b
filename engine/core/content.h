#pragma once
// The files that ship with the program: layouts, graphs, texts, pictures, settings.
//
// They are asked for by their path below `content/`. What the build generated lies beside the program, plain sources
// one folder above; an installed program has both in one place. CLIENT_CONTENT names another folder, which goes first.
#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

namespace engine {
std::filesystem::path contentPath(std::string_view name); // empty when there is no such file or folder inside
std::string readContent(std::string_view name);           // empty when there is no such file
// The files below a folder, from all places: sorted, with their path below `content/`.
std::vector<std::string> contentFiles(std::string_view folder);
}
