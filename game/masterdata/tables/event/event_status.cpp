/*
 * Turns the state number kept in the player's event row into a state row, and finds which quests
 * belong to a state. Quests are ranked by a priority that can depend on whether the player cleared
 * them, so the same tables can give another order after a clear. The mismatch list builds on that
 * order and on which quests are playable now.
 */
#include "game/masterdata/tables/event/event_status.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/script.h"
#include "game/quest/quest_check.h"
#include "game/userdata/conditions/cond_type.h"
#include "game/userdata/user_event.h"

namespace game {
REFLECT(EventStatusEntity, eventId, statusId, status)
TABLE(EventStatusMaster, "mstEventStatus")
REFLECT(EventStatusQuestEntity, eventId, statusId, priority, questId, script)
TABLE(EventStatusQuestMaster, "mstEventStatusQuest")

int32_t EventStatusEntity::GetDay() const {
    // Day n sits in bit n + 1, above the scenario and night bits. A status of 34 is 32 + 2, so bit
    // 5 is set and the result is 4. With several day bits the lowest day wins.
    for (int32_t day = 1; day <= 7; ++day) {
        if (status >> (day + 1) & 1) return day;
    }
    return 0;
}

Ref<EventStatusEntity> EventStatusMaster::getNowEntity(int32_t eventId) const {
    auto player = table<UserEventMaster>().getEntityFromIdNull(userId(), eventId);
    bool isStatus = player && player->flag == int32_t(player->flag); // such events keep the status there
    return isStatus ? getEntityFromId(eventId, int32_t(player->flag)) : nullptr;
}

int32_t EventStatusQuestEntity::getPriority() const {
    bool isOther = script::has(script, "notClearPriority") && !CondType::IsQuestClear(questId);
    return isOther ? script::number(script, "notClearPriority") : priority;
}

EventStatusQuestMaster::Rows EventStatusQuestMaster::getEntityFromId(int32_t eventId, int32_t statusId) const {
    Rows quests;
    for (auto& row : rows()) {
        if (row.eventId == eventId && row.statusId == statusId) quests.push_back(&row);
    }
    std::ranges::stable_sort(quests, std::greater(), [](auto& row) { return row->getPriority(); });
    return quests;
}

static bool isPlayable(const EventStatusQuestEntity& row) {
    return clsQuestCheck::Instance().CheckQuestPlayableNow(row.questId);
}

List<int32_t> EventStatusQuestMaster::getMismatchQuestList(int32_t eventId, int32_t statusId) const {
    List<int32_t> others;
    others.own();
    auto quests = getEntityFromId(eventId, statusId);
    // The rows come highest priority first, so the first playable one sets the priority in force.
    // With none playable, or a negative priority, the list stays empty.
    auto current = std::ranges::find_if(quests, [](auto& row) { return isPlayable(*row); });
    if (current == quests.end() || (*current)->getPriority() < 0) return others;
    auto inForce = (*current)->getPriority();
    for (auto& row : quests) {
        if (row->priority != inForce) others.add(row->questId);
    }
    return others;
}
}
