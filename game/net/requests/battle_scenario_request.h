#pragma once
// Reports a quest that is only told, not fought. The reply is a battle's result. The report is kept until the server
// has answered, so that the next start still learns what the quest has brought: begin it again with
// beginRetryRequest(false).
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
    DatFileName::FILE_NAME getParameterFileName() override { return DatFileName::SCRIPT_SAVE; }
    void requestCompleted(const ResponseList& responses) override;
    std::optional<std::string> resultOfRefusal(const ResponseFailData&) override;
    int32_t questId() const { return numberOf("questId"); }
    int32_t questPhase() const { return numberOf("questPhase"); }

private:
    int32_t numberOf(const char* field) const {
        auto number = numbers_.find(field);
        return number ? *number : 0;
    }
};
}
