#pragma once
// What the network client asks of classes that don't exist yet. Each goes as soon as its class is there.
#include "engine/core/log.h"
#include "engine/core/value.h"
#include "game/common/manager_config.h"

namespace game::neighbours {
inline int64_t deviceTime = 0; // the engine's clock; 0: the real one
inline std::string localized(const char* key) {
    engine::notBuilt("LocalizationManager.Get");
    return key;
}
inline int32_t gameServerId() {
    engine::notBuilt("DataManager.serverId");
    return 1001;
}
inline int32_t masterDataVersion() {
    engine::notBuilt("DataManager.getMasterDataVersion");
    return 0;
}
inline int64_t masterDateVersion() {
    engine::notBuilt("DataManager.getMasterDateVersion");
    return 0;
}
inline std::string deviceId() {
    engine::notBuilt("SystemInfo.deviceUniqueIdentifier");
    return "";
}
inline std::string deviceSystem() {
    engine::notBuilt("SystemInfo.operatingSystem");
    return "";
}
inline std::string deviceModel() {
    engine::notBuilt("SystemInfo.deviceModel");
    return "";
}
inline std::string appVersion() {
    engine::notBuilt("Application.version");
    return "1.0.0";
}
inline int64_t isLsm = 0; // DataManager's
inline bool isSigningServer() { return isLsm != 0; }
inline void isSigningServer(int64_t value) { isLsm = value; }
inline bool isTutorialDone(const char* flag) {
    engine::notBuilt(std::string("TutorialFlag.Get ") + flag);
    return true;
}
inline void updateJsonData(const engine::Value&) { engine::notBuilt("DataManager.updateJsonData"); }
inline bool isAssetStorageOnline() {
    engine::notBuilt("AssetManager.IsOnline");
    return true;
}
inline int64_t serverTimeOverLimit() {
    engine::notBuilt("BalanceConfig.ServerTimeOverLimit");
    return ManagerConfig::SERVER_TIME_OVER_LIMIT;
}

// A value of BalanceConfig.
inline int64_t balance(const char* name, int64_t fallback) {
    engine::notBuilt(std::string("BalanceConfig.") + name);
    return fallback;
}

// Preferences of the device.
inline std::map<std::string, std::string>& preferences() {
    engine::notBuilt("PlayerPrefs.GetString");
    static std::map<std::string, std::string> all;
    return all;
}
inline std::string preference(const std::string& key, const std::string& fallback = "") {
    auto found = preferences().find(key);
    return found == preferences().end() ? fallback : found->second;
}
inline void storePreference(const std::string& key, const std::string& value) { preferences()[key] = value; }
}
