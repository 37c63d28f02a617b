/*
 * Declares two independent tables: weighted quests in random groups, and dated periods that share
 * an id. Each master indexes its rows by the ids it is asked for, so its lookups need no scan.
 */
#pragma once
// Quests drawn by chance, and the periods in which some are open.
#include "game/masterdata/row_index.h"

namespace game {
// A declaration is enough for the Ref returned below; the .cpp file includes the full type.
struct QuestEntity;

struct QuestRandomGroupEntity : DataEntityBase {
    int32_t questId = 0, randomGroupId = 0, probability = 0; // a weight within the group
    // The weight is part of the key, so the same quest and group with two weights make two
    // distinct rows.
    Key getPrimarykey() const override { return key(questId, randomGroupId, probability); }
    Ref<QuestEntity> GetQuestEntity() const;
    REFLECTED(QuestRandomGroupEntity)
};
class QuestRandomGroupMaster : public MasterTable<QuestRandomGroupEntity> {
public:
    Ref<QuestRandomGroupEntity> GetEntityFromQuestId(int32_t questId) const;
    std::vector<Ref<QuestRandomGroupEntity>> GetValidEntityListFromGroupId(int32_t groupId) const; // not cleared yet
    // Null when no quest is drawn, so callers must check the result.
    Ref<QuestRandomGroupEntity> GetRandomRangeQuest(int32_t groupId) const;

private:
    RowIndex<QuestRandomGroupEntity> byQuest_{[](auto& row) -> int64_t { return row.questId; }};
    RowIndex<QuestRandomGroupEntity> byGroup_{[](auto& row) -> int64_t { return row.randomGroupId; }};
};

struct QuestDateRangeEntity : DataEntityBase {
    // The times are held in 32 bits; the getters widen them to 64.
    int32_t id = 0, idx = 0, openedAt = 0, closedAt = 0;
    Key getPrimarykey() const override { return key(id, idx); }
    int32_t getIndex() const { return idx; }
    int64_t getOpenedAt() const { return openedAt; }
    int64_t getClosedAt() const { return closedAt; }
    REFLECTED(QuestDateRangeEntity)
};
class QuestDateRangeMaster : public MasterTable<QuestDateRangeEntity> {
public:
    // Returns a sorted copy, empty for an unknown id.
    std::vector<Ref<QuestDateRangeEntity>> GetQuestDateRangeEntityList(int32_t questDateRangeId) const; // by idx
    bool IsPeriodFromOpenedToClosed(int32_t questDateRangeId, int64_t nowTime) const; // the closing second is closed

private:
    RowIndex<QuestDateRangeEntity> byId_{[](auto& row) -> int64_t { return row.id; }};
};
}
