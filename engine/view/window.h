#pragma once
// The window: opens the screen and hands what the player does to Input. The frame loop then reads touches and draws by
// itself.
#include <cstdint>
#include <string>

namespace engine {
class Window {
public:
    // SDL_VIDEODRIVER=offscreen gives one that nobody sees. Throws when there is no OpenGL ES 3.
    static void open(int32_t width, int32_t height, const std::string& title);
    static void close();
    static bool isClosing() { return isClosing_; } // the player closed it, or quit() was called
    static void quit() { isClosing_ = true; }
    static void stay() { isClosing_ = false; } // a test begins anew

    static int32_t frameRate() { return frameRate_; } // frames a second that are aimed at
    static void frameRate(int32_t n) { frameRate_ = n; }
    // Frames in real time until it closes. Unseen, the game stands still, and only requests go on; where nothing has
    // moved for a second there are fewer frames, until something does or the player touches it.
    static void run();
    static constexpr int32_t RestingFrameRate = 15;
    // Whether this frame is drawn: while something is on its way, the game doesn't wait for a slow renderer's pictures.
    static bool isDrawn() { return isDrawn_; }

    // A frame of a stepped clock. While something outside is on its way the clock stands still.
    static void step(double seconds);

private:
    static void readEvents();
    static void isSeen(bool on); // neither minimized nor in the background
    static inline bool isClosing_ = false, isSeen_ = true, isDrawn_ = true;
    static inline int32_t frameRate_ = 60;
};
}
