/*
 * Puts one player's id into the field "targetUserId" and then calls send().
 */
#pragma once
// Blocks a player.
#include "game/net/request_base.h"

namespace game {
class BlacklistRegistRequest : public OkRequest<wire::action::BlacklistRegist> {
public:
    void beginRequest(int64_t targetUserId) {
        addField("targetUserId", targetUserId);
        send();
    }
};
}
