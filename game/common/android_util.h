#pragma once
// Where the game keeps its files, and what they are called there.
#include <string>

namespace game {
struct AndroidUtil {
    static std::string GetDatFileSavePath();       // the data folder, without a "/" at its end
    static std::string GetOldPersistentDataPath(); // of an installation before this one; empty when there was none
    // The name of a file on the device: movies keep theirs, others get 32 digits that only this build can tell.
    static std::string ConvertFileNameIfNeed(const std::string& name);
    static std::string GetMd5String(const std::string& name);
    static void TransitionSaveData(); // takes over an older installation's files, once
    static void DeleteOldSaveData();  // and deletes them a month later
};
}
