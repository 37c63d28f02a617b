#include "game/masterdata/tables/event/event_bulletin_board.h"
#include "game/common/conditions/cond_type.h"
#include "game/common/conditions/condition_groups.h"
#include "game/masterdata/data_manager.h"

namespace game {
REFLECT(EventBulletinBoardEntity, id, eventId, message)
TABLE(EventBulletinBoardMaster)
REFLECT(EventBulletinBoardReleaseEntity, bulletinBoardId, condType, condTargetId, condNum, condGroup)
TABLE(EventBulletinBoardReleaseMaster)

List<std::string> EventBulletinBoardMaster::GetAvailableMessages(int32_t eventId) const {
    List<std::string> messages;
    for (auto& row : rows()) {
        if (row.eventId != eventId) continue;
        messages.own();
        if (DataManager::getMasterData<EventBulletinBoardReleaseMaster>().IsOpen(row.id)) messages.add(row.message);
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
