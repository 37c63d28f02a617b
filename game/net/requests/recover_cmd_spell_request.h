#pragma once
// Uses command spells outside a battle.
#include "game/net/request_base.h"

namespace game {
class RecoverCmdSpellRequest : public OkRequest<wire::action::RecoverCmdSpell> {
public:
    void beginRequest(int32_t commandSpellId) {
        addField("commandSpellId", commandSpellId);
        send();
    }
};
}
