/*
 * Finds the movie library in the folder of the binary that holds this function, and returns its
 * table of stream openers.
 */
#include "engine/movie/movie_stream.h"
#include "engine/core/log.h"
#include "engine/core/world.h"
#include <dlfcn.h>
#include <filesystem>

namespace engine {
const MovieStreams* movieStreams() {
    // Initialised once, even when threads meet here; a failure is kept too, so it is neither
    // retried nor logged again.
    static const auto streams = []() -> const MovieStreams* {
        Dl_info here{};
        dladdr(reinterpret_cast<void*>(&movieStreams), &here);
        auto beside =
            std::filesystem::path(here.dli_fname ? here.dli_fname : "").replace_filename("libmovie_module.so");
        if (auto module = dlopen(beside.c_str(), RTLD_NOW | RTLD_LOCAL))
            return static_cast<const MovieStreams*>(dlsym(module, "clientMovieStreams"));
        world().post([why = std::string(dlerror())] { log::error("movies can't be played: " + why); });
        return nullptr;
    }();
    return streams;
}
}
