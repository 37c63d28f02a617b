#pragma once
// Ascends a servant. The reply may name a servant that joins: "getJoinSvts".
#include "game/net/request_base.h"

namespace game {
class ServantLimitCombineRequest : public JsonRequest<wire::action::ServantLimitCombine> {
public:
    void beginRequest(int64_t baseUserSvtId) {
        addField("baseUserSvtId", baseUserSvtId);
        send();
    }
};
}
