#pragma once
// Notes how much memory the process uses at moments that a developer names.
#include <string>
#include <vector>

namespace game {
struct MemoryInfo {
    struct stackMemoryInfo {
        std::string key;
        float usedMemory;             // megabytes
        std::string ToString() const; // "boot=123.5"
    };
    static inline std::vector<stackMemoryInfo> stackMemoryInfoList;

    static int32_t getUsedMemorySize(); // kilobytes, its share of what processes have in common included; 0: unknown
    static float getUsedMemorySizeMB() { return float(getUsedMemorySize()) / 1024; }
    static void RegistCurrentMemory(const std::string& name) {
        stackMemoryInfoList.push_back({name, getUsedMemorySizeMB()});
    }
};
}
