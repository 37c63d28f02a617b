#pragma once
// A single sound as an asset: a file of its own, or samples that code made.
#include "engine/core/asset.h"
#include "engine/sound/sound_stream.h"

namespace engine {
class AudioClip : public Asset {
public:
    static Ptr<AudioClip> fromFile(std::string file, std::string name); // Ogg Vorbis or WAV; nothing for other bytes
    static Ptr<AudioClip> fromSamples(const std::vector<float>& samples, int32_t rate, std::string name); // one channel

    std::unique_ptr<SoundStream> open(double startSeconds = 0) const; // for a player
    double length() const { return length_; }                         // seconds
    ASSET(AudioClip)

private:
    std::shared_ptr<const std::string> ogg_;
    std::shared_ptr<const std::vector<int16_t>> frames_; // left and right in turn, when there is no Ogg
    int32_t rate_ = 0;
    double length_ = 0;
};
}
