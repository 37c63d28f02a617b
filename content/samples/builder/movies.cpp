/*
 * Turns a folder with a film.txt into the bytes of an MP4. makeMovie reads the lines into scenes
 * laid end to end, then gives writeMovie a function that mixes, for a frame, the scenes visible at
 * that moment and stores each pixel as brightness and two colour differences. The movie goes
 * through a temporary file, which is read back and removed. writeMoviesInParts does this folder by
 * folder and leaves the splitting to FileMergeAndSplit.
 */
#include "content/samples/builder/movies.h"
#include "content/samples/builder/json_source.h"
#include "content/samples/builder/pictures.h"
#include "engine/device/files.h"
#include "engine/movie/write_movie.h"
#include "engine/view/picture.h"
#include "game/assets/file_merge_and_split.h"
#include <glm/vec3.hpp>
#include <sstream>

namespace samples {
namespace {
constexpr int32_t Width = 768, Height = 432, Rate = 24;
constexpr float Fade = 0.6f; // seconds between two drawings, and from and to black

struct Scene {
    engine::Pixels picture;
    float start = 0, length = 3, from = 1, to = 1.1f;

    // Zooms around the middle: at scale 1.1 the right edge, part 1, reads from 0.5 / 1.1 + 0.5 =
    // 0.95 of the picture's width. Below scale 1 the clamp repeats the outermost pixels.
    glm::vec3 at(float x, float y, float time) const { // 0 to 1 from the upper left corner
        auto scale = glm::mix(from, to, std::clamp((time - start) / length, 0.0f, 1.0f));
        auto place = [scale](float part, int32_t size) {
            return size_t(std::clamp(((part - 0.5f) / scale + 0.5f) * float(size), 0.0f, float(size - 1)));
        };
        // The picture's rows are taken from the bottom up, hence 1 - y.
        auto pixel =
            &picture.rgba[4 * (place(1 - y, picture.height) * size_t(picture.width) + place(x, picture.width))];
        return {pixel[0], pixel[1], pixel[2]};
    }
    // Rises in the first 0.6 seconds and falls in the 0.6 seconds after its length, just while the
    // next scene rises. With a first scene of 3 seconds both have 0.5 at 3.3, so together they
    // stay at 1.
    float strength(float time) const {
        return std::clamp(std::min(time - start, start + length + Fade - time) / Fade, 0.0f, 1.0f);
    }
};
}

std::string makeMovie(const std::filesystem::path& folder) {
    std::vector<Scene> scenes;
    float end = 0;
    std::istringstream film(readFile(folder / "film.txt"));
    for (std::string line, name; std::getline(film, line);) {
        std::istringstream words(line);
        Scene scene{.start = end};
        if (!(words >> name >> scene.length)) continue;
        if (float from, to; words >> from >> to) scene.from = from, scene.to = to;
        scene.picture = engine::readPicture(drawPicture(folder / name)).value();
        end += scene.length;
        scenes.push_back(std::move(scene));
    }
    // The last scene fades out beyond its end, so a film of 3 seconds takes 3.6 * 24, cut to 86
    // frames.
    engine::MovieSource movie{.width = Width, .height = Height, .rate = Rate, .count = int32_t((end + Fade) * Rate)};
    movie.draw = [&](int32_t number, auto bright, auto blue, auto red) {
        auto time = float(number) / Rate;
        for (int32_t y = 0; y < Height; ++y) {
            for (int32_t x = 0; x < Width; ++x) {
                glm::vec3 colour{0};
                for (auto& scene : scenes) {
                    if (auto part = scene.strength(time); part > 0)
                        colour += part * scene.at((float(x) + 0.5f) / Width, (float(y) + 0.5f) / Height, time);
                }
                colour = glm::min(colour, glm::vec3(255));
                auto light = 0.299f * colour.r + 0.587f * colour.g + 0.114f * colour.b;
                // Four neighbouring pixels share one place in blue and red, and the one drawn last
                // stays.
                auto at = size_t(y * Width + x), quarter = size_t(y / 2 * (Width / 2) + x / 2);
                bright[at] = uint8_t(16 + light * 219 / 255);
                blue[quarter] = uint8_t(128 + (colour.b - light) * 0.495f);
                red[quarter] = uint8_t(128 + (colour.r - light) * 0.627f);
            }
        }
    };
    auto file = std::filesystem::temp_directory_path() /
                ("movie" + std::to_string(std::hash<std::string>()(folder.string())) + ".mp4");
    engine::writeMovie(file, movie);
    auto bytes = readFile(file);
    std::filesystem::remove(file);
    return bytes;
}
void writeMoviesInParts(const std::filesystem::path& sources, const std::filesystem::path& output) {
    for (auto& folder : engine::files::list(sources)) {
        auto whole = output / folder.filename();
        engine::files::write(whole, makeMovie(folder));
        game::FileMergeAndSplit::Split(whole, output);
        // The whole movie was needed for the splitting alone.
        engine::files::remove(whole);
    }
}
}
