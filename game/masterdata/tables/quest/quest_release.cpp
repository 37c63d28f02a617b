/*
 * Answers questions about quests from their release conditions: which quests a condition opens,
 * and which side's win an event point quest stands for. Rows are found by quest or by target and
 * condition type, then joined with QuestMaster for priorities or with CondType for what the player
 * has cleared.
 */
#include "game/masterdata/tables/quest/quest_release.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/quest/quest.h"
#include "game/userdata/conditions/cond_type.h"
#include <algorithm>

namespace game {
REFLECT(QuestReleaseEntity, questId, type, targetId, value, closedMessageId, imagePriority)
TABLE(QuestReleaseMaster, "mstQuestRelease")

using Cond = CondType::Kind;

std::vector<int32_t> QuestReleaseMaster::getQuestIdsByTargetAndOpenCondType(int32_t targetId, int32_t type) const {
    std::vector<int32_t> ids;
    for (auto row : getListByTargetAndCondType(targetId, type)) ids.push_back(row->questId);
    return ids;
}
std::vector<int32_t> QuestReleaseMaster::GetQuestIdList(int32_t type, int32_t targetId, int32_t value) const {
    auto& quests = table<QuestMaster>();
    std::vector<Ref<QuestEntity>> found;
    for (auto row : getListByTargetAndCondType(targetId, type)) {
        // A negative value accepts rows with whatever value they hold; 0 is a real value to match.
        if (value >= 0 && row->getValueInt() != value) continue;
        if (auto quest = quests.getQuestEntity(row->questId)) found.push_back(quest);
    }
    // Highest priority first, with ties left in the order found: priorities 1, 5, 5 give both
    // fives, then the 1. A quest with two matching rows appears twice.
    std::ranges::stable_sort(found, std::ranges::greater(), [](auto& quest) { return quest->priority; });
    std::vector<int32_t> ids;
    for (auto& quest : found) ids.push_back(quest->id);
    return ids;
}
EventPointVsResultAction::GROUP_WIN QuestReleaseMaster::EventPointWinActionType(int32_t questId, bool winGroup1) const {
    using Win = EventPointVsResultAction::GROUP_WIN;
    for (auto row : getListByQuestID(questId)) {
        // The first row of either kind decides, and winGroup1 matters just for the group kind.
        if (Cond::EVENT_NORMA_POINT_CLEAR == row->type) return Win::BOSSPOINT_WIN;
        if (Cond::EVENT_POINT_GROUP_WIN == row->type) return winGroup1 ? Win::GROUP1_WIN : Win::GROUP2_WIN;
    }
    return Win::NONE;
}
bool QuestReleaseMaster::IsQuestOfResultBattleCleared(int32_t targetId) const {
    auto isCleared = [](auto row) { return CondType::IsQuestClear(row->questId); };
    // The second kind is searched only when the first yields no cleared quest.
    return std::ranges::any_of(getListByTargetAndCondType(targetId, int32_t(Cond::EVENT_POINT_GROUP_WIN)), isCleared) ||
           std::ranges::any_of(getListByTargetAndCondType(targetId, int32_t(Cond::EVENT_NORMA_POINT_CLEAR)), isCleared);
}
}
