/*
 * Binds the aura table's columns and reads optional settings from a row's script. The type of the
 * fallback picks the getScript overload: a number or a text.
 */
#include "game/masterdata/tables/battle/aura_effect.h"
#include "game/masterdata/script.h"

namespace game {
REFLECT(AuraEffectEntity, id, auraEffectId, priority, script)
TABLE(AuraEffectMaster, "mstAuraEffect")

bool AuraEffectEntity::checkScript(std::string_view key) const { return script::has(script, key); }
int32_t AuraEffectEntity::getScript(std::string_view key, int32_t fallback) const {
    return script::number(script, key, fallback);
}

std::string AuraEffectEntity::getScript(std::string_view key, const std::string& fallback) const {
    return script::text(script, key).value_or(fallback);
}
}
