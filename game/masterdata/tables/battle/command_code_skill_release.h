#pragma once
// When a variant of a command code's skill is released.
#include "game/masterdata/master_table.h"

namespace game {
struct CommandCodeSkillReleaseEntity : DataEntityBase {
    int32_t commandCodeId = 0, num = 0, priority = 0;
    int32_t idx = 0; // from 1, without gaps
    int32_t condType = 0, condTargetId = 0, condNum = 0, condGroup = 0;

    Key getPrimarykey() const override { return key(commandCodeId, num, priority, idx); }
    static std::string getCreatePrimarykey(int32_t commandCodeId, int32_t num, int32_t priority, int32_t idx);
    bool isUse(int32_t beforeClearQuestId) const;
    REFLECTED(CommandCodeSkillReleaseEntity)
};

class CommandCodeSkillReleaseMaster : public MasterTable<CommandCodeSkillReleaseEntity> {
public:
    // All conditions of one group must hold, of any group. A variant without conditions is released, and so is one
    // whose first group has another number than 0: nothing held there yet.
    bool isUse(int32_t commandCodeId, int32_t num, int32_t priority, int32_t beforeClearQuestId) const;
};
}
