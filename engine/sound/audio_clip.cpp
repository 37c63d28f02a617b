/*
 * Makes clips from files or samples and opens them for playing. An Ogg file is kept as it is and
 * decoded by the streams; other sound is kept as decoded frames of two 16-bit samples. Both are
 * shared as const data, so open() can give out many streams, each with its own place. Loading by
 * name is registered while the program's static objects are set up.
 */
#include "engine/sound/audio_clip.h"
#include "engine/core/content.h"
#include <SDL.h>
#include <algorithm>
#include <cmath>

namespace engine {
ASSET_TYPE(AudioClip, Asset)

static const bool loadable = [] {
    Asset::loadWith(AudioClip::type_, [](std::string_view name) {
        auto path = "resources/" + std::string(name);
        for (auto ending : {".ogg", ".wav"}) {
            // An empty result counts as no such file. The first ending found decides, even when
            // its file then can't be read as sound.
            if (auto file = readContent(path + ending); !file.empty())
                return AudioClip::fromFile(std::move(file), std::string(name)).get();
        }
        return (AudioClip*)nullptr;
    });
    return true;
}();

namespace {
class FrameStream : public SoundStream {
public:
    FrameStream(std::shared_ptr<const std::vector<int16_t>> frames, int32_t rate, double start)
        : frames_(std::move(frames)),
          rate_(rate) {
        // Counted in frames, not samples. A start past the end is moved to the end, where read()
        // gives 0.
        place_ = size_t(std::clamp(start * rate, 0.0, double(count())));
    }
    int32_t rate() const override { return rate_; }
    double length() const override { return double(count()) / rate_; }
    double time() const override { return double(place_) / rate_; }
    size_t read(int16_t* frames, size_t wanted) override {
        auto got = std::min(wanted, count() - place_);
        // Without a buffer the place moves on all the same, which skips frames.
        if (frames) std::copy_n(frames_->begin() + ptrdiff_t(place_ * 2), got * 2, frames);
        place_ += got;
        return got;
    }

private:
    size_t count() const { return frames_->size() / 2; }
    std::shared_ptr<const std::vector<int16_t>> frames_;
    int32_t rate_;
    size_t place_ = 0;
};

std::optional<std::vector<int16_t>> readWave(const std::string& file, int32_t rate) {
    SDL_AudioSpec form;
    Uint8* bytes = nullptr;
    Uint32 size = 0;
    // The 1 lets SDL close the reader, also when loading fails.
    if (!SDL_LoadWAV_RW(SDL_RWFromConstMem(file.data(), int(file.size())), 1, &form, &bytes, &size)) return {};
    std::optional<std::vector<int16_t>> frames;
    if (auto stream = SDL_NewAudioStream(form.format, form.channels, form.freq, AUDIO_S16SYS, 2, rate)) {
        // The flush brings out what the converter holds back for later input; without it the last
        // frames could be missing from the count below.
        if (SDL_AudioStreamPut(stream, bytes, int(size)) == 0 && SDL_AudioStreamFlush(stream) == 0) {
            frames.emplace(size_t(SDL_AudioStreamAvailable(stream)) / 2);
            SDL_AudioStreamGet(stream, frames->data(), int(frames->size() * 2));
        }
        SDL_FreeAudioStream(stream);
    }
    SDL_FreeWAV(bytes);
    return frames;
}
}

Ptr<AudioClip> AudioClip::fromFile(std::string file, std::string name) {
    auto ogg = std::make_shared<const std::string>(std::move(file));
    auto clip = new AudioClip;
    clip->name(std::move(name));
    // The content decides, not the ending of the name.
    if (auto stream = openOgg(ogg)) {
        clip->ogg_ = ogg;
        clip->length_ = stream->length();
    } else if (auto frames = readWave(*ogg, 44100)) {
        clip->rate_ = 44100;
        clip->length_ = double(frames->size() / 2) / clip->rate_;
        clip->frames_ = std::make_shared<const std::vector<int16_t>>(std::move(*frames));
    } else {
        delete clip;
        return {};
    }
    return clip;
}
Ptr<AudioClip> AudioClip::fromSamples(const std::vector<float>& samples, int32_t rate, std::string name) {
    std::vector<int16_t> frames;
    frames.reserve(samples.size() * 2);
    // One channel goes in, and each sample is written twice. 1 becomes 32767 and -1 becomes
    // -32767; louder ones are cut to these, since they would not fit into 16 bits.
    for (auto sample : samples)
        frames.insert(frames.end(), 2, int16_t(std::lround(std::clamp(sample, -1.0f, 1.0f) * 32767)));
    auto clip = new AudioClip;
    clip->name(std::move(name));
    clip->rate_ = rate;
    clip->length_ = double(samples.size()) / rate;
    clip->frames_ = std::make_shared<const std::vector<int16_t>>(std::move(frames));
    return clip;
}
std::unique_ptr<SoundStream> AudioClip::open(double startSeconds) const {
    if (ogg_) return openOgg(ogg_, startSeconds);
    return std::make_unique<FrameStream>(frames_, rate_, startSeconds);
}
}
