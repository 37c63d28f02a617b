/*
 * Sends four lists of player ids in one request: friends to lock and unlock, then followed players
 * to lock and unlock.
 */
#pragma once
// Locks and unlocks friends and followed players against being removed.
#include "game/net/request_base.h"

namespace game {
class FirendLockSyncRequest : public OkRequest<wire::action::FirendLockSync> {
public:
    void beginRequest(const engine::List<int64_t>& lockFriendUserIds, const engine::List<int64_t>& unlockFriendUserIds,
                      const engine::List<int64_t>& lockFollowUserIds,
                      const engine::List<int64_t>& unlockFollowUserIds) {
        // Each list is added even when empty, so a group without changes needs an empty list.
        addField("lockFriendUserIds", lockFriendUserIds);
        addField("unlockFriendUserIds", unlockFriendUserIds);
        addField("lockFollowUserIds", lockFollowUserIds);
        addField("unlockFollowUserIds", unlockFollowUserIds);
        send();
    }
};
}
