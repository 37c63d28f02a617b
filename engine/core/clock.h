#pragma once
// Time as the game sees it. Game time stands still or runs faster by the time scale (the battle's speed); real time
// does not. Both advance once a frame, and everything reads them here: a test steps the same clock by hand.
#include <cstdint>
#include <ctime>

namespace engine {
class Clock {
public:
    double time = 0, delta = 0;         // game time since the start and since the last frame, in seconds
    double realTime = 0, realDelta = 0; // the same, unscaled
    double scale = 1;
    uint64_t frame = 0;

    void advance(double real) {
        ++frame;
        realDelta = real;
        realTime += real;
        delta = real * scale;
        time += delta;
    }

    // Whether a moment has come. Sums of frames are a little short of round times.
    bool isDue(double at) const { return time + 1e-6 >= at; }

    // The device's date, in seconds since 1970. One that was set moves on with real time.
    int64_t date() const { return isDateSet_ ? date_ + int64_t(realTime - dateAt_) : std::time(nullptr); }
    void date(int64_t seconds) {
        isDateSet_ = true;
        date_ = seconds;
        dateAt_ = realTime;
    }

    // A stepped clock stands still while something outside is on its way (a request, a file read by another thread), so
    // that no wait times out just because a test runs fast. Whoever sends it out holds the clock until the answer.
    void hold() { ++held_; }
    void release() { --held_; }
    bool isHeld() const { return held_ > 0; }

private:
    int32_t held_ = 0;
    int64_t date_ = 0;
    double dateAt_ = 0;
    bool isDateSet_ = false;
};
}
