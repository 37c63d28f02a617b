#pragma once
// The start of the game, from the first frame to the title screen, and every new start after it.
//
// A step that fails asks the player and goes on from where it makes sense; the start itself never gives up.
#include "game/boot/server_list.h"
#include "game/common/base_mono_behaviour.h"

namespace game {
class ManagementManager : public SingletonMonoBehaviour<ManagementManager> {
public:
    int32_t downloadParallelMax = 3;

    static bool IsDuringStartup() { return isDuringStartup; } // failures may end the game, but not start it anew
    static inline bool isErrorDialog = false;                 // all data servers failed, and the player is asked
    static inline bool IsNetorking = false;                   // a request to the game server is on its way
    static int32_t DownloadParallelMax();

    // Starts the game anew; nothing while it is starting already. With `isLogin` a player who was in goes on to the
    // hub.
    static void reboot(bool isLogin = false);
    static void fadeAndReboot();

    // Turns to the next data server and notes what went wrong with the present one ("00": nothing). Once all have had
    // their turn the player is asked, unless a page was to be shown; `again` runs when another try makes sense.
    static void TryNewTextCDNUrl(const std::string& errorCode, bool isgonggao, std::function<void()> again = {});

    static const ServerList& servers() { return servers_; }
    static size_t gameServer();                 // its index
    static void chooseGameServer(size_t index); // from now on, and at the next starts

    static void CheckAppVersion(); // another version of the game forgets what the last one downloaded
    static void titleCacheClear() { clearCaches(); }

    void wake() override;
    void start() override;
    void appPause(bool isPaused) override; // the system may end a paused game without a word
    void appQuit() override;
    COMPONENT(ManagementManager)

private:
    static void clearCaches();
    Task startUp(bool isLogin);
    Task prepare();
    Task fetchServerList();
    Task checkFreeSpace();
    Task updateMasterData();
    Task updateAssets();
    Task initializeManagers();
    Task handOver(bool isLogin);

    static inline ServerList servers_;
    static inline size_t gameServer_ = 0, dataServer = 0;
    static inline std::vector<std::function<void()>> waitingForServers; // downloads that failed
    static inline bool isDuringStartup = false;
    bool isFirst = true;
};
}
