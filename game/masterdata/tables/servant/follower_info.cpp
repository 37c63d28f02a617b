#include "game/masterdata/tables/servant/follower_info.h"

namespace game {
REFLECT(FollowerInfo, userId, userName, userLv, type, userSvtLeaderHash, eventUserSvtLeaderHash, tutorial1, message,
        npcFollowerSvtId, npcInitIdx)
}
