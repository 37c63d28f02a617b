#pragma once
// Servants that are tired in an event, and the places where they recover.
//
// All copies of a servant tire together; the recovery places hold single copies. A servant is told as tired until the
// server says otherwise: callers compare the time themselves.
#include "engine/core/list.h"
#include "game/masterdata/master_table.h"

namespace game {
struct EventServantFatigueInfo : Record {
    int32_t svtId = 0;
    int64_t recoveryAt = 0;
    REFLECTED(EventServantFatigueInfo)
};

struct UserEventServantFatigueEntity : DataEntityBase {
    int32_t eventId = 0;
    List<int64_t> recoveryUserSvtIds;
    Value recoveryUserSvtDic; // owned servants by place, "1" and up; 0 for an empty place
    List<Ref<EventServantFatigueInfo>> fatigueSvts;
    Key getPrimarykey() const override { return key(eventId); }
    const EventServantFatigueInfo* fatigueOf(int32_t svtId) const;
    REFLECTED(UserEventServantFatigueEntity)
};
class UserEventServantFatigueMaster : public PlayerTable<UserEventServantFatigueEntity> {
public:
    // True for a tired servant. `isRecover`: one of its copies is in a recovery place, tired or not.
    bool GetFatigueInfo(int64_t& recoverAt, bool& isRecover, int32_t eventId, int32_t svtId) const;
    bool IsRecoverUserServant(int32_t eventId, int64_t userSvtId) const;
    List<int64_t> GetRecoverySvtIdList(int32_t eventId) const; // at least one entry an open place; may be absent
    std::optional<engine::Dict<int32_t, int64_t>> GetRecoveryUserSvtDic(int32_t eventId) const;
    int64_t GetFatigueAllRecoverTime() const; // seconds until all in the recovery places are well
};
}
