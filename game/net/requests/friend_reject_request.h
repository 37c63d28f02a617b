#pragma once
// Declines a friend's offer. The reply may hold a "message" for the player.
#include "game/net/request_base.h"

namespace game {
class FriendRejectRequest : public JsonRequest<wire::action::FriendReject> {
public:
    void beginRequest(int64_t targetUserId) {
        addField("targetUserId", targetUserId);
        send();
    }
};
}
