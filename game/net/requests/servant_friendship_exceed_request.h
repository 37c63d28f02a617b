#pragma once
// Raises the limit of a servant's bond.
#include "game/net/request_base.h"

namespace game {
class ServantFriendshipExceedRequest : public JsonRequest<wire::action::ServantFriendshipExceed> {
public:
    void beginRequest(int64_t baseUserSvtId) {
        addField("baseUserSvtId", baseUserSvtId);
        send();
    }
};
}
