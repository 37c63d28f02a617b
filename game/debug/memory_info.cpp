/*
 * Takes the process's memory from a summary that the kernel keeps, and turns noted values into
 * text.
 */
#include "game/debug/memory_info.h"
#include "game/common/format_text.h"
#include <fstream>

namespace game {
std::string MemoryInfo::stackMemoryInfo::ToString() const { return formatText("{0}={1}", key, usedMemory); }

int32_t MemoryInfo::getUsedMemorySize() {
    std::ifstream facts("/proc/self/smaps_rollup"); // of the system's kernel, on phones too
    for (std::string word; facts >> word;) {
        int32_t kilobytes;
        // The number wanted is the word right after its label.
        if (word == "Pss:" && facts >> kilobytes) return kilobytes;
    }
    return 0;
}
}
