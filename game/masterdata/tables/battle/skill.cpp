/*
 * Answers questions about a skill from two sources. Texts and charge turns come from the skill's
 * row for the given level, with a fallback where that row is missing. Cut-in settings, speed,
 * treasure use and motion come from the skill's own script, where a missing key has a meaning of
 * its own.
 */
#include "game/masterdata/tables/battle/skill.h"
#include "game/common/kinds/follower.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/script.h"
#include "game/masterdata/tables/battle/skill_lv.h"

namespace game {
REFLECT(SkillEntity, id, type, name, ruby, maxLv, category, iconId, motion, effectList, script, actIndividuality,
        createdAt, updatedAt)
TABLE(SkillMaster, "mstSkill")

static Ref<SkillLvEntity> levelOf(int32_t skillId, int32_t lv) {
    return table<SkillLvMaster>().getEntityFromId(skillId, lv);
}

std::string SkillEntity::getEffectTitle(int32_t lv) const {
    if (lv < 1) return LocalizationManager::Format("SKILL_EFFECT_TITLE", name);
    return LocalizationManager::Format("SKILL_EFFECT_LEVEL_TITLE", name, lv);
}

std::string SkillEntity::getEffectExplanation(int32_t lv) const {
    // Level 0 reads the row of level 1, but the next line passes lv on unclamped, so that the text
    // leaves the level out.
    auto level = levelOf(id, std::max(lv, 1));
    return level ? level->getDetail(lv, false) : LocalizationManager::GetUnknownName();
}

std::string SkillEntity::getFuncExplanation(int32_t lv) const {
    auto level = levelOf(id, std::max(lv, 1));
    return level ? level->getFuncDetail() : LocalizationManager::GetUnknownName();
}

void SkillEntity::getSkillMessageInfo(std::string& name, std::string& detail, int32_t lv) const {
    // The parameter hides the member of the same name, so the member has to be read through
    // getName().
    name = getName();
    detail = getEffectExplanation(lv);
}

int32_t SkillEntity::getEffectChargeTurn(int32_t lv) const {
    if (!isActive()) return -1;
    auto level = levelOf(id, std::max(lv, 1));
    return level ? level->chargeTurn : -1;
}

int32_t SkillEntity::getSkillChargeTime(int32_t lv) const {
    // Unlike getEffectChargeTurn, this neither raises lv to 1 nor looks at the skill's type, so
    // passive skills get their row's number too.
    auto level = levelOf(id, lv);
    return level ? level->chargeTurn : 0;
}

bool SkillEntity::checkScript(std::string_view key, int32_t& value) const {
    // The value is written even when the key is missing; only the result tells whether the script
    // held it.
    value = script::number(script, key);
    return script::has(script, key);
}

bool SkillEntity::checkScriptFromIdx(std::string_view key) const {
    int32_t value;
    // checkScript must stand first, because it fills value before the comparison reads it.
    return checkScript(key, value) && value == CHECK_SCRIPT_TRUE;
}

List<std::string> SkillEntity::getScriptStrings(std::string_view key, char separator) const {
    auto text = script::text(script, key);
    return text ? List(script::split(*text, separator)) : List<std::string>();
}

int32_t SkillEntity::getSkillCutInId() const { return script::number(script, "cutInId"); }
int32_t SkillEntity::getSkillCutInMessageMode() const { return script::number(script, "cutInMessageMode"); }
bool SkillEntity::getSkillCutInCamPlayerAll() const { return script::number(script, "cutInCamPlayerAll") > 0; }
List<std::string> SkillEntity::getSkillCutInVoices() const { return getScriptStrings("cutInVoices", '/'); }
List<std::string> SkillEntity::getSkillCutInPrefabInfo() const { return getScriptStrings("cutInPrefabInfo", ','); }

// "z:x:y" for each object, what is left out being 0.
static List<glm::vec3> vectors(const List<std::string>& texts) {
    // An absent list stays absent, so callers can still tell a missing key.
    if (!texts) return {};
    List<glm::vec3> all;
    all.own();
    for (auto& text : texts) {
        // The zeros stand for parts that are left out or cannot be read as numbers, since
        // from_chars leaves its target alone on failure.
        float numbers[3] = {};
        size_t count = 0;
        for (auto& part : script::split(text, ':'))
            if (count < 3) std::from_chars(part.data(), part.data() + part.size(), numbers[count++]);
        // The text puts z first: "1:2:3" becomes x 2, y 3, z 1, and "5" becomes x 0, y 0, z 5.
        all.add({numbers[1], numbers[2], numbers[0]});
    }
    return all;
}

List<glm::vec3> SkillEntity::getSkillCutInPrefabOffsets() const {
    return vectors(getScriptStrings("cutInPrefabOffsets", '/'));
}

List<glm::vec3> SkillEntity::getSkillCutInPrefabSizes() const {
    return vectors(getScriptStrings("cutInPrefabSizes", '/'));
}

bool SkillEntity::isForcedSkillSpeedOne() const { return checkScriptFromIdx("ForcedSkillSpeed"); }

bool SkillEntity::checkUseTreasure(int32_t followerType) const {
    // Without the key every follower type passes; with it, whatever its value, the type decides.
    return !script::has(script, "checkUseTreasure") || Follower::isUseTreasure(Follower::Type(followerType));
}

int32_t SkillEntity::GetMotionId(int32_t svtId) const {
    if (!script.isDictionary() || script.members().empty()) return motion;
    // Servant 100 looks for OverwriteMotion_100 and keeps the skill's usual motion if the key is
    // missing.
    return script::number(script, "OverwriteMotion_" + std::to_string(svtId), motion);
}
}
