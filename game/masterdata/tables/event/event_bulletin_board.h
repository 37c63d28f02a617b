/*
 * Splits each message from the conditions that release it: one message can have several condition
 * rows, tied to it by bulletinBoardId.
 */
#pragma once
// The lines that run over an event's board.
#include "game/masterdata/master_table.h"

namespace game {
struct EventBulletinBoardEntity : DataEntityBase {
    int32_t id = 0, eventId = 0;
    std::string message;
    Key getPrimarykey() const override { return key(id); }
    REFLECTED(EventBulletinBoardEntity)
};
class EventBulletinBoardMaster : public MasterTable<EventBulletinBoardEntity> {
public:
    List<std::string> GetAvailableMessages(int32_t eventId) const; // absent for an event without a board
};

struct EventBulletinBoardReleaseEntity : DataEntityBase {
    int32_t bulletinBoardId = 0;
    int32_t condType = 0; // a CondType::Kind
    int32_t condTargetId = 0, condNum = 0, condGroup = 0;
    // Leaves out condNum and condGroup, so two conditions of one message with the same type and
    // target share a key, even if they ask for different numbers or stand in different groups.
    Key getPrimarykey() const override { return key(bulletinBoardId, condType, condTargetId); }
    REFLECTED(EventBulletinBoardReleaseEntity)
};
class EventBulletinBoardReleaseMaster : public MasterTable<EventBulletinBoardReleaseEntity> {
public:
    bool IsOpen(int32_t messageId) const;
};
}
