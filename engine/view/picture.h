#pragma once
// Pictures as files and as pixels: PNG and JPEG in, PNG out. Needs no drawing; any thread may call these.
#include <cstdint>
#include <filesystem>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {
struct Pixels {
    int32_t width = 0, height = 0;
    std::vector<uint8_t> rgba; // bottom row first, colours not multiplied by alpha
};

struct PictureSize {
    int32_t width, height;
};
std::optional<PictureSize> pictureSize(std::string_view file); // from the first bytes; nothing for other files
std::optional<Pixels> readPicture(std::string_view file);      // nothing for a broken file or one of over 8192 pixels
// A picture's file, which any thread may ask for, each time the picture is decoded; nothing when it can't be had.
using PictureFile = std::function<std::shared_ptr<const std::string>()>;
std::string writePicture(const Pixels& pixels);                // a PNG file's bytes
}
