#pragma once
// Takes an own offer back. The reply may hold a "message" for the player.
#include "game/net/request_base.h"

namespace game {
class FriendCancelRequest : public JsonRequest<wire::action::FriendCancel> {
public:
    void beginRequest(int64_t targetUserId) {
        addField("targetUserId", targetUserId);
        send();
    }
};
}
