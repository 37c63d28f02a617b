#pragma once
// Asks for a battle that was left in the middle; "ng" when the server no longer has it. The battle id is -1 for one
// that was being set up.
#include "game/net/request_base.h"
#include "game/net/wire/reply.h"

namespace game {
class BattleResumeRequest : public JsonRequest<wire::action::BattleResume> {
public:
    void beginRequest(int64_t battleId, int32_t questId, int32_t questPhase,
                      const engine::List<int32_t>& usedTurnList) {
        isForgotten_ = battleId < 0;
        addField("battleId", battleId);
        addField("questId", questId);
        addField("questPhase", questPhase);
        addField("usedTurnList", usedTurnList);
        send();
    }
    // Nobody has heard whether that battle ever began. If it didn't, nothing is lost, and nothing has to be told.
    std::optional<std::string> resultOfRefusal(const ResponseFailData& fail) override {
        if (!isForgotten_ || fail.action != wire::fail::InvalidBattle) return {};
        return Failed;
    }

private:
    bool isForgotten_ = false;
};
}
