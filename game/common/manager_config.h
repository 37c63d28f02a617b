#pragma once
// The app's fixed configuration. What differs between builds is a setting (settings.h) and read here once.
#include <cstdint>
#include <string>

namespace game {
struct ManagerConfig {
    static constexpr int32_t WIDTH = 1024, HEIGHT = 576;     // the screen's design size, in UI units
    static constexpr float TIMEOUT = 90.0f;                  // seconds for a web request
    static constexpr float TIMEOUT_GAMEDATA = 150.0f;        // for the request that brings the master data
    static constexpr int32_t DOWNLOAD_RETRY_DELAY_TIME = 10; // seconds, when the data server is overloaded
    static constexpr int32_t DOWNLOAD_RETRY_COUNT = 3;
    static constexpr int64_t LIMIT_FREE_SIZE = 52'428'800;  // bytes that must be free at the start
    static constexpr int64_t SERVER_TIME_OVER_LIMIT = 3600; // seconds that the device's clock may be off
    static constexpr const char* MasterDataCacheVer = "Uja_85276495_3";
    static constexpr const char* PlatformName = "Android";
    static constexpr float MINIMUM_ENABLE_ALPHA = 0.005f; // where fades start: at 0 nothing can be touched

    static inline std::string ServerDefaultType = "GAME_SERVER"; // "SCRIPT": stories from the script server
    static inline bool UseMock = false;                          // no server, and nothing stored on the device
    static inline bool IsNetworkMock = false;
    static inline bool UseDebugCommand = false;
    static inline bool UseBattleDebugCommand = false;
    static inline bool UseAppServer = false;
    static inline bool UseWebViewAuthoring = false;
    static inline bool ReleaseNetworkSecurity = true; // https for configured servers
    static inline std::string DevelopGameServerAddress, DevelopDataServerAddress, DevelopWebServerAddress;

    static const std::string& AndroidPackageName();
    static const std::string& DevelopGonggaoAddress(); // base of announcement pages
};
}
