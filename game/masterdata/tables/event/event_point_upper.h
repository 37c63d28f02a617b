/*
 * Holds the rows for a points limit in steps, the conditions that release a step, and the points
 * given for activities. A limit is read through EventPointUpperMaster, which asks
 * EventPointUpperReleaseMaster about the steps; the activities stand apart from both.
 */
#pragma once
// Limits on an event's points, which the player lifts step by step, and what earns points.
#include "game/masterdata/master_table.h"

namespace game {
struct EventPointUpperEntity : DataEntityBase { // a step
    // Not unique by `id`: the steps of one limit may share it, and `priority` tells them apart and
    // ranks them.
    int32_t version = 0, id = 0, priority = 0, groupId = 0, eventId = 0;
    int32_t value = 0; // the limit while no higher step is released
    Key getPrimarykey() const override { return key(version, id, priority); }
    REFLECTED(EventPointUpperEntity)
};
class EventPointUpperMaster : public MasterTable<EventPointUpperEntity> {
public:
    using Rows = std::vector<Ref<EventPointUpperEntity>>;
    Rows GetEntitiesFromEventId(int32_t eventId) const;
    Rows getList(int32_t eventId, int32_t groupId) const;
    int32_t getPointUpper(int32_t eventId, int32_t groupId) const; // 0: no limit
};

struct EventPointUpperReleaseEntity : DataEntityBase {
    // eventPointUpperId and priority together name the step; idx numbers the conditions within it.
    int32_t version = 0, eventPointUpperId = 0, priority = 0, idx = 0, condGroup = 0;
    int32_t condType = 0; // a CondType::Kind
    int32_t condTargetId = 0, condNum = 0;
    Key getPrimarykey() const override { return key(version, eventPointUpperId, priority, idx); }
    REFLECTED(EventPointUpperReleaseEntity)
};
class EventPointUpperReleaseMaster : public MasterTable<EventPointUpperReleaseEntity> {
public:
    // False for an empty reference.
    bool IsOpen(const Ref<EventPointUpperEntity>& step) const;
    std::vector<Ref<EventPointUpperReleaseEntity>> GetEntitiesFromEventPointUpperId(int32_t eventPointUpperId) const;
};

struct EventPointActivityEntity : DataEntityBase {
    int32_t eventId = 0, groupId = 0;
    int32_t objectType = 0, objectId = 0; // what was done with what
    int64_t objectValue = 0;
    int32_t point = 0;
    // objectValue is part of the key, so one object can have several rows, with different points
    // for different values.
    Key getPrimarykey() const override { return key(eventId, groupId, objectType, objectId, objectValue); }
    REFLECTED(EventPointActivityEntity)
};
class EventPointActivityMaster : public MasterTable<EventPointActivityEntity> {
public:
    std::vector<Ref<EventPointActivityEntity>> getEntityList(int32_t eventId) const;
};
}
