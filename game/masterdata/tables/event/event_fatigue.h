#pragma once
// Events in which servants tire: who does, and the places where they recover.
#include "game/masterdata/master_table.h"

namespace game {
struct EventServantFatigueEntity : DataEntityBase {
    int32_t eventId = 0, svtId = 0, fatigueTime = 0;
    Key getPrimarykey() const override { return key(eventId, svtId); }
    REFLECTED(EventServantFatigueEntity)
};
class EventServantFatigueMaster : public MasterTable<EventServantFatigueEntity> {
public:
    std::vector<Ref<EventServantFatigueEntity>> GetEntities(int32_t eventId) const;
};

// Rates are in thousandths: 2000 recovers in half the time.
struct EventFatigueRecoveryEntity : DataEntityBase {
    int32_t eventId = 0, priority = 0;
    int32_t idx = 0; // the place, from 1; 0: no place, only a background
    std::string name, detail;
    int32_t commonReleaseId = 0; // 0 or less: always open
    int32_t bgImageId = 0, recoveryRate = 0;
    List<int32_t> targetIndividuality; // traits with a rate of their own
    List<std::string> individualityName;
    int32_t individualityRate = 0;

    Key getPrimarykey() const override { return key(eventId, priority); }
    bool existsReleaseCondition() const { return commonReleaseId > 0; }
    bool IsOpen() const;
    REFLECTED(EventFatigueRecoveryEntity)
};
class EventFatigueRecoveryMaster : public MasterTable<EventFatigueRecoveryEntity> {
public:
    Ref<EventFatigueRecoveryEntity> GetEntityFromId(int32_t eventId, int32_t idx) const; // a new empty row without one
    int32_t GetOpenRecoveryNum(int32_t eventId) const;
    int32_t GetRecoverydBgId(int32_t eventId) const; // of the highest priority that is open; 0: none
};
}
