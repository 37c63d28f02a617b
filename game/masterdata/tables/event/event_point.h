#pragma once
// Events in which two sides gather points: the periods, the groups on each side and what they have reached.
#include "game/common/kinds/kind.h"
#include "game/masterdata/master_table.h"

namespace game {
struct EventPointEntity : DataEntityBase { // a period
    enum class Flag : int32_t { NONE = 1, BOSS_BATTLE = 2 };
    int32_t id = 0, eventId = 0; // the id is also that of the quest group with the period's quests
    std::string name;
    List<int32_t> group1, group2; // the sides
    std::string addGroup1Name, addGroup2Name;
    int32_t flag = 0;
    int64_t normaTotalPoint = 0; // what the first side needs against a boss
    int32_t giftId = 0, presentMessageId = 0;
    int64_t startedAt = 0, endedAt = 0;

    Key getPrimarykey() const override { return key(id, eventId); }
    bool HasFlag(int32_t anyOf) const { return flag & anyOf; }
    bool isBossBattle() const { return hasFlag(flag, Flag::BOSS_BATTLE); }
    std::string getNameStr(const List<int32_t>& groupIds) const; // with commas
    std::string GetWinGroupName(bool g1Win) const;
    bool IsGroupOnGroup1(int32_t groupId) const;
    REFLECTED(EventPointEntity)
};
class EventPointMaster : public MasterTable<EventPointEntity> {};

struct EventPointGroupEntity : DataEntityBase {
    int32_t eventId = 0, groupId = 0;
    std::string name;
    int32_t iconId = 0;
    Key getPrimarykey() const override { return key(eventId, groupId); }
    REFLECTED(EventPointGroupEntity)
};
class EventPointGroupMaster : public MasterTable<EventPointGroupEntity> {
public:
    Ref<EventPointGroupEntity> getEntity(int32_t eventId, int32_t groupId) const {
        return getEntityFromId(eventId, groupId);
    }
    std::vector<Ref<EventPointGroupEntity>> getEntityList(int32_t eventId) const;
    int32_t getEventJoinGroupNum(int32_t eventId) const { return int32_t(getEntityList(eventId).size()); }
    List<int32_t> GetTermedIconIds(int32_t eventId, int32_t termId, const List<int32_t>& groupIds) const;
};

// Another icon for a group in a term of the event.
struct EventPointGroupAddEntity : DataEntityBase {
    enum class OverwriteType : int32_t { ICON = 1 };
    int32_t eventId = 0, termId = 0, groupId = 0, priority = 0, overwriteType = 0, overwriteId = 0;
    int32_t condType = 0; // a CondType::Kind
    int32_t condTargetId = 0, condNum = 0;
    Key getPrimarykey() const override { return key(eventId, termId, groupId, priority); }
    bool IsAvailable() const;
    REFLECTED(EventPointGroupAddEntity)
};
class EventPointGroupAddMaster : public MasterTable<EventPointGroupAddEntity> {
public:
    // Of the icons in force the one of the highest priority; `imageId` is 0 when there is none.
    bool IsClearCondChangeImage(int32_t eventId, int32_t termId, int32_t groupId, int32_t& imageId) const;
    // Changes the icons in place. Priorities below 0 don't count, and of equal ones the last does.
    List<int32_t> GetTermedIconIds(int32_t eventId, int32_t termId, const List<int32_t>& groupIds,
                                   List<int32_t> defaultImageIds) const;
};

// What the groups have reached, only from replies.
struct TotalEventPointEntity : DataEntityBase {
    int32_t eventId = 0, id = 0, groupId = 0; // `id`: the period
    int64_t totalPoint = 0;
    bool isBoss = false;
    int64_t normaTotalPoint = 0;
    Key getPrimarykey() const override { return key(eventId, id, groupId); }
    REFLECTED(TotalEventPointEntity)
};
class TotalEventPointMaster : public PlayerTable<TotalEventPointEntity> {
public:
    int64_t GetPoint(int32_t eventId, int32_t periodId, int32_t groupId) const;
    int64_t GetPeriodTotalPoint(int32_t eventId, int32_t periodId) const;
    bool IsGroupWin(int32_t eventId, int32_t periodId, int32_t groupId) const; // decided at the period's end
};
}
