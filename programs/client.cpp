// The client.
//   client [--scene NAME] [--size WIDTHxHEIGHT]             plays in a window
//   client --scene NAME --frames N [--picture FILE]         runs N frames of a stepped clock and saves the last as PNG
//   client --scene NAME --seconds N [--picture FILE]        the same in real time, in which requests take theirs
//   client --server URL                                     plays on the server whose list is at that address
//   client --account NAME                                   signs in as somebody else, also from now on; "beginner" and
//                                                           whatever begins so is shown the sample world's guides
//   client --layout NAME                                    prints the running scene's tree, to paste and place
// With a number of frames or seconds, or a picture, no window opens, unless SDL_VIDEODRIVER=x11 wants one.
#include "engine/core/log.h"
#include "engine/core/world.h"
#include "engine/device/preferences.h"
#include "engine/scene/layout.h"
#include "engine/scene/scenes.h"
#include "engine/sound/speaker.h"
#include "engine/view/graphics.h"
#include "engine/view/window.h"
#include "game/common/settings.h"
#include "game/publisher/desktop_platform.h"
#include <cstdio>
#include <fstream>
#include <iostream>
#include <thread>

using namespace engine;

namespace {
struct Options {
    std::string scene = "Init", picture, layout;
    int32_t width = 1024, height = 576, frames = 0, seconds = 0;
};

std::optional<Options> read(int count, char** arguments) {
    Options options;
    for (int i = 1; i < count; i += 2) {
        std::string_view name = arguments[i];
        if (i + 1 == count) return {};
        std::string value = arguments[i + 1];
        if (name == "--scene")
            options.scene = value;
        else if (name == "--picture")
            options.picture = value;
        else if (name == "--layout")
            options.layout = value;
        else if (name == "--server")
            game::settings::set("app.serverLists", Value::array({value + "/servers.json"}));
        else if (name == "--account")
            Preferences::plain().setText("account", value);
        else if (name == "--frames")
            options.frames = std::atoi(value.c_str());
        else if (name == "--seconds")
            options.seconds = std::atoi(value.c_str());
        else if (name == "--size")
            std::sscanf(value.c_str(), "%dx%d", &options.width, &options.height);
        else
            return {};
    }
    return options;
}

bool savePicture(const std::string& path) {
    for (int32_t tries = 0; !Texture::areAllLoaded() && tries < 10000; ++tries) Window::step(0);
    auto png = writePicture(graphics().read(nullptr));
    std::ofstream file(path, std::ios::binary);
    file.write(png.data(), std::streamsize(png.size()));
    if (!file) log::error("can't write " + path);
    return bool(file);
}
}

int main(int count, char** arguments) {
    game::provideDesktopPlatform();
    auto options = read(count, arguments);
    if (!options) {
        std::cerr << "usage: client [--server URL] [--account NAME] [--scene NAME] [--size WIDTHxHEIGHT] "
                     "[--frames N | --seconds N] [--picture FILE] [--layout NAME]\n";
        return 2;
    }
    int result = 0;
    try {
        if (!options->layout.empty()) {
            if (!Scenes::open(options->layout)) return 1;
            for (int32_t i = 0; i < 10; ++i) world().frame(1.0 / 60);
            std::cout << writeLayout(*world().roots().back());
            world().clear();
            return 0;
        }
        bool isPlayed = options->frames == 0 && options->seconds == 0 && options->picture.empty();
        if (!isPlayed) setenv("SDL_VIDEODRIVER", "offscreen", 0); // nobody watches
        Window::open(options->width, options->height, game::settings::text("app.name"));
        if (isPlayed) Speaker::open();
        if (!Scenes::open(options->scene)) return 1;
        if (!isPlayed) {
            for (int32_t i = 0; i < options->frames; ++i) Window::step(1.0 / 60);
            for (int32_t i = 0; i < options->seconds * 60; ++i) {
                world().frame(1.0 / 60);
                std::this_thread::sleep_for(std::chrono::microseconds(16666));
            }
            if (!options->picture.empty() && !savePicture(options->picture)) result = 1;
        } else {
            Window::run();
        }
        world().clear();
        Speaker::close();
        Window::close();
    } catch (const std::exception& e) {
        log::error(e.what());
        result = 1;
    }
    return result;
}
