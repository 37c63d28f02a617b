#pragma once
// The lines that a war's quest board shows: what opens, closes or drops more. Their look can change with time.
#include "game/masterdata/master_table.h"

namespace game {
struct BoardMessageEntity : DataEntityBase {
    enum class ReferenceType : int32_t { MESSAGE_CLOSE = 1, QUEST_OPEN, QUEST_CLOSE, EVENT_CLOSE, DAILY_DROP_UP };
    struct Offset : Record {
        float x = 0, y = 0, z = 0;
        REFLECTED(Offset)
    };
    struct TimeData : Record { // the look from a time on
        int64_t startTime = 0;
        std::string color; // as in HTML
        int32_t imgId = 0, sideSizeOffset = 0;
        Ref<Offset> frameOffset;
        bool isFrameBg = false;
        REFLECTED(TimeData)
    };
    int32_t id = 0, warId = 0;
    int32_t priority = 0; // higher ones first
    int32_t referenceType = 0, referenceId = 0;
    std::string message; // a format text: {0} is what the reference gives
    List<Ref<TimeData>> script;
    int64_t openedAt = 0, closedAt = 0; // neither end belongs to it; without an end it is never open

    Key getPrimarykey() const override { return key(id, warId); }
    const List<Ref<TimeData>>& GetScriptData() const { return script; }
    Ref<TimeData> GetScriptDataCondCheck(int64_t now) const; // the first look before any has started
    REFLECTED(BoardMessageEntity)
};

class BoardMessageMaster : public MasterTable<BoardMessageEntity> {
public:
    List<Ref<BoardMessageEntity>> GetData(int32_t warId) const;
    List<Ref<BoardMessageEntity>> GetDataCondCheck(int32_t warId, int64_t now) const; // released and open
};
}
