#include "game/net/requests/top_game_data_request.h"
#include "game/common/manager_config.h"
#include "game/net/neighbours.h"

namespace game {
void TopGameDataRequest::beginRequest() {
    addField("version", neighbours::masterDataVersion());
    send();
}
float TopGameDataRequest::getTimeout() { return ManagerConfig::TIMEOUT_GAMEDATA; }

void TopGameDataRequest::requestCompleted(const ResponseList& responses) {
    engine::notBuilt("DataManager.setMasterData");
    OkRequest::requestCompleted(responses);
}
}
