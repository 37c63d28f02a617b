/*
 * Sends the id of the player to be dropped under the key "followId".
 */
#pragma once
// Stops following a player.
#include "game/net/request_base.h"

namespace game {
class FollowdRemoveRequest : public JsonRequest<wire::action::FollowdRemove> {
public:
    void beginRequest(int64_t followId) {
        addField("followId", followId);
        send();
    }
};
}
