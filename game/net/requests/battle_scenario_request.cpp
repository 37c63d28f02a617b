/*
 * Updates the chapter first, so that whatever the base class starts finds it current.
 */
#include "game/net/requests/battle_scenario_request.h"
#include "game/masterdata/tables/servant/servant_comment.h"

namespace game {
void BattleScenarioRequest::requestCompleted(const ResponseList& responses) {
    ServantCommentManager::UpdateChapter();
    JsonRequest::requestCompleted(responses);
}
}
