#pragma once
// Stories that an event tells by itself, once each: when the player enters its map, and after races.
#include "game/common/kinds/kind.h"
#include "game/masterdata/master_table.h"

namespace game {
struct EventScriptEntity : DataEntityBase {
    enum class PlayType : int32_t { RACE_WIN = 1, RACE_RESULT, RACE_TOTAL_RESULT };
    int32_t eventId = 0;
    int32_t flagId = 0; // marks it as played
    int32_t priority = 0, playType = 0;
    List<int64_t> scriptIds; // after a won race one for each group
    int32_t targetId = 0;    // a race's event and term in one number
    int32_t args = 0;        // the rank
    Key getPrimarykey() const override { return key(eventId, flagId); }
    int32_t getType() const { return playType; }
    REFLECTED(EventScriptEntity)
};
class EventScriptMaster : public MasterTable<EventScriptEntity> {
public:
    using Row = Ref<EventScriptEntity>;
    using PlayType = EventScriptEntity::PlayType;
    std::vector<Row> GetAvailable(int32_t eventId) const; // to play now, in this order
    Row getRaceResultEntity(PlayType playType, int32_t eventId, int32_t termId, int32_t rank) const;
    Row getRaceResultEntity(int64_t scriptId) const;
    Row getRaceResultEntity(PlayType playType, int64_t scriptId) const;
    int32_t getRaceTermIdEntity(int32_t eventId) const; // whose result comes next; the last one after all
    bool IsRaceResultFlagged(int32_t eventId, int32_t termId) const;
};

struct EventScriptReleaseEntity : DataEntityBase {
    int32_t eventId = 0, flagId = 0;
    int32_t type = 0; // a CondType::Kind
    int32_t targetId = 0, value = 0;
    Key getPrimarykey() const override { return key(eventId, flagId, type, targetId); }
    bool isAvailable() const;
    int32_t GetCondType() const { return type; }
    REFLECTED(EventScriptReleaseEntity)
};
class EventScriptReleaseMaster : public MasterTable<EventScriptReleaseEntity> {
public:
    bool isAvailable(int32_t eventId, int32_t flag) const; // a story without conditions never plays by itself
};
}
