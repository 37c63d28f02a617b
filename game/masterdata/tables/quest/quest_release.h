/*
 * Holds the conditions under which quests open and finds them by quest, by condition type, or by
 * target and type together. The three row lists each go through their own index, which gets this
 * table and a key and hands back a reference rather than a copy. The quest id lists and the result
 * checks are further questions put to the same table.
 */
#pragma once
// The conditions that open quests; each row is one.
#include "game/masterdata/row_index.h"

namespace game {
struct EventPointVsResultAction {
    enum class GROUP_WIN : int32_t { NONE, GROUP1_WIN, GROUP2_WIN, BOSSPOINT_WIN };
};

struct QuestReleaseEntity : DataEntityBase {
    int32_t questId = 0, type = 0, targetId = 0;
    int64_t value = 0;
    int32_t closedMessageId = 0, imagePriority = 0; // of the quest's closed rows the highest shows its message
    // All four fields make the key, so a quest can hold two rows of the same type and target as
    // long as their values differ.
    Key getPrimarykey() const override { return key(questId, type, targetId, value); }
    int32_t getQuestId() const { return questId; }
    int32_t getType() const { return type; }
    int32_t getTargetId() const { return targetId; }
    int64_t getValue() const { return value; }
    // Keeps just the low 32 bits: 5 stays 5, but 4294967301 also comes out as 5. Use getValue()
    // where a value may pass 2147483647.
    int32_t getValueInt() const { return int32_t(value); }
    int32_t getImagePriority() const { return imagePriority; }
    REFLECTED(QuestReleaseEntity)
};

// All lists are in row order. Asking costs one look-up.
class QuestReleaseMaster : public MasterTable<QuestReleaseEntity> {
public:
    using Rows = RowIndex<QuestReleaseEntity>::Rows; // valid until the table changes
    const Rows& getListByQuestID(int32_t questId) const { return byQuest_.of(*this, questId); }
    const Rows& getListByType(int32_t type) const { return byType_.of(*this, type); }
    const Rows& getListByTargetAndCondType(int32_t targetId, int32_t type) const {
        return byTarget_.of(*this, pairKey(targetId, type));
    }
    std::vector<int32_t> getQuestIdsByTargetAndOpenCondType(int32_t targetId, int32_t type) const;
    std::vector<int32_t> GetQuestIdList(int32_t type, int32_t targetId, int32_t value) const; // by the quests' priority
    EventPointVsResultAction::GROUP_WIN EventPointWinActionType(int32_t questId, bool winGroup1) const;
    bool IsQuestOfResultBattleCleared(int32_t targetId) const;
    uint32_t WaitCount() const override { return 10000; }

private:
    RowIndex<QuestReleaseEntity> byQuest_{[](auto& row) -> int64_t { return row.questId; }};
    RowIndex<QuestReleaseEntity> byType_{[](auto& row) -> int64_t { return row.type; }};
    // Target comes first and type second, as in getListByTargetAndCondType; changing the order on
    // one side alone would make look-ups miss their rows.
    RowIndex<QuestReleaseEntity> byTarget_{[](auto& row) { return pairKey(row.targetId, row.type); }};
};
}
