#include "game/masterdata/tables/battle/command_code_skill_release.h"
#include "engine/core/log.h"

namespace game {
REFLECT(CommandCodeSkillReleaseEntity, commandCodeId, num, priority, idx, condType, condTargetId, condNum, condGroup)
TABLE(CommandCodeSkillReleaseMaster)

std::string CommandCodeSkillReleaseEntity::getCreatePrimarykey(int32_t commandCodeId, int32_t num, int32_t priority,
                                                               int32_t idx) {
    return key(commandCodeId, num, priority, idx).text();
}

bool CommandCodeSkillReleaseEntity::isUse(int32_t) const {
    engine::notBuilt("CondType.IsOpen");
    return true;
}

bool CommandCodeSkillReleaseMaster::isUse(int32_t commandCodeId, int32_t num, int32_t priority,
                                          int32_t beforeClearQuestId) const {
    bool holds = true;
    int32_t group = 0;
    for (int32_t idx = 1; auto row = getEntityFromId(commandCodeId, num, priority, idx); ++idx) {
        if (row->condGroup != group) {
            if (holds) return true;
            group = row->condGroup;
            holds = row->isUse(beforeClearQuestId);
        } else if (holds)
            holds = row->isUse(beforeClearQuestId);
    }
    return holds;
}
}
