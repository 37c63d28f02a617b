/*
 * Collects the messages of an event whose release conditions hold. The message table picks the
 * rows by event and asks the release table about each one, which gathers that message's conditions
 * and leaves it to holdsAnyGroup to combine them.
 */
#include "game/masterdata/tables/event/event_bulletin_board.h"
#include "game/common/helpers/condition_groups.h"
#include "game/masterdata/data_manager.h"
#include "game/userdata/conditions/cond_type.h"

namespace game {
REFLECT(EventBulletinBoardEntity, id, eventId, message)
TABLE(EventBulletinBoardMaster, "mstEventBulletinBoard")
REFLECT(EventBulletinBoardReleaseEntity, bulletinBoardId, condType, condTargetId, condNum, condGroup)
TABLE(EventBulletinBoardReleaseMaster, "mstEventBulletinBoardRelease")

List<std::string> EventBulletinBoardMaster::GetAvailableMessages(int32_t eventId) const {
    List<std::string> messages;
    for (auto& row : rows()) {
        if (row.eventId != eventId) continue;
        // Done before the release check, so that an event whose messages are all still locked
        // gives an empty list, while one without rows gives an absent list.
        messages.own();
        if (table<EventBulletinBoardReleaseMaster>().IsOpen(row.id)) messages.add(row.message);
    }
    return messages;
}

bool EventBulletinBoardReleaseMaster::IsOpen(int32_t messageId) const {
    std::vector<EventBulletinBoardReleaseEntity*> conditions;
    for (auto& row : rows()) {
        if (row.bulletinBoardId == messageId) conditions.push_back(&row);
    }
    return holdsAnyGroup(conditions,
                         [](auto& row) { return CondType::IsOpen(row.condType, row.condTargetId, row.condNum); });
}
}
