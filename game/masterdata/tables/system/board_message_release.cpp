/*
 * Answers whether a board line is released by collecting its conditions and testing them group by
 * group.
 */
#include "game/masterdata/tables/system/board_message_release.h"
#include "game/common/helpers/condition_groups.h"
#include "game/userdata/conditions/cond_type.h"

namespace game {
REFLECT(BoardMessageReleaseEntity, messageId, condType, condTargetId, condNum, condGroup)
TABLE(BoardMessageReleaseMaster, "mstBoardMessageRelease")

bool BoardMessageReleaseMaster::IsOpen(int32_t messageId) const {
    std::vector<BoardMessageReleaseEntity*> conditions;
    for (auto& row : rows()) {
        if (row.messageId == messageId) conditions.push_back(&row);
    }
    // The whole rows go to the helper, which sorts out the groups; the lambda only judges a single
    // condition.
    return holdsAnyGroup(conditions,
                         [](auto& row) { return CondType::IsOpen(row.condType, row.condTargetId, row.condNum); });
}
}
