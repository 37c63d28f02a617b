#pragma once
// Fingers, mouse and keys as the device gives them. The mouse button counts as a finger. What happens between two
// frames arrives in order: a finger that goes down and up at once is down in one frame and up in the next.
//
// Places are pixels from the lower left corner of the screen.
#include "engine/core/object.h"

namespace engine {
enum class Key : int32_t { Escape, Enter, Tab, Backspace, Delete, Left, Right, Up, Down, Home, End, Space, Paste };

class Input {
public:
    enum class Phase : int32_t { Began, Moved, Stationary, Ended, Cancelled };
    struct Touch {
        int32_t finger = 0;
        Phase phase = Phase::Began;
        Vec2 position{}, delta{}; // since the last frame
        bool isMouse = false;
    };
    static const std::vector<Touch>& touches();
    static int32_t touchCount() { return int32_t(touches().size()); }
    static bool hasMultiTouch() { return hasMultiTouch_; } // otherwise only the first finger counts
    static void hasMultiTouch(bool on) { hasMultiTouch_ = on; }

    // The first finger, or the mouse's left button.
    static bool isHeld();
    static bool wentDown();
    static Vec2 position() { return position_; } // also of a mouse that only hovers
    static float wheel() { return wheel_; }      // steps since the last frame, up is positive

    static bool wentDown(Key key);         // in this frame; the phone's back key is Escape
    static const std::vector<Key>& keys(); // all of them in order, one that was quick also twice
    static const std::string& typedText() { return typed_; }
    static const std::string& composedText() { return composed_; } // not yet accepted by the input method

    // For the window, and for tests that play.
    static void press(int32_t finger, Vec2 at, bool isMouse = false);
    static void move(int32_t finger, Vec2 to);
    static void lift(int32_t finger, Vec2 at);
    static void hover(Vec2 at);
    static void scroll(float steps);
    static void key(Key key);
    static void type(std::string_view text);
    static void compose(std::string text) { composed_ = std::move(text); }
    static void releaseAll(); // the window lost the fingers
    static void nextFrame();  // called by the frame loop

private:
    static inline bool hasMultiTouch_ = true;
    static inline Vec2 position_{};
    static inline float wheel_ = 0;
    static inline std::string typed_, composed_;
};
}
