#pragma once
// Receives presents; for one that offers a choice also what was chosen. The reply tells "overflowType", "getSvts",
// "getCommandCodes" and "receiveEventPointReward".
#include "game/net/request_base.h"

namespace game {
class UserPresentReceiveRequest : public SuccessRequest<wire::action::UserPresentReceive> {
public:
    void beginRequest(const engine::List<int64_t>& presentIds, int32_t itemSelectIdx, int32_t itemSelectNum) {
        addField("presentIds", presentIds);
        addField("itemSelectIdx", itemSelectIdx);
        addField("itemSelectNum", itemSelectNum);
        send();
    }
};
}
