#pragma once
// Continues a lost battle for a stone. It is kept in a file, so that a battle that goes on after a restart can send it
// again; the server carries it out once.
#include "game/net/request_base.h"

namespace game {
class BattleUseContinueRequest : public OkRequest<wire::action::BattleUseContinue> {
public:
    void beginRequest(int64_t battleId, const engine::List<int32_t>& usedTurnList, int32_t continueNum) {
        addField("battleId", battleId);
        addField("usedTurnList", usedTurnList);
        addField("continueNum", continueNum);
        send();
    }
    DatFileName::FILE_NAME getParameterFileName() override { return DatFileName::BATTLE_USE_CONTINUE_REQUEST_SAVE; }
};
}
