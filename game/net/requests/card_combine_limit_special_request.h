#pragma once
// Ascends a servant by its special way. The reply may name a servant that joins: "getJoinSvts".
#include "game/net/request_base.h"

namespace game {
class CardCombineLimitSpecialRequest : public JsonRequest<wire::action::CardCombineLimitSpecial> {
public:
    void beginRequest(int64_t baseUserSvtId) {
        addField("baseUserSvtId", baseUserSvtId);
        send();
    }
};
}
