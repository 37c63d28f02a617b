#pragma once
// Backgrounds and music that the player's room has for a time.
#include "game/masterdata/master_table.h"

namespace game {
struct MyRoomAddEntity : DataEntityBase {
    enum class OverwriteType : int32_t { BG_IMAGE = 1, BGM = 2 };
    int32_t id = 0, type = 0;
    int32_t priority = 0; // the highest whose condition holds counts
    int32_t overwriteId = 0, condType = 0, condValue = 0, condValue2 = 0;
    int64_t startedAt = 0, endedAt = 0; // both ends belong to it

    Key getPrimarykey() const override { return key(id, type, priority); }
    REFLECTED(MyRoomAddEntity)
};

class MyRoomAddMaster : public MasterTable<MyRoomAddEntity> {
public:
    List<Ref<MyRoomAddEntity>> GetEnableEntityList(int32_t type) const; // those of now
    // What applies now, or else what an open event sets; 0: the room's own.
    int32_t GetChangeMyRoomBgId() const;
    int32_t GetChangeMyRoomBgm() const;
};
}
