#include "game/net/requests/battle_scenario_request.h"
#include "engine/core/log.h"

namespace game {
void BattleScenarioRequest::requestCompleted(const ResponseList& responses) {
    engine::notBuilt("ServantCommentManager.RefreshChapter");
    JsonRequest::requestCompleted(responses);
}
}
