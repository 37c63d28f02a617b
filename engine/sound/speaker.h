#pragma once
// What all players are heard through.
//
// Nothing needs a sound card. Until open() finds one, everything plays unheard and the world's clock moves it on:
// sounds end when the game's time says so, also in a test that plays an hour in a second.
#include <cstdint>
#include <vector>

namespace engine {
class Speaker {
public:
    static void open(); // the sound card
    static void close();
    static void isPaused(bool on); // all of it, while the app is in the background
    static void volume(float v);   // of the whole mix

    // The next seconds as they sound, at 44,100 stereo frames a second: for tests and tools. From then on only this
    // moves the sound.
    static std::vector<int16_t> record(double seconds);
};
}
