#pragma once
// What reads movie files: MP4, Matroska, WebM, Ogg, AVI and MPEG streams, whatever the file is called.
//
// It lies in a library of its own that is opened with the first movie, since the libraries behind it take longer to
// load than all the others together. A stream belongs to one thread at a time; times are seconds from the first
// picture.
#include "engine/sound/sound_stream.h"
#include "engine/view/picture.h"
#include <optional>

namespace engine {
struct MoviePicture {
    int32_t number = 0;
    double start = 0, end = 0; // it is seen from here to there
    Pixels pixels;
};

class PictureStream {
public:
    virtual ~PictureStream() = default;
    virtual double rate() const = 0;   // pictures a second
    virtual int32_t count() const = 0; // about as many pictures
    // The next picture, without those that are over by then; the last one in any case. Nothing at the end.
    virtual std::optional<MoviePicture> read(double time) = 0;
};

struct MovieStreams {
    std::unique_ptr<PictureStream> (*pictures)(const std::string& file, int32_t first); // nothing: it shows none
    std::unique_ptr<SoundStream> (*sound)(const std::string& file, double start);       // nothing: it is silent
};
const MovieStreams* movieStreams(); // any thread; nothing, and a line in the log, where the library is missing
}
