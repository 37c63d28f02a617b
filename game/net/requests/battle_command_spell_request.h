#pragma once
// Reports a command spell used in a battle. With `sendNow` it is kept in a file, so that a battle that goes on after a
// restart can send it again; the server carries it out once.
#include "game/net/request_base.h"

namespace game {
class BattleCommandSpellRequest : public OkRequest<wire::action::BattleCommandSpell> {
public:
    void beginRequest(int64_t battleId, int32_t commandSpellId, const engine::List<int32_t>& usedTurnList,
                      int32_t continueNum, bool sendNow) {
        addField("battleId", battleId);
        addField("commandSpellId", commandSpellId);
        addField("usedTurnList", usedTurnList);
        addField("continueNum", continueNum);
        isKept_ = sendNow;
        send();
    }
    DatFileName::FILE_NAME getParameterFileName() override {
        return isKept_ ? DatFileName::BATTLE_COMMAND_SPELL_REQUEST_SAVE : DatFileName::SUM;
    }

private:
    bool isKept_ = true; // so that a new request finds its file
};
}
