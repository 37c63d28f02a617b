/*
 * Finds the outfit that an event currently gives the player, and reads its skills and options from
 * the row's script. The master picks the row through isOpen; tryGetSkill then serves its skills by
 * index.
 */
#include "game/masterdata/tables/event/event_equip_skill_release.h"
#include "game/masterdata/script.h"
#include "game/userdata/conditions/cond_type.h"

namespace game {
REFLECT(EventEquipSkillReleaseEntity, eventId, type, targetId, value, priority, overwriteEquipIconId, overwriteIconId,
        script)
TABLE(EventEquipSkillReleaseMaster, "mstEventEquipSkillRelease")

bool EventEquipSkillReleaseEntity::isOpen() const { return CondType::IsOpen(type, targetId, value); }
const Value* EventEquipSkillReleaseEntity::getScriptObj(std::string_view key) const {
    return script::find(script, key);
}
int32_t EventEquipSkillReleaseEntity::getScriptIntParam(std::string_view key, int32_t def) const {
    return script::number(script, key, def);
}

bool EventEquipSkillReleaseEntity::tryGetSkill(int32_t idx, int32_t& id, int32_t& lv) const {
    // Cleared first, so after a false both are 0 and never left from an earlier call.
    id = lv = 0;
    auto skills = getScriptObj("skills");
    // A negative idx must be ruled out before the cast, which would turn it into a huge index.
    if (!skills || !skills->isArray() || idx < 0 || size_t(idx) >= skills->items().size()) return false;
    auto& skill = skills->items()[size_t(idx)];
    if (!script::has(skill, "id") || !script::has(skill, "lv")) return false;
    id = script::number(skill, "id");
    lv = script::number(skill, "lv");
    return true;
}

bool EventEquipSkillReleaseMaster::tryGetOpenEventEquipSkillReleaseEntity(
    int32_t eventId, Ref<EventEquipSkillReleaseEntity>& outEnt) const {
    outEnt = nullptr;
    for (auto& row : rows()) {
        // Strictly greater, so of equal priorities the first row stays. Starting from -1 lets
        // priority 0 win.
        if (row.eventId == eventId && row.priority > (outEnt ? outEnt->priority : -1) && row.isOpen()) outEnt = &row;
    }
    return bool(outEnt);
}
}
