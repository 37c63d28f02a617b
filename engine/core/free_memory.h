#pragma once
#if __has_include(<malloc.h>)
#include <malloc.h>
#endif

namespace engine {
// What has gone leaves gaps between what stays: the system gets them back. Takes about a millisecond.
inline void giveBackFreeMemory() {
#ifdef __GLIBC__
    malloc_trim(0);
#endif
}
}
