#pragma once
// Sound that is decoded while it plays, so that a piece of music takes no more memory than its file.
#include <cstdint>
#include <memory>
#include <string>

namespace engine {
class SoundStream {
public:
    virtual ~SoundStream() = default;
    virtual int32_t rate() const = 0;  // frames a second; a frame is a left and a right sample
    virtual double length() const = 0; // seconds, once through
    virtual double time() const = 0;   // the next frame's place, in seconds
    // Gives how many frames it read, 0 at the end. They follow each other without a jump. Without a place to put them
    // it only moves on.
    virtual size_t read(int16_t* frames, size_t count) = 0;
};

// Ogg Vorbis; nothing for other bytes. A file with the tags LOOPSTART and LOOPLENGTH, both in frames, goes round there
// and never ends; with `isRepeated` so does any other, as a whole.
std::unique_ptr<SoundStream> openOgg(std::shared_ptr<const std::string> file, double startSeconds = 0,
                                     bool isRepeated = false);
}
