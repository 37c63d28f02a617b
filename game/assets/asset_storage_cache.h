#pragma once
// The folder that keeps what was downloaded.
#include <string>

namespace game {
struct AssetStorageCache {
    static std::string GetPath(); // these two end in "/"
    static std::string GetOldEnvPath();
    // With `isStandalone` the next start begins with what the app ships with.
    static void ClearCacheAll(bool isStandalone);
    static void ClearCache(bool isStandalone); // only what is known about the files
    static void ClearOldEnvCacheAll();

private:
    static void ClearCacheAllCommonProc(const std::string& cachePath, bool isStandalone);
};
}
