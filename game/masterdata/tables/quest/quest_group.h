#pragma once
// Quests that belong together: to an event, a release, a tower floor, a race.
#include "game/common/kinds/kind.h"
#include "game/masterdata/row_index.h"

namespace game {
struct QuestGroupType {
    enum class Type : int32_t {
        NONE,
        EVENT_QUEST,
        QUEST_RELEASE,
        EVENT_POINT_QUEST,
        EVENT_POINT_GROUP_QUEST,
        EVENT_RACE_QUEST,
        EVENT_RACE_GROUP_QUEST,
        MISSION_GROUP_QUEST,
        EVENT_TOWER,
        EVENT_TOWER_FLOOR,
        HIGHLIGHT_QUEST,
        EVENT_DAILY_POINT,
        EVENT_ACTIVITY_POINT_GAUGE,
        INTERLUDE,
        EVENT_BATTLE_LINE,
        BATTLE_GROUP,
        SHARE_QUEST_INFO
    };
};

struct QuestGroupEntity : DataEntityBase {
    int32_t questId = 0, type = 0, groupId = 0; // the group within its kind: an event, a tower, a floor …
    Key getPrimarykey() const override { return key(questId, type, groupId); }
    REFLECTED(QuestGroupEntity)
};

// Lists come in row order.
class QuestGroupMaster : public MasterTable<QuestGroupEntity> {
public:
    using Type = QuestGroupType::Type;
    int32_t GetGroupId(int32_t questId, Type type) const; // the first one; 0 when there is none
    int32_t GetEventId(int32_t questId) const { return GetGroupId(questId, Type::EVENT_QUEST); }
    std::vector<int32_t> GetListOfQuestIdByGroupId(int32_t groupId, Type type) const;
    std::vector<int32_t> GetQuestIdListByGroupId(int32_t groupId, Type type) const {
        return GetListOfQuestIdByGroupId(groupId, type);
    }
    std::vector<Ref<QuestGroupEntity>> GetEntityListByGroupId(int32_t groupId, Type type) const;
    std::vector<int32_t> GetQuestIdListByEventId(int32_t eventId) const {
        return GetListOfQuestIdByGroupId(eventId, Type::EVENT_QUEST);
    }
    std::vector<int32_t> GetQuestIdListByGroupType(Type type) const;
    std::vector<int32_t> GetInterludeQuestIdList(int32_t questId) const; // without itself
    std::vector<int32_t>
    GetClearedGroupOpenQuestListByEventId(int32_t eventId) const; // of release groups with a cleared quest
    bool IsEntryEvent(int32_t eventId) const;                     // the player cleared a quest of it
    int32_t GetEventTowerQuestId(int32_t eventId, int32_t tower, int32_t floor) const;

private:
    RowIndex<QuestGroupEntity> byQuest_{[](auto& row) -> int64_t { return row.questId; }};
    RowIndex<QuestGroupEntity> byGroup_{[](auto& row) { return pairKey(row.groupId, row.type); }};
};
}
