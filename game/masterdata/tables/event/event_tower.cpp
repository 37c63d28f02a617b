/*
 * Looks up the towers, floor rewards and conquest rewards of an event by going through the rows of
 * each table. Towers come sorted by towerId and floor rewards by floor, while conquest rewards are
 * not sorted here. The rewards of one tower are cut out of the event's sorted list.
 */
#include "game/masterdata/tables/event/event_tower.h"
#include "game/masterdata/select_rows.h"

namespace game {
REFLECT(EventTowerEntity, eventId, towerId, name, topFloor, floorLabel, openEffectId, flag)
TABLE(EventTowerMaster, "mstEventTower")
REFLECT(EventTowerRewardEntity, eventId, towerId, floor, giftId, iconId, presentMessageId, boardMessage, boardImageId)
TABLE(EventTowerRewardMaster, "mstEventTowerReward")
REFLECT(EventConquestRewardEntity, eventId, questId, objectType, objectId, objectNum)
TABLE(EventConquestRewardMaster, "mstEventConquestReward")

std::vector<Ref<EventTowerEntity>> EventTowerMaster::GetDatas(int32_t eventId) const {
    auto towers = selectRows(*this, [&](auto& row) { return row.eventId == eventId; });
    sortRows(towers, &EventTowerEntity::towerId);
    return towers;
}

EventTowerRewardMaster::Rows EventTowerRewardMaster::GetTowerRewardAllEntityList(int32_t eventId) const {
    auto rewards = selectRows(*this, [&](auto& row) { return row.eventId == eventId; });
    // Rows of different towers are mixed here, since only the floor is compared.
    sortRows(rewards, &EventTowerRewardEntity::floor);
    return rewards;
}

EventTowerRewardMaster::Rows EventTowerRewardMaster::GetTowerRewardEntityList(int32_t eventId, int32_t towerId) const {
    auto rewards = GetTowerRewardAllEntityList(eventId);
    // Removing rows keeps the others in order, so the result is still sorted by floor and needs no
    // second sort.
    std::erase_if(rewards, [&](auto& row) { return row->towerId != towerId; });
    return rewards;
}

std::vector<Ref<EventConquestRewardEntity>> EventConquestRewardMaster::getList(int32_t eventId) const {
    return selectRows(*this, [&](auto& row) { return row.eventId == eventId; });
}
}
