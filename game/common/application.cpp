/*
 * Finds the folder for the game's data, ends the game, and keeps small texts in that folder, one
 * file for each key. The three PreferenceFile operations reach their file through fileOf, so a key
 * leads to the same path in all of them.
 */
#include "game/common/application.h"
#include "engine/core/world.h"
#include "engine/device/files.h"
#include "engine/view/window.h"
#include "game/masterdata/data_manager.h"
#include "game/net/wire/digest.h"
#include "game/publisher/zq_game_sdk.h"

namespace game {
const std::string& Application::persistentDataPath() {
    // Worked out at the first call and kept, so a path that the SDK reports later has no effect.
    static const std::string path = [] {
        auto given = ZqGameSdk::GetInternalStoragePath();
        return given.empty() ? engine::files::dataFolder().string() : given;
    }();
    return path;
}
void Application::Quit() {
    // The flag only leaves out the SDK's own exit; the window quits either way.
    if (!DataManager::ServerControlHasFlag(DataManager::ServerControlFlag::APPLICATION_QUIT))
        ZqGameSdk::callSdkApiObject("ExitGame");
    engine::Window::quit();
}

using PreferenceFile = Application::PlayerPrefs::File;
// Hashing lets a key hold characters that a file name may not, such as "/".
static std::string fileOf(const std::string& key) {
    return Application::persistentDataPath() + "/" + wire::hex(wire::sha1(key)) + ".bin";
}
std::string PreferenceFile::GetString(const std::string& key, const std::string& defaultValue) {
    return engine::files::read(fileOf(key)).value_or(defaultValue);
}
void PreferenceFile::SetString(const std::string& key, const std::string& value) {
    engine::files::write(fileOf(key), value);
}
void PreferenceFile::DeleteKey(const std::string& key) { engine::files::remove(fileOf(key)); }
}
