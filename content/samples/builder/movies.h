#pragma once
// Movies of the sample content: a folder of drawings, "Movie/star.usm/", that fade into each other while they slowly
// grow.
//
//     film.txt      harbour.svg 3          a drawing and its seconds, in their order
//                   lantern.svg 4 1.3 1    and from how large to how large, else 1 and 1.1
#include <filesystem>
#include <string>

namespace samples {
std::string makeMovie(const std::filesystem::path& folder); // an MP4 file
// Each as a folder of parts, which the client joins.
void writeMoviesInParts(const std::filesystem::path& sources, const std::filesystem::path& output);
}
