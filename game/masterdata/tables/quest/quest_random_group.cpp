/*
 * Draws a quest at random from those of a group that the player has not cleared, and tells whether
 * a moment lies in one of the periods stored under an id. A draw filters the group first and then
 * weighs what is left, so clearing a quest changes the odds of the others.
 */
#include "game/masterdata/tables/quest/quest_random_group.h"
#include "game/common/weight_rate.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/quest/quest.h"
#include "game/userdata/conditions/cond_type.h"

namespace game {
REFLECT(QuestRandomGroupEntity, questId, randomGroupId, probability)
TABLE(QuestRandomGroupMaster, "mstQuestRandomGroup")
REFLECT(QuestDateRangeEntity, id, idx, openedAt, closedAt)
TABLE(QuestDateRangeMaster, "mstQuestDateRange")

Ref<QuestEntity> QuestRandomGroupEntity::GetQuestEntity() const { return table<QuestMaster>().getQuestEntity(questId); }
Ref<QuestRandomGroupEntity> QuestRandomGroupMaster::GetEntityFromQuestId(int32_t questId) const {
    auto& found = byQuest_.of(*this, questId);
    return found.empty() ? nullptr : found[0];
}
std::vector<Ref<QuestRandomGroupEntity>> QuestRandomGroupMaster::GetValidEntityListFromGroupId(int32_t groupId) const {
    std::vector<Ref<QuestRandomGroupEntity>> valid;
    for (auto row : byGroup_.of(*this, groupId)) {
        if (!CondType::IsQuestClear(row->questId)) valid.push_back(row);
    }
    return valid;
}
Ref<QuestRandomGroupEntity> QuestRandomGroupMaster::GetRandomRangeQuest(int32_t groupId) const {
    auto valid = GetValidEntityListFromGroupId(groupId);
    std::vector<int32_t> weights;
    // Weights keep the places of valid. With weights 50, 30 and 20 and the second quest cleared,
    // the list is 50, 20, and index 1 means the third row.
    for (auto& row : valid) weights.push_back(row->probability);
    auto index = RandomUtility::GetRandomRangeIndex(weights, -1);
    // A negative index means no draw; it must be caught before the cast, which would make it a
    // huge position.
    return index < 0 ? nullptr : valid[size_t(index)];
}

std::vector<Ref<QuestDateRangeEntity>>
QuestDateRangeMaster::GetQuestDateRangeEntityList(int32_t questDateRangeId) const {
    auto& found = byId_.of(*this, questDateRangeId);
    std::vector<Ref<QuestDateRangeEntity>> periods(found.begin(), found.end());
    std::ranges::stable_sort(periods, {}, [](auto& row) { return row->idx; });
    return periods;
}
bool QuestDateRangeMaster::IsPeriodFromOpenedToClosed(int32_t questDateRangeId, int64_t nowTime) const {
    // With a period from 100 to 200, times 100 and 199 are open and 200 is not. An id without rows
    // is never open.
    return std::ranges::any_of(byId_.of(*this, questDateRangeId),
                               [=](auto row) { return row->openedAt <= nowTime && nowTime < row->closedAt; });
}
}
