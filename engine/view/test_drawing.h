#pragma once
// For tests that draw for real, in a window that nobody sees. It is there before the window is opened.
#include <cstdlib>
#if __has_feature(address_sanitizer) // the graphics driver's leaks are not ours
#include <sanitizer/lsan_interface.h>
#else
inline void __lsan_disable() {}
inline void __lsan_enable() {}
#endif

namespace engine {
struct DrawsUnseen {
    DrawsUnseen() {
        __lsan_disable();
        setenv("SDL_VIDEODRIVER", "offscreen", 1);
        setenv("LP_NUM_THREADS", "1", 1);
    }
    ~DrawsUnseen() { __lsan_enable(); }
};
}
