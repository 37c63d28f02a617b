#pragma once
// Servants that visit for an event, with the names that they bear meanwhile.
#include "game/common/kinds/kind.h"
#include "game/masterdata/row_index.h"

namespace game {
struct EventServantEntity : DataEntityBase {
    enum class TYPE : int32_t { NONE, JOIN, COND_JOIN };                // the last one joins on a condition
    static constexpr const char* NAME_RELEASE_COND = "nameReleaseCond"; // from then on the names no longer hold
    int32_t eventId = 0, svtId = 0, type = 0;
    std::string joinMessage, getMessage, leaveMessage, name, battleName;
    Value script;
    int64_t startedAt = 0, endedAt = 0;
    int32_t common_release_id = 0;

    Key getPrimarykey() const override { return key(eventId, svtId); }
    int32_t getEventId() const { return eventId; }
    int32_t getServantId() const { return svtId; }
    bool GetIsCondClear(std::string_view name) const; // the release that the script names is open
    bool TryGetName(std::string& eventName) const;
    bool TryGetBattleName(std::string& eventName) const;
    std::string getEndTimeStr() const;
    REFLECTED(EventServantEntity)

private:
    bool tryGet(const std::string& eventName, std::string& result) const;
};
class EventServantMaster : public MasterTable<EventServantEntity> {
public:
    Ref<EventServantEntity> getEntity(int32_t svtId) const;
    Ref<EventServantEntity> getEntity(int32_t eventId, int32_t svtId) const { return getEntityFromId(eventId, svtId); }
    const RowIndex<EventServantEntity>::Rows& GetEntities(int32_t svtId) const { return byServant_.of(*this, svtId); }

private:
    RowIndex<EventServantEntity> byServant_{[](auto& row) { return int64_t(row.svtId); }};
};
}
