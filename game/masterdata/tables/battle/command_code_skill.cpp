/*
 * Decides which skill a command code gives in each slot and supplies its texts. Loading runs
 * preProcess, which groups the rows by code and slot; the slot lookups read only that cache, so
 * they find nothing before it has run. getUseEntity picks one variant of a slot, getUseEntityList
 * repeats this slot by slot, and getSkillInfo turns the outcome into lists for display.
 */
#include "game/masterdata/tables/battle/command_code_skill.h"
#include "game/common/signed_in.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/battle/command_code_skill_release.h"
#include "game/masterdata/tables/battle/skill.h"
#include <ranges>

namespace game {
REFLECT(CommandCodeSkillEntity, commandCodeId, num, priority, skillId, startedAt, endedAt)
TABLE(CommandCodeSkillMaster, "mstCommandCodeSkill")

bool CommandCodeSkillEntity::isUse(int64_t, int32_t beforeClearQuestId) const {
    auto now = serverTime();
    // The user id given by the caller is ignored: the release conditions look at the signed-in
    // user.
    return now >= startedAt && now <= endedAt &&
           table<CommandCodeSkillReleaseMaster>().isUse(commandCodeId, num, priority, beforeClearQuestId);
}

// Both texts are overwritten even when the skill has no row: the title becomes the unknown name
// and the explanation empty.
void CommandCodeSkillEntity::getEffectExplanation(std::string& title, std::string& explanation, int32_t skillLv) const {
    auto skill = table<SkillMaster>().getEntityFromId(skillId);
    title = skill ? skill->getEffectTitle(skillLv) : LocalizationManager::GetUnknownName();
    explanation = skill ? skill->getEffectExplanation(skillLv) : "";
}

std::string CommandCodeSkillEntity::getSkillName() const {
    auto skill = table<SkillMaster>().getEntityFromId(skillId);
    return skill ? skill->name : LocalizationManager::GetUnknownName();
}

// Packs code and slot into one key: code 5, slot 2 gives 5 * 2^32 + 2 = 21474836482. The cast to
// unsigned keeps a negative slot from overwriting the code's half.
static int64_t slot(int32_t commandCodeId, int32_t num) { return int64_t(commandCodeId) << 32 | uint32_t(num); }

bool CommandCodeSkillMaster::preProcess() {
    // The cache refers to rows of the previous load, so it has to be emptied before it is filled
    // again.
    listCache_.clear();
    for (auto& row : rows()) listCache_[slot(row.commandCodeId, row.num)].add(&row);
    // getUseEntity and getCommandCodeActiveSkillList rely on this rising order.
    for (auto& [key, variants] : listCache_)
        std::ranges::stable_sort(variants.items(), {}, [](auto& row) { return row->priority; });
    return true;
}

CommandCodeSkillMaster::Rows CommandCodeSkillMaster::getCommandCodeSkillList(int32_t commandCodeId) const {
    Rows found;
    found.own();
    for (auto& row : rows())
        if (row.commandCodeId == commandCodeId) found.add(&row);
    return found;
}

CommandCodeSkillMaster::Rows CommandCodeSkillMaster::getEntityListFromIdNum(int32_t commandCodeId, int32_t num) const {
    auto found = listCache_.find(slot(commandCodeId, num));
    return found == listCache_.end() ? Rows() : found->second;
}

Ref<CommandCodeSkillEntity> CommandCodeSkillMaster::getUseEntity(int32_t commandCodeId, int32_t num, int64_t userId,
                                                                 int32_t beforeClearQuestId) const {
    // Walking from the back meets the highest priority first, so the first usable row wins. With
    // priorities 1, 2 and 3 where 3 has expired, 2 is returned.
    if (auto variants = getEntityListFromIdNum(commandCodeId, num))
        for (auto& row : std::views::reverse(variants))
            if (row->isUse(userId, beforeClearQuestId)) return row;
    return {};
}

CommandCodeSkillMaster::Rows CommandCodeSkillMaster::getUseEntityList(int32_t commandCodeId, int64_t userId,
                                                                      int32_t beforeClearQuestId) const {
    Rows inForce;
    // A slot without a usable variant still adds an empty reference, so entry 0 belongs to slot 1,
    // and callers must test each entry.
    for (int32_t num = 1; num <= BalanceConfig::SvtPassiveSkillListMax; ++num)
        inForce.add(getUseEntity(commandCodeId, num, userId, beforeClearQuestId));
    return inForce;
}

CommandCodeSkillMaster::Rows CommandCodeSkillMaster::getCommandCodeActiveSkillList(int32_t commandCodeId) const {
    Rows found;
    found.own();
    for (int32_t num = 1; num <= BalanceConfig::SvtPassiveSkillListMax; ++num)
        if (auto variants = getEntityListFromIdNum(commandCodeId, num)) {
            // Neither time nor release counts here. The highest variant is taken if its priority
            // is above 1, otherwise the lowest one: priorities 1 and 3 give 3, while 0 and 1 give
            // 0.
            auto highest = std::ranges::max_element(variants, {}, [](auto& row) { return row->priority; });
            found.add((*highest)->priority > 1 ? *highest : variants[0]);
        }
    return found;
}

void CommandCodeSkillMaster::getSkillInfo(List<int32_t>& idList, List<std::string>& titleList,
                                          List<std::string>& explanationList, int32_t commandCodeId, int64_t userId,
                                          int32_t beforeClearQuestId) const {
    auto inForce = getUseEntityList(commandCodeId, userId, beforeClearQuestId);
    // The lists are as long as the number of slots, not of skills. With only slots 1 and 3 in
    // force, entries 0 and 1 are filled and the later ones stay unfilled.
    idList = List<int32_t>::sized(inForce.size());
    titleList = explanationList = {};
    titleList.own().resize(inForce.size());
    explanationList.own().resize(inForce.size());
    size_t count = 0;
    for (auto& row : inForce)
        if (row) {
            idList[count] = row->skillId;
            row->getEffectExplanation(titleList[count], explanationList[count], 0);
            ++count;
        }
    if (count == 0) {
        idList = {};
        titleList = explanationList = {};
    }
}
}
