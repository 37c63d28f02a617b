#pragma once
// Plays one sound at a time. What it plays is heard through the Speaker; a player that is destroyed falls silent.
#include "engine/sound/sound_stream.h"

namespace engine {
struct Voice;

class SoundPlayer {
public:
    enum class Status : int32_t { Stopped, Preparing, Playing, Ended, Error }; // Playing also while it is paused
    SoundPlayer() = default;
    SoundPlayer(const SoundPlayer&) = delete;
    ~SoundPlayer() { stop(); }

    void play(std::unique_ptr<SoundStream> stream); // instead of what it plays; an error without a stream
    void stop();
    Status status() const;
    double time() const; // how far into its sound it is, in seconds; 0 when it is stopped

    bool isPaused() const { return isPaused_; }
    void isPaused(bool on); // what is played while it is paused waits
    float volume() const { return volume_; }
    void volume(float v); // from 0 to 1
    float pitch() const { return pitch_; }
    void pitch(float speed); // 2 is twice as fast and an octave higher

private:
    std::shared_ptr<Voice> voice_;
    float volume_ = 1, pitch_ = 1;
    bool isPaused_ = false, isBroken_ = false;
};
}
