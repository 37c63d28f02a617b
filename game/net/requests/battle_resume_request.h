#pragma once
// Asks for a battle that was left in the middle; "ng" when the server no longer has it. The battle id is -1 for one
// that was being set up.
#include "game/net/request_base.h"

namespace game {
class BattleResumeRequest : public JsonRequest<wire::action::BattleResume> {
public:
    void beginRequest(int64_t battleId, int32_t questId, int32_t questPhase,
                      const engine::List<int32_t>& usedTurnList) {
        addField("battleId", battleId);
        addField("questId", questId);
        addField("questPhase", questPhase);
        addField("usedTurnList", usedTurnList);
        send();
    }
};
}
