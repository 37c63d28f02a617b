/*
 * Lists the fields by which FollowerInfo is reflected under their names.
 */
#include "game/userdata/follower_info.h"

namespace game {
REFLECT(FollowerInfo, userId, userName, userLv, type, userSvtLeaderHash, eventUserSvtLeaderHash, tutorial1, message,
        npcFollowerSvtId, npcInitIdx)
}
