#pragma once
// Reports a quest that is only told, not fought. The reply is a battle's result.
#include "game/net/requests/quest_end_report.h"

namespace game {
class BattleScenarioRequest : public QuestEndReport<wire::action::BattleScenario> {
public:
    void beginRequest(int32_t questId, int32_t questPhase, const engine::List<int32_t>& routeSelect) {
        addField("questId", questId);
        addField("questPhase", questPhase);
        addField("routeSelect", routeSelect);
        send();
    }
    void requestCompleted(const ResponseList& responses) override;
    int32_t questId() const { return numberOf("questId"); }
    int32_t questPhase() const { return numberOf("questPhase"); }

private:
    int32_t numberOf(const char* field) const {
        auto number = numbers_.find(field);
        return number ? *number : 0;
    }
};
}
