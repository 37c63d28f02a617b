/*
 * Sends the quest, its phase and the chosen routes in one form. The fields have to be added before
 * send(), and the completion also updates the chapter.
 */
#pragma once
// Chooses the way through a quest that branches.
#include "game/net/request_base.h"

namespace game {
class BattleRouteSelectRequest : public JsonRequest<wire::action::BattleRouteSelect> {
public:
    void beginRequest(int32_t questId, int32_t questPhase, const engine::List<int32_t>& routeSelect) {
        addField("questId", questId);
        addField("questPhase", questPhase);
        addField("routeSelect", routeSelect);
        send();
    }
    void requestCompleted(const ResponseList& responses) override;
};
}
