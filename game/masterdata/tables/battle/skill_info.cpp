/*
 * Builds the texts of skill slots and moves a slot on to its skill's next version. The move looks
 * up which of the servant's versions holds the current skill, takes the one with the next higher
 * priority, and goes ahead only if that one is enabled and released by quests.
 */
#include "game/masterdata/tables/battle/skill_info.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/battle/skill.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_skill.h"
#include "game/userdata/conditions/cond_type.h"

namespace game {
std::string SkillInfo::GetMargeExplanation(const List<Ref<SkillInfo>>& infos) {
    List<std::string> explanations;
    if (infos)
        for (auto& info : infos)
            if (info) explanations.add(info->explanation);
    // Null entries are dropped above and empty texts in the overload, so a null list ends as an
    // empty string.
    return GetMargeExplanation(explanations);
}

std::string SkillInfo::GetMargeExplanation(const List<std::string>& explanations) {
    std::string all;
    if (explanations)
        for (auto& explanation : explanations) {
            if (explanation.empty()) continue;
            // The separator goes in only after some text: "A", "" and "B" give "A ＋ B".
            if (!all.empty()) all += " ＋ ";
            all += explanation;
        }
    return all;
}

bool SkillInfo::Equals(const Ref<SkillInfo>& other) const {
    // Without another slot only the id counts, so an empty slot matches whatever its lv is.
    return other ? id == other->id && lv == other->lv : id == 0;
}

std::string SkillInfo::GetName() const {
    if (id < 1) return {};
    auto skill = table<SkillMaster>().getEntityFromId(id);
    // Level 0 asks for the title without a level.
    return skill ? skill->getEffectTitle(0) : LocalizationManager::GetUnknownName();
}

// Whether quests have released a version of a skill: its own, or those of one of its groups of conditions.
static bool isReleasedByQuest(const ServantSkillEntity& version, int64_t userId) {
    // A condQuestId below 1 names no quest, so the groups alone decide.
    if (version.condQuestId >= 1 && CondType::IsQuestPhaseClear(userId, version.condQuestId, version.condQuestPhase))
        return true;
    for (auto& [group, conditions] : table<ServantSkillReleaseMaster>().GetEntitiyListGroup(version)) {
        Ref<ServantSkillReleaseEntity> last;
        for (auto& condition : conditions)
            if (isOneOf(CondType::Kind(condition->condType),
                        {CondType::Kind::QUEST_CLEAR, CondType::Kind::QUEST_CLEAR_PHASE}))
                last = condition;
        // In each group only the last quest condition is tested; one group that passes is enough,
        // and a group without quest conditions releases nothing.
        if (last && last->isUse(-1, -1)) return true;
    }
    return false;
}

void SkillInfo::OverwriteNextSkill(int64_t userId, int32_t svtId) {
    if (id < 1 || isUse) return;
    auto servant = table<ServantMaster>().getEntityFromId(svtId);
    if (servant && servant->checkIsHeroineSvt()) return;
    auto& versions = table<ServantSkillMaster>();
    Ref<ServantSkillEntity> shown;
    for (auto& version : versions.getServantSkillList(svtId))
        if (version->skillId == id) shown = version;
    if (!shown) return;
    // The priority must be exactly one higher; a gap counts as no next version.
    auto next = versions.getEntityFromId(svtId, shown->num, shown->priority + 1);
    if (!next || !next->isEnable(false) || !isReleasedByQuest(*next, userId)) return;
    // Only id and title change, while lv, charge and explanation stay. A second call would start
    // from the new id and could move on again.
    id = next->skillId;
    auto skill = table<SkillMaster>().getEntityFromId(id);
    title = skill ? skill->getEffectTitle(0) : LocalizationManager::GetUnknownName();
}
}
