#pragma once
// Where the game's servers are: a document that every start fetches first.
#include "engine/core/list.h"
#include <optional>
#include <string>

namespace game {
struct ServerList {
    struct GameServer {
        std::string name, title, url; // the name is its number
    };
    std::vector<GameServer> gameServers;
    std::vector<std::string> dataServers;
    std::string version; // the folder on the data servers; may be empty
    std::string webViewBase;
    engine::Dict<std::string, std::string> webViewPages;
    std::string noticeTitle, noticeMessage; // for the title screen; empty for none

    // Nothing for a text that names no game server or no data server.
    static std::optional<ServerList> read(const std::string& json);
};
}
