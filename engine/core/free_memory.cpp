/*
 * Trims the heap on a detached thread that sleeps until the count of wishes moves.
 */
#include "engine/core/free_memory.h"
#include <atomic>
#include <thread>
#if __has_include(<malloc.h>)
#include <malloc.h>
#endif

namespace engine {
void giveBackFreeMemory() {
#ifdef __GLIBC__
    static std::atomic<uint32_t> wishes;
    static auto wait = [] {
        for (uint32_t fulfilled = 0;;) {
            // Returns once the count differs from the last one seen, so wishes made during a trim
            // share the next.
            wishes.wait(fulfilled);
            fulfilled = wishes;
            malloc_trim(0);
        }
    };
    static bool stands = (std::thread(wait).detach(), true); // until the process ends
    wishes += stands;
    wishes.notify_one();
#endif
}
}
