/*
 * Names the game's files on the device and carries the .dat files of an older installation into
 * the current data folder. The move has two halves that share one preference: TransitionSaveData
 * copies the files and sets the mark, and DeleteOldSaveData does nothing until it finds that mark,
 * then lets the days pass and removes the originals. Both walk the old folder through oldFiles,
 * and the copies get their names from ConvertFileNameIfNeed.
 */
#include "game/common/android_util.h"
#include "engine/device/files.h"
#include "engine/device/preferences.h"
#include "game/assets/asset_storage_cache.h"
#include "game/common/dat_file_name.h"
#include "game/common/settings.h"
#include "game/masterdata/data_manager.h"
#include "game/net/network_manager.h"
#include "game/net/wire/digest.h"

namespace game {
std::string AndroidUtil::GetDatFileSavePath() { return engine::files::dataFolder().string(); }
std::string AndroidUtil::GetOldPersistentDataPath() { return settings::text("app.oldDataFolder"); }
std::string AndroidUtil::ConvertFileNameIfNeed(const std::string& name) {
    return name.ends_with(".mp4") ? name : GetMd5String(name);
}
// The salt is part of what is hashed, so another salt gives every file another name and those
// already written are no longer found. An empty name stays empty, which keeps "no file" apart from
// a real digest.
std::string AndroidUtil::GetMd5String(const std::string& name) {
    return name.empty() ? "" : wire::hex(wire::md5(name + settings::text("app.fileNameSalt")));
}

// ---- an older installation
static constexpr const char *TransitionKey = "TransitionSaveData", *TransitionDateKey = "TransitionDate_2.0.0";
static constexpr const char *Moved = "2.0.0", *Deleted = "2.0.0_Done";
static constexpr int64_t DaysToKeep = 30;

static std::vector<engine::files::Path> oldFiles() { // what can't be read stays behind
    std::vector<engine::files::Path> found;
    std::error_code failure;
    auto folder = AndroidUtil::GetOldPersistentDataPath();
    if (folder.empty()) return found;
    // The error code keeps a missing or locked folder from throwing: the walk just ends, and what
    // was found until then is returned.
    for (std::filesystem::recursive_directory_iterator each(folder, failure), end; !failure && each != end;
         each.increment(failure)) {
        if (each->path().extension() == ".dat") found.push_back(each->path());
    }
    return found;
}
void AndroidUtil::TransitionSaveData() {
    auto& preferences = engine::Preferences::plain();
    // Either value of the mark will do here, so files are not copied again after the old ones were
    // deleted.
    if (preferences.has(TransitionKey)) return;
    if (!GetOldPersistentDataPath().empty()) {
        DataManager::ClearOldEnvCacheAll();
        AssetStorageCache::ClearOldEnvCacheAll();
        for (auto& file : oldFiles()) {
            // Only the name of the nearest folder counts: "MasterDataCaches" becomes "bfaa", while
            // an unknown one such as "files" becomes empty and its file lands directly in the data
            // folder.
            auto place = CacheFolderName::convertFolderName(file.parent_path().filename().string());
            auto bytes = engine::files::read(file);
            auto name = ConvertFileNameIfNeed(file.filename().string());
            if (bytes) engine::files::write(engine::files::Path(GetDatFileSavePath()) / place / name, *bytes);
        }
    }
    // Set after the copying, so that a run cut short before this starts over next time. It is set
    // without an old installation, too.
    preferences.setText(TransitionKey, Moved);
    preferences.save();
}
void AndroidUtil::DeleteOldSaveData() {
    auto& preferences = engine::Preferences::plain();
    if (!preferences.has(TransitionKey) || preferences.getText(TransitionKey) == Deleted) return;
    auto today = std::chrono::floor<std::chrono::days>(NetworkManager::getServerDateTime()).time_since_epoch().count();
    // The first call only notes the day. The wait counts from here, not from the copying.
    if (!preferences.has(TransitionDateKey)) return preferences.setInt(TransitionDateKey, today);
    // Day 30 still keeps the files, day 31 deletes them.
    if (today - preferences.getInt(TransitionDateKey) <= DaysToKeep) return;
    for (auto& file : oldFiles()) engine::files::remove(file);
    preferences.setText(TransitionKey, Deleted);
    preferences.save();
}
}
