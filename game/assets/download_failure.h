#pragma once
// What every download does when something goes wrong: it notes it, goes on with the next data server, or asks the
// player. A player who doesn't want another try leaves the game, or starts it anew; what waits for the answer then
// never goes on.
#include "engine/core/task.h"

namespace game {
struct DownloadFailure {
    static void AssetLoadLogError(const std::string& failure); // what says nothing about the game shows as one kind

    static void openRetryDialog(const std::string& messageKey, std::function<void()> again); // empty: the usual message
    static void leaveGame(); // ends it while it starts, else begins anew

    // To be awaited.
    static engine::Pause tellDeveloper(const std::string& failure); // at once, unless debug commands are on
    static engine::Pause askToRetry(const std::string& messageKey = {});
    // "01": an error, "02": time over, "03": a damaged file, "04": no list. After the last server the player is asked.
    static engine::Pause useNextServer(const std::string& errorCode);
};
}
