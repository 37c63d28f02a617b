#pragma once
// Ends a friendship. The reply may hold a "message" for the player.
#include "game/net/request_base.h"

namespace game {
class FriendRemoveRequest : public JsonRequest<wire::action::FriendRemove> {
public:
    void beginRequest(int64_t targetUserId) {
        addField("targetUserId", targetUserId);
        send();
    }
};
}
