#include "game/masterdata/tables/system/board_message_release.h"
#include "game/common/conditions/cond_type.h"

namespace game {
REFLECT(BoardMessageReleaseEntity, messageId, condType, condTargetId, condNum, condGroup)
TABLE(BoardMessageReleaseMaster)

bool BoardMessageReleaseMaster::IsOpen(int32_t messageId) const {
    std::map<int32_t, bool> groups;
    for (auto& row : rows())
        if (row.messageId == messageId) {
            auto& holds = groups.try_emplace(row.condGroup, true).first->second;
            if (holds) holds = CondType::IsOpen(row.condType, row.condTargetId, row.condNum);
        }
    return groups.empty() || std::ranges::any_of(groups, [](auto& group) { return group.second; });
}
}
