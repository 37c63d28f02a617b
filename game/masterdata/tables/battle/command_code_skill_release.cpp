/*
 * Tells whether a variant of a command code's skill is released, by fetching its conditions one
 * idx after another and judging them in groups. The master supplies the lookup and the test, and
 * each row tests its own condition.
 */
#include "game/masterdata/tables/battle/command_code_skill_release.h"
#include "game/common/helpers/release_groups.h"
#include "game/common/signed_in.h"
#include "game/userdata/conditions/cond_type.h"

namespace game {
REFLECT(CommandCodeSkillReleaseEntity, commandCodeId, num, priority, idx, condType, condTargetId, condNum, condGroup)
TABLE(CommandCodeSkillReleaseMaster, "mstCommandCodeSkillRelease")

std::string CommandCodeSkillReleaseEntity::getCreatePrimarykey(int32_t commandCodeId, int32_t num, int32_t priority,
                                                               int32_t idx) {
    return key(commandCodeId, num, priority, idx).text();
}

bool CommandCodeSkillReleaseEntity::isUse(int32_t beforeClearQuestId) const {
    // Only quest conditions can take beforeClearQuestId into account, so they are checked apart,
    // for the signed-in user and with condNum as the phase. Other kinds ignore the quest.
    if (CondType::Kind::QUEST_CLEAR == condType)
        return CondType::IsQuestPhaseClear(userId(), condTargetId, condNum, beforeClearQuestId);
    return CondType::IsOpen(condType, condTargetId, condNum);
}

bool CommandCodeSkillReleaseMaster::isUse(int32_t commandCodeId, int32_t num, int32_t priority,
                                          int32_t beforeClearQuestId) const {
    return passesReleaseGroups(
        true, 0, [&](int32_t idx) { return getEntityFromId(commandCodeId, num, priority, idx); },
        [&](auto& row) { return row.isUse(beforeClearQuestId); });
}
}
