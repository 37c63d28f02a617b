#pragma once
// Asks how a raid stands while the battle goes on: "raidInfo" lists day, uniqueId, maxHp and totalDamage.
#include "game/net/request_base.h"

namespace game {
class BattleTurnRequest : public JsonRequest<wire::action::BattleTurn> {
public:
    void beginRequest(int64_t battleId) {
        addField("battleId", battleId);
        send();
    }
    bool isBackgroundRequest() override { return true; }
};
}
