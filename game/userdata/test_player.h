#pragma once
// For tests: player 100 is signed in, and tables get rows as a reply brings them.
#include "game/masterdata/data_manager.h"
#include "game/net/network_manager.h"

namespace game {
struct TestPlayer {
    TestPlayer() { NetworkManager::SetAuth("100", "", ""); }
    // Each table as "name":[rows]; others keep theirs.
    static void rows(const std::string& tables) {
        DataManager::updateJsonData(engine::json::parse("{\"replaced\":{" + tables + "}}"));
    }
};
}
