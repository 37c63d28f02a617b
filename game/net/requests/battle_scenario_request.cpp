#include "game/net/requests/battle_scenario_request.h"
#include "game/masterdata/tables/servant/servant_comment.h"
#include "game/net/failure_action.h"
#include "game/net/sealed_file.h"

namespace game {
void BattleScenarioRequest::requestCompleted(const ResponseList& responses) {
    ServantCommentManager::UpdateChapter();
    JsonRequest::requestCompleted(responses);
}
std::optional<std::string> BattleScenarioRequest::resultOfRefusal(const ResponseFailData& fail) {
    if (FailureAction::find(fail.action).kind != FailureAction::Kind::Repeat) sealed::remove(getParameterFileName());
    return {};
}
}
