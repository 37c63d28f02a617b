#pragma once
// What the network client asks of classes that don't exist yet. Each goes as soon as its class is there.
#include "engine/core/log.h"

namespace game::neighbours {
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
inline bool isAssetStorageOnline() {
    engine::notBuilt("AssetManager.IsOnline");
    return true;
}
}
