#pragma once
// A sound clip under a name of its own, for scripts and later screens: those of today play cues.
#include "engine/sound/audio_clip.h"

namespace game {
class AudioData : public engine::Record {
public:
    explicit AudioData(engine::Ptr<engine::AudioClip> clip) : AudioData(clip->name(), clip) {}
    AudioData(std::string n, engine::Ptr<engine::AudioClip> clip) : name(std::move(n)), data(std::move(clip)) {}
    AudioData(const std::string& n, const std::vector<float>& samples)
        : AudioData(n, engine::AudioClip::fromSamples(samples, 44100, n)) {}
    const std::string& Name() const { return name; }
    const engine::Ptr<engine::AudioClip>& Data() const { return data; }
    bool IsSame(std::string_view other) const { return name == other; }

private:
    std::string name;
    engine::Ptr<engine::AudioClip> data;
};
}
