#pragma once
// The bosses that all players of an event fight together, one for each day.
#include "engine/core/arg.h"
#include "game/masterdata/master_table.h"

namespace game {
struct QuestReleaseEntity;

engine::Colour colourOf(int32_t rgb); // as tables write the colours of bosses: 0xRRGGBB

// What all players have done to a day's boss; only replies bring it.
struct TotalEventRaidEntity : DataEntityBase {
    int32_t eventId = 0, day = 0;
    int64_t totalDamage = 0, defeatedAt = 0; // 0 while it stands
    Key getPrimarykey() const override { return key(eventId, day); }
    REFLECTED(TotalEventRaidEntity)
};
class TotalEventRaidMaster : public PlayerTable<TotalEventRaidEntity> {};

struct EventRaidEntity : DataEntityBase {
    static constexpr int32_t SUB_GROUP_INDEX_START = 1;
    int32_t eventId = 0, day = 0, groupIndex = 0, subGroupIndex = 0; // groups count from 1
    std::string name;
    int64_t maxHp = 0;
    int32_t iconId = 0, bossColor = 0, giftId = 0, presentMessageId = 0, loginMessageId = 0;
    int64_t defeatNormaAt = 0, startedAt = 0, endedAt = 0;
    List<std::string> splitAiMode; // how it fights, by how much it has lost
    List<int64_t> splitHp;

    Key getPrimarykey() const override { return key(eventId, day); }
    Ref<TotalEventRaidEntity> getTotalEventRaidEntity() const;
    engine::Colour GetBossColor() const { return colourOf(bossColor); }
    bool isCleard() const;
    bool IsValidDefeatedTime() const;
    bool IsJustDefeated() const;
    REFLECTED(EventRaidEntity)
};

class EventRaidMaster : public MasterTable<EventRaidEntity> {
public:
    using Row = Ref<EventRaidEntity>;
    using Rows = List<Row>;
    static constexpr int32_t OLD_RAID_DAY_COUNT = 7;
    // Quests that wait for a day's boss; of all days, in their order, for day 0.
    List<Ref<QuestReleaseEntity>> GetQuestReleaseEntityList(int32_t eventId, int32_t condType, int32_t day) const;
    List<Ref<QuestReleaseEntity>> GetRaidDeadQuestReleaseEntityList(int32_t eventId, int32_t day) const;
    List<int32_t> GetQuestIds(int32_t eventId, int32_t condType, int32_t day) const;
    List<int32_t> GetRaidAliveQuestIds(int32_t eventId, int32_t day) const;
    int32_t GetRaidDeadQuestId(int32_t eventId, int32_t day) const; // 0 for none
    int32_t GetCurrentDay(int32_t eventId) const;                   // 0 for none; so is the next
    int32_t GetCurrentDayOld(int32_t eventId) const;
    Rows GetCurrentGroupListByEntity(const Row& current) const;
    Rows GetCurrentGroupListByEventId(int32_t eventId) const;
    Rows GetEventRaidEntityArrayFromEventId(int32_t eventId) const;
    Rows GetEventRaidEntityArray(int32_t eventId, int32_t groupIndex) const;
    int32_t GetRaidGorupMax(int32_t eventId) const;
    int32_t GetSubGroupNow(const Row& row) const; // its place among those of its sub-group, from 0
    int32_t GetSubGroupMax(const Row& row) const;
    int32_t GetNowGroupIndex(int32_t eventId, int32_t raidCountMax) const;
    Row GetNextSubGroupEntity(const Row& row) const;
    int32_t GetStartRaidGroupIndex(int32_t eventId) const;
};
}
