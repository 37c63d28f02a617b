#pragma once
// What the player must have done before a line shows on the quest board.
#include "game/masterdata/master_table.h"

namespace game {
struct BoardMessageReleaseEntity : DataEntityBase {
    int32_t messageId = 0, condType = 0, condTargetId = 0, condNum = 0, condGroup = 0;

    Key getPrimarykey() const override { return key(messageId, condType, condTargetId); }
    REFLECTED(BoardMessageReleaseEntity)
};

class BoardMessageReleaseMaster : public MasterTable<BoardMessageReleaseEntity> {
public:
    // All conditions of one group must hold, of any group. A line without conditions is released.
    bool IsOpen(int32_t messageId) const;
};
}
