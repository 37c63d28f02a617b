/*
 * Turns a command spell's value strings into numbers or fresh DataVals, and answers questions
 * about its optional settings from the script value.
 */
#include "game/masterdata/tables/battle/command_spell.h"
#include "game/common/kinds/follower.h"
#include "game/masterdata/script.h"

namespace game {
REFLECT(CommandSpellEntity, id, consume, type, motion, name, detail, funcId, svals, priority, script, createdAt,
        updatedAt)
TABLE(CommandSpellMaster, "mstCommandSpell")

List<List<int32_t>> CommandSpellEntity::getValues() const {
    // An empty list is treated like an absent one.
    return plainNumbers(svals.isEmpty() ? List<std::string>() : svals);
}

List<Ref<DataVals>> CommandSpellEntity::getDataValsList() const {
    return parsed_.makeDataVals(svals.isEmpty() ? List<std::string>() : svals);
}

bool CommandSpellEntity::checkScript(std::string_view key, int32_t& value) const {
    // The value is written even when the key is missing, so only the returned flag tells a given 0
    // from none.
    value = script::number(script, key);
    return script::has(script, key);
}

bool CommandSpellEntity::checkUseTreasure(int32_t followerType) const {
    // Presence of the key alone turns the restriction on, whatever its value; without it any
    // follower type passes.
    return !script::has(script, "checkUseTreasure") || Follower::isUseTreasure(Follower::Type(followerType));
}

std::optional<std::string> CommandSpellEntity::getVoiceAssetName() const {
    return script::text(script, "VoiceAssetName");
}

std::optional<std::string> CommandSpellEntity::getPlayVoiceNo() const { return script::text(script, "PlayVoiceNo"); }
bool CommandSpellEntity::isPlayVoiceWait() const { return script::has(script, "PlayVoiceWait"); }
bool CommandSpellEntity::IsVoiceVolume() const { return script::has(script, "VoiceVolume"); }

float CommandSpellEntity::getVoiceVolume() const {
    // The script counts in thousandths: 750 gives 0.75, and a missing entry gives 1.0.
    return float(script::number(script, "VoiceVolume", 1000)) / 1000.0f;
}
}
