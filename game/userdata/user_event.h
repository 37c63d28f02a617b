#pragma once
// What the player reached in events: flags, points, damage to raids, races and board games.
//
// Points and damage are told up to the game's limits; the rows hold the server's true values.
#include "game/common/kinds/event_kinds.h"
#include "game/masterdata/row_index.h"

namespace game {
struct UserEventEntity : DataEntityBase {
    int64_t userId = 0;
    int32_t eventId = 0;
    int32_t value = 0; // a counter of the event's own
    int64_t flag = 0, tutorial = 0, scriptFlag = 0, updatedAt = 0;

    UserEventEntity() = default;
    UserEventEntity(int64_t userId, int32_t eventId) : userId(userId), eventId(eventId) {}
    Key getPrimarykey() const override { return key(userId, eventId); }
    int64_t getUpdatedAt() const { return updatedAt; }
    template<class Id> bool getTutorialFlag(Id flagId) const {
        return uint64_t(tutorial) >> (int32_t(flagId) & 63) & 1;
    }
    bool getEventFlag(int32_t flagId) const { return flag & bitOf(flagId); }
    bool getEventFlag(EventStatus::Type flagId) const { return getEventFlag(int32_t(flagId)); }
    bool getEventFlag(EventStatus::TypeFlag bit) const { return hasFlag(flag, bit); }
    bool getScriptFlag(int32_t flagId) const { return scriptFlag & bitOf(flagId); }
    REFLECTED(UserEventEntity)

private:
    // These flags are numbered within 32 bits, and the highest of them stands for all above.
    static int64_t bitOf(int32_t flagId) { return int32_t(1U << (flagId & 31)); }
};
class UserEventMaster : public PlayerTable<UserEventEntity> {
public:
    Ref<UserEventEntity> getEntityFromId(int64_t userId, int32_t eventId) const; // a new empty row without one
    Ref<UserEventEntity> getEntityFromIdNull(int64_t userId, int32_t eventId) const {
        return PlayerTable::getEntityFromId(userId, eventId);
    }
    std::vector<Ref<UserEventEntity>> getList(int64_t userId) const;
    std::vector<Ref<UserEventEntity>> getList() const;
};

struct UserEventPointEntity : DataEntityBase {
    int64_t userId = 0;
    int32_t eventId = 0, groupId = 0; // group 0: the event's own points
    int64_t value = 0;

    UserEventPointEntity() = default;
    UserEventPointEntity(int64_t userId, int32_t eventId, int32_t groupId, int64_t value = 0)
        : userId(userId),
          eventId(eventId),
          groupId(groupId),
          value(value) {}
    Key getPrimarykey() const override { return key(userId, eventId, groupId); }
    REFLECTED(UserEventPointEntity)
};
class UserEventPointMaster : public PlayerTable<UserEventPointEntity> {
public:
    using Row = Ref<UserEventPointEntity>;
    Row getEntityFromId(int64_t userId, int32_t eventId, int32_t groupId) const; // a new empty row without one
    Row GetEntityFromEventIdWithGroupId(int64_t userId, int32_t eventId, int32_t groupId) const {
        return PlayerTable::getEntityFromId(userId, eventId, groupId);
    }
    Row GetTowerProgress(int64_t userId, int32_t eventId, int32_t groupId) const {
        return GetEntityFromEventIdWithGroupId(userId, eventId, groupId);
    }
    int64_t GetPoint(int64_t userId, int32_t eventId, int32_t groupId) const;
    int64_t GetEventPointTotal(int64_t userId, int32_t eventId) const; // of all groups, each up to the limit
    // The player's own points.
    static int64_t GetEventPointNoGroup(int32_t eventId) { return GetEventPoint(eventId, 0); }
    static int64_t GetEventPoint(int32_t eventId, int32_t groupId);
    static int64_t GetEventActivityPoint(int32_t eventId);
};

struct UserEventRaidEntity : DataEntityBase {
    int64_t userId = 0;
    int32_t eventId = 0, day = 0;
    int64_t damage = 0;
    Key getPrimarykey() const override { return key(userId, eventId, day); }
    REFLECTED(UserEventRaidEntity)
};
class UserEventRaidMaster : public PlayerTable<UserEventRaidEntity> {
public:
    int64_t getTotalDamagePoint(int32_t eventId) const;
    int64_t getDamagePoint(int32_t eventId, int32_t day) const;
    Ref<UserEventRaidEntity> getEntityFromEventIdAndDay(int32_t eventId, int32_t day) const; // any player's
};

struct UserSuperBossEntity : DataEntityBase {
    int64_t userId = 0;
    int32_t eventId = 0, superBossId = 0;
    int64_t damage = 0;
    Key getPrimarykey() const override { return key(userId, eventId, superBossId); }
    REFLECTED(UserSuperBossEntity)
};
class UserSuperBossMaster : public PlayerTable<UserSuperBossEntity> {
public:
    int64_t getTotalDamagePoint(int32_t eventId) const;
};

struct UserEventRaceEntity : DataEntityBase {
    int64_t userId = 0;
    int32_t eventId = 0, termId = 0;
    List<int64_t> points; // by group, in the race's order
    Key getPrimarykey() const override { return key(userId, eventId, termId); }
    REFLECTED(UserEventRaceEntity)
};
class UserEventRaceMaster : public PlayerTable<UserEventRaceEntity> {
public:
    List<int64_t> GetUserRacePoints(int32_t eventId, int32_t term) const; // zeros without a row
    int64_t GetTotalRacePointInTerm(int32_t eventId, int32_t term) const;
    // The group that leads over both events; the lower one of equals, 0 before anybody has a point.
    int32_t GetTotalMostProgressedGroupId(int32_t eventId, int32_t baseEventId) const;
};

struct UserEventBoardGameTokenEntity : DataEntityBase {
    int64_t userId = 0;
    int32_t eventId = 0, tokenId = 0, num = 0;
    Key getPrimarykey() const override { return key(userId, eventId, tokenId); }
    REFLECTED(UserEventBoardGameTokenEntity)
};
class UserEventBoardGameTokenMaster : public PlayerTable<UserEventBoardGameTokenEntity> {
public:
    std::vector<Ref<UserEventBoardGameTokenEntity>> GetList(int64_t userId) const;
    std::vector<Ref<UserEventBoardGameTokenEntity>> GetList() const;
    bool IsHavingToken(int32_t tokenId) const;
    bool IsHavingGroupToken(int32_t gameFlagVal, int32_t kindNum) const; // so many kinds of these games
};
}
