#pragma once
// One player, or the game itself, who offers supports: a list for ordinary quests and one for event quests.
#include "game/masterdata/tables/servant/servant_leader_info.h"

namespace game {
struct FollowerInfo : Record {
    enum class ReturnSupportServantType : int32_t { MainQuest, EventQuest };
    int64_t userId = 0;
    std::string userName;
    int32_t userLv = 0, type = 0; // a Follower::Type
    List<Ref<ServantLeaderInfo>> userSvtLeaderHash, eventUserSvtLeaderHash;
    int64_t tutorial1 = 0;
    std::string message;
    int64_t npcFollowerSvtId = 0; // these two for the game's own supports
    int32_t npcInitIdx = 0;
    int32_t FollowerType() const { return type; }
    REFLECTED(FollowerInfo)
};
}
