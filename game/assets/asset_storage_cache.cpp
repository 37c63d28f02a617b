/*
 * Builds the paths of the download folder and of its older place, and empties them. ClearCacheAll
 * removes the folder, ClearCache only the records in it, and goOffline then deletes the continue
 * data if isStandalone is set.
 */
#include "game/assets/asset_storage_cache.h"
#include "engine/device/files.h"
#include "engine/device/preferences.h"
#include "game/assets/asset_manager.h"
#include "game/common/android_util.h"
#include "game/common/dat_file_name.h"
#include "game/common/manager_config.h"

namespace game {
std::string AssetStorageCache::GetPath() {
    return AndroidUtil::GetDatFileSavePath() + "/" + CacheFolderName::getFolderName(CacheFolderName::ASSET) + "/";
}
std::string AssetStorageCache::GetOldEnvPath() {
    auto folder = AndroidUtil::GetOldPersistentDataPath();
    if (folder.empty()) return "";
    return folder + "/" + CacheFolderName::getFolderNameNotConverted(CacheFolderName::ASSET) + "/" +
           ManagerConfig::PlatformName + "/";
}

static void goOffline(bool isStandalone) {
    if (!isStandalone) return;
    AssetManager::DeleteContinueData();
    Preferences::plain().save();
}
void AssetStorageCache::ClearCacheAllCommonProc(const std::string& cachePath, bool isStandalone) {
    if (!cachePath.empty()) files::remove(cachePath);
    goOffline(isStandalone);
}
void AssetStorageCache::ClearCacheAll(bool isStandalone) { ClearCacheAllCommonProc(GetPath(), isStandalone); }
void AssetStorageCache::ClearOldEnvCacheAll() {
    // ClearCacheAllCommonProc deletes the continue data even when the path is empty, so a missing
    // folder has to be caught here.
    if (auto folder = GetOldEnvPath(); !folder.empty() && std::filesystem::exists(folder))
        ClearCacheAllCommonProc(folder, true);
}
void AssetStorageCache::ClearCache(bool isStandalone) {
    if (!std::filesystem::exists(GetPath())) return;
    // Only the records and the list go; the downloaded files stay. Without the folder the method
    // has already returned, and the continue data is kept.
    for (auto& record : files::list(GetPath(), "*.data")) files::remove(record);
    files::remove(AssetManager::CacheListFile());
    goOffline(isStandalone);
}
}
