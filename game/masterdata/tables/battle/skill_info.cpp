#include "game/masterdata/tables/battle/skill_info.h"
#include "engine/core/log.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/battle/skill.h"

namespace game {
std::string SkillInfo::GetMargeExplanation(const List<Ref<SkillInfo>>& infos) {
    List<std::string> explanations;
    if (infos)
        for (auto& info : infos)
            if (info) explanations.add(info->explanation);
    return GetMargeExplanation(explanations);
}

std::string SkillInfo::GetMargeExplanation(const List<std::string>& explanations) {
    std::string all;
    if (explanations)
        for (auto& explanation : explanations) {
            if (explanation.empty()) continue;
            if (!all.empty()) all += " ＋ ";
            all += explanation;
        }
    return all;
}

bool SkillInfo::Equals(const Ref<SkillInfo>& other) const {
    return other ? id == other->id && lv == other->lv : id == 0;
}

std::string SkillInfo::GetName() const {
    if (id < 1) return {};
    auto skill = DataManager::getMasterData<SkillMaster>().getEntityFromId(id);
    return skill ? skill->getEffectTitle(0) : LocalizationManager::GetUnknownName();
}

void SkillInfo::OverwriteNextSkill(int64_t, int32_t) { engine::notBuilt("ServantSkillMaster.getServantSkillList"); }
}
