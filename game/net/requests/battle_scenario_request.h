#pragma once
// Reports a quest that is only told, not fought. The reply is a battle's result.
#include "game/net/request_base.h"

namespace game {
class BattleScenarioRequest : public JsonRequest<wire::action::BattleScenario> {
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
