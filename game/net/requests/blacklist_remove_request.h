#pragma once
// Takes a player off the list of blocked ones.
#include "game/net/request_base.h"

namespace game {
class BlacklistRemoveRequest : public OkRequest<wire::action::BlacklistRemove> {
public:
    void beginRequest(int64_t targetUserId) {
        addField("targetUserId", targetUserId);
        send();
    }
};
}
