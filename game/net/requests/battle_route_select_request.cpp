/*
 * Brings the chapter up to date before the base class goes on with the replies.
 */
#include "game/net/requests/battle_route_select_request.h"
#include "game/masterdata/tables/servant/servant_comment.h"

namespace game {
void BattleRouteSelectRequest::requestCompleted(const ResponseList& responses) {
    ServantCommentManager::UpdateChapter();
    JsonRequest::requestCompleted(responses);
}
}
