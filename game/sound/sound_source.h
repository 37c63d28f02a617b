#pragma once
// Plays one cue at a time from the loaded cue sheets. Everything that sounds in the game comes from such a source.
#include "engine/sound/sound_player.h"
#include "game/common/base_mono_behaviour.h"

namespace game {
class SoundSource : public Component {
public:
    using Status = SoundPlayer::Status;

    std::string cueSheet, cueName; // what the next Play() starts
    bool isLoop = false;
    int32_t startTime = 0; // milliseconds into the cue

    void Play(); // from the beginning, instead of what it plays. An error when no loaded sheet has the cue.
    void Stop(); // ends a pause too
    void Pause(bool isPause) { player_.isPaused(isPause); }
    bool IsPaused() const { return player_.isPaused(); }
    Status status() const { return player_.status(); }
    bool IsPlaying() const; // or about to
    int64_t time() const { return int64_t(player_.time() * 1000 + 0.5); }

    float volume() const { return player_.volume(); }
    void volume(float v) { player_.volume(v); }
    float pitch() const { return pitch_; }
    void pitch(float cents); // hundredths of a semitone; 0 changes nothing
    COMPONENT(SoundSource)

private:
    SoundPlayer player_;
    float pitch_ = 0;
};
}
