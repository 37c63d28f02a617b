/*
 * Picks, among the rows of a quest, those whose condition holds now and whose priority wins. The
 * battle getters for background, continuing and traits share best(), while skills are chosen per
 * slot and the bulk query per quest phase. Conditions are evaluated on each call, so an answer can
 * change as the player progresses.
 */
#include "game/masterdata/tables/quest/quest_behavior.h"
#include "game/userdata/conditions/cond_type.h"
#include <ranges>

namespace game {
REFLECT(QuestBehaviorEntity, questId, phase, num, priority, behaviorType, behaviorValues, condType, condTargetId,
        condNum)
TABLE(QuestBehaviorMaster, "mstQuestBehavior")
REFLECT(QuestSpotReleaseEntity, questId, spotId, priority, condType, condId, condNum)
TABLE(QuestSpotReleaseMaster, "mstQuestSpotRelease")

bool QuestBehaviorEntity::checkConditions() const { return CondType::IsOpen(condType, condTargetId, condNum); }

QuestBehaviorEntity* QuestBehaviorMaster::best(int32_t questId, int32_t phase, BehaviorType::Kind type,
                                               bool needsValues) const {
    QuestBehaviorEntity* found = nullptr;
    // Going backwards with a strict comparison makes the last of equal rows win: of priorities 2,
    // 5, 5 the final 5 is met first and the other cannot replace it. Starting from 0 shuts out
    // priorities of 0 or less.
    for (auto row : std::views::reverse(byQuest_.of(*this, questId))) {
        if (row->phase == phase && row->checkBehaviorType(type) && row->priority > (found ? found->priority : 0) &&
            !(needsValues && row->behaviorValues.isEmpty()) && row->checkConditions())
            found = row;
    }
    return found;
}
int32_t QuestBehaviorMaster::getBattleBg(int32_t questId, int32_t phase, int32_t defaultValue) const {
    auto row = best(questId, phase, BehaviorType::Kind::BATTLE_BG, true);
    // Index 0 exists because best() was told to pass over rows without values.
    return row ? row->behaviorValues[0] : defaultValue;
}
bool QuestBehaviorMaster::getEnableContinue(int32_t questId, int32_t phase) const {
    // The existence of a row is the whole answer; its values are not read.
    return best(questId, phase, BehaviorType::Kind::ENABLE_CONTINUE, false);
}
List<int32_t> QuestBehaviorMaster::getBattleIndividuality(int32_t questId, int32_t phase,
                                                          const List<int32_t>& defVals) const {
    auto row = best(questId, phase, BehaviorType::Kind::INDIVIDUALITY, false);
    // A winning row without values gives an empty list, not the defaults.
    return row ? orEmpty(row->behaviorValues) : defVals;
}
std::vector<Ref<QuestBehaviorEntity>> QuestBehaviorMaster::getBattleSkill(int32_t questId, int32_t phase) const {
    std::vector<Ref<QuestBehaviorEntity>> held;
    for (auto row : std::views::reverse(byQuest_.of(*this, questId))) {
        if (row->phase != phase || !row->checkBehaviorType(BehaviorType::Kind::SKILL)) continue;
        // `num` is the skill slot. A slot's first valid row enters at any priority, and a row
        // whose condition fails never displaces the one held.
        auto slot = std::ranges::find(held, row->num, [](auto& each) { return each->num; });
        if (slot != held.end() && row->priority < (*slot)->priority) continue;
        if (!row->checkConditions()) continue;
        if (slot == held.end())
            held.push_back(row);
        else
            *slot = row;
    }
    return held;
}
std::unordered_map<int64_t, std::pair<int32_t, List<int32_t>>>
QuestBehaviorMaster::getPrioredIndividualitiesWithMatched(const std::vector<int32_t>& questIds) const {
    std::unordered_map<int64_t, std::pair<int32_t, List<int32_t>>> chosen;
    for (auto questId : questIds) {
        for (auto row : std::views::reverse(byQuest_.of(*this, questId))) {
            if (!row->checkBehaviorType(BehaviorType::Kind::INDIVIDUALITY)) continue;
            // The key is quest * 100 + phase, so quest 1234 in phase 2 becomes 123402; phases must
            // stay below 100 to keep keys apart.
            auto held = chosen.find(row->GetQuestPhaseNo());
            if (held != chosen.end() && held->second.first >= row->priority) continue;
            if (row->checkConditions()) chosen[row->GetQuestPhaseNo()] = {row->priority, row->behaviorValues};
        }
    }
    return chosen;
}

int32_t QuestSpotReleaseMaster::GetSpotId(int32_t questId) const {
    int32_t spotId = 0, priority = 0;
    for (auto row : byQuest_.of(*this, questId)) {
        // Runs forwards and skips equal priorities, so here the first of equal rows wins. Rows
        // with priority 0 or less never move the quest.
        if (row->priority <= priority || !CondType::IsOpen(row->condType, row->condId, row->condNum)) continue;
        priority = row->priority;
        spotId = row->spotId;
    }
    return spotId;
}
}
