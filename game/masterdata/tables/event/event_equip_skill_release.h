#pragma once
// Outfits that an event gives the player in place of the own one, with skills of their own.
#include "game/masterdata/master_table.h"

namespace game {
struct EventEquipSkillReleaseEntity : DataEntityBase {
    int32_t eventId = 0;
    int32_t type = 0; // a CondType::Kind
    int32_t targetId = 0, value = 0, priority = 0;
    int32_t overwriteEquipIconId = 0, overwriteIconId = 0; // on the party screen, and in battle
    Value script;

    Key getPrimarykey() const override { return key(eventId, type, targetId, value); }
    bool isOpen() const;
    const Value* getScriptObj(std::string_view key) const;
    int32_t getScriptIntParam(std::string_view key, int32_t def) const;
    bool isForceOverwrite() const { return getScriptIntParam("forceOverwrite", 0) == 1; } // leaves no choice
    bool tryGetSkill(int32_t idx, int32_t& id, int32_t& lv) const;
    REFLECTED(EventEquipSkillReleaseEntity)
};
class EventEquipSkillReleaseMaster : public MasterTable<EventEquipSkillReleaseEntity> {
public:
    // The open one of the highest priority; those below 0 don't count.
    bool tryGetOpenEventEquipSkillReleaseEntity(int32_t eventId, Ref<EventEquipSkillReleaseEntity>& outEnt) const;
};
}
