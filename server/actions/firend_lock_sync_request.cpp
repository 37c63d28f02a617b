/*
 * Locks and unlocks the friends and followed players the client lists, and leaves the other bits
 * of their flags alone.
 */
#include "server/call.h"

namespace server {
ANSWERS(action::FirendLockSync) {
    constexpr int64_t lockedFriend = 8, lockedFollow = 2;
    auto mark = [&](std::string_view ids, std::string_view table, int64_t mask, bool isOn) {
        for (auto id : call.numbers(ids)) {
            auto row = call.owned(table, {id});
            // With mask 2, flag 1 becomes 3 when locked and 1 again when unlocked.
            row.set("flag", isOn ? row["flag"] | mask : row["flag"] & ~mask);
        }
    };
    mark("lockFriendUserIds", "tblFriend", lockedFriend, true);
    mark("unlockFriendUserIds", "tblFriend", lockedFriend, false);
    mark("lockFollowUserIds", "userFollow", lockedFollow, true);
    mark("unlockFollowUserIds", "userFollow", lockedFollow, false);
    return {};
}
}
