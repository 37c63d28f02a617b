#pragma once
// Pictures of the sample content: SVG text drawn to PNG, and many small ones packed into an atlas.
#include <filesystem>
#include <string>
#include <vector>

namespace samples {
std::string drawPicture(const std::filesystem::path& file); // SVG or PNG; gives a PNG at the picture's own size

struct PackedAtlas {
    struct File {
        std::string name, png;
    };
    std::vector<File> pictures; // one without a name, or, where it would be large, each for itself
    std::string list;           // pixels per unit, then per picture its name, place, size and stretch borders
};
// All pictures of the folder by their file names. A line "hp_frame 4 4 6 6" in its file borders.txt gives a picture's
// stretch borders left, right, top and bottom; a line "unit 2" the pixels per unit.
PackedAtlas packAtlas(const std::filesystem::path& folder);
// Every folder "X.atlas" at any depth becomes "X.txt" and "X.png", or "X/…png", at the same place of the output, any
// other picture "X.svg" becomes "X.png".
void writeAtlases(const std::filesystem::path& sources, const std::filesystem::path& output);
}
