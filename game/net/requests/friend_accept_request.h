#pragma once
// Accepts a friend's offer. The reply may hold a "message" for the player.
#include "game/net/request_base.h"

namespace game {
class FriendAcceptRequest : public JsonRequest<wire::action::FriendAccept> {
public:
    void beginRequest(int64_t targetUserId) {
        addField("targetUserId", targetUserId);
        send();
    }
};
}
