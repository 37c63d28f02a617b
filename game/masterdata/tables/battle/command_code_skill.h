#pragma once
// The skills of command codes. A slot can hold several variants; the one of the highest priority that is in its time
// and released is in force.
#include "game/masterdata/master_table.h"

namespace game {
struct CommandCodeSkillEntity : DataEntityBase {
    int32_t commandCodeId = 0;
    int32_t num = 0; // the slot, from 1
    int32_t priority = 0, skillId = 0;
    int64_t startedAt = 0, endedAt = 0; // both ends belong to the time

    Key getPrimarykey() const override { return key(commandCodeId, num, priority); }
    bool isUse(int64_t userId, int32_t beforeClearQuestId) const;
    void getEffectExplanation(std::string& title, std::string& explanation, int32_t skillLv) const;
    std::string getSkillName() const;
    REFLECTED(CommandCodeSkillEntity)
};

class CommandCodeSkillMaster : public MasterTable<CommandCodeSkillEntity> {
public:
    using Rows = List<Ref<CommandCodeSkillEntity>>;
    bool preProcess() override;

    Rows getCommandCodeSkillList(int32_t commandCodeId) const; // all of a code, in force or not
    // By slot, as of the last load of the master data: variants by rising priority, or an absent list.
    Rows getEntityListFromIdNum(int32_t commandCodeId, int32_t num) const;
    Ref<CommandCodeSkillEntity> getUseEntity(int32_t commandCodeId, int32_t num, int64_t userId,
                                             int32_t beforeClearQuestId) const;
    Rows getUseEntityList(int32_t commandCodeId, int64_t userId, int32_t beforeClearQuestId) const; // one per slot
    Rows getCommandCodeActiveSkillList(int32_t commandCodeId) const;
    // The skills in force, packed to the front; three absent lists when there are none.
    void getSkillInfo(List<int32_t>& idList, List<std::string>& titleList, List<std::string>& explanationList,
                      int32_t commandCodeId, int64_t userId, int32_t beforeClearQuestId) const;

private:
    std::unordered_map<int64_t, Rows> listCache_; // by code and slot
};
}
