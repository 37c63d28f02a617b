#pragma once
// What a condition changes about a quest: skills, background and traits of its battle, the spot where it lies.
#include "game/common/kinds/event_kinds.h"
#include "game/masterdata/row_index.h"

namespace game {
struct QuestBehaviorEntity : DataEntityBase {
    int32_t questId = 0, phase = 0, num = 0, priority = 0, behaviorType = 0;
    List<int32_t> behaviorValues;
    int32_t condType = 0, condTargetId = 0, condNum = 0;

    Key getPrimarykey() const override { return key(questId, phase, num, priority); }
    int64_t GetQuestPhaseNo() const { return int64_t(questId) * 100 + phase; }
    bool checkBehaviorType(BehaviorType::Kind type) const { return type == behaviorType; }
    bool checkConditions() const;
    int32_t getskillId() const { return behaviorValues[0]; }
    int32_t getskillLv() const { return behaviorValues[1]; }
    REFLECTED(QuestBehaviorEntity)
};

// Of the rows whose condition holds the highest priority wins, of equal ones the last. A priority of 0 or less counts
// only where that is said.
class QuestBehaviorMaster : public MasterTable<QuestBehaviorEntity> {
public:
    int32_t getBattleBg(int32_t questId, int32_t phase, int32_t defaultValue) const;
    std::vector<Ref<QuestBehaviorEntity>> getBattleSkill(int32_t questId,
                                                         int32_t phase) const; // one a slot, any priority
    bool getEnableContinue(int32_t questId, int32_t phase) const;
    List<int32_t> getBattleIndividuality(int32_t questId, int32_t phase, const List<int32_t>& defVals) const;
    // By quest and phase number, any priority.
    std::unordered_map<int64_t, std::pair<int32_t, List<int32_t>>>
    getPrioredIndividualitiesWithMatched(const std::vector<int32_t>& questIds) const;

private:
    QuestBehaviorEntity* best(int32_t questId, int32_t phase, BehaviorType::Kind type, bool needsValues) const;
    RowIndex<QuestBehaviorEntity> byQuest_{[](auto& row) -> int64_t { return row.questId; }};
};

struct QuestSpotReleaseEntity : DataEntityBase {
    int32_t questId = 0, spotId = 0, priority = 0, condType = 0, condId = 0, condNum = 0;
    Key getPrimarykey() const override { return key(questId, spotId, priority); }
    REFLECTED(QuestSpotReleaseEntity)
};
class QuestSpotReleaseMaster : public MasterTable<QuestSpotReleaseEntity> {
public:
    int32_t GetSpotId(int32_t questId) const; // where it moves to; 0: it stays

private:
    RowIndex<QuestSpotReleaseEntity> byQuest_{[](auto& row) -> int64_t { return row.questId; }};
};
}
