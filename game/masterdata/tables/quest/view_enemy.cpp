/*
 * Answers what a quest's preview shows about an enemy: its name, whether its icon is a special
 * one, and which sorts of missions want it. The mission check combines the mission's row, the
 * user's progress and the event that the quest belongs to.
 */
#include "game/masterdata/tables/quest/view_enemy.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/event/event_mission.h"
#include "game/masterdata/tables/event/event_mission_action.h"
#include "game/masterdata/tables/event/event_mission_condition.h"
#include "game/masterdata/tables/quest/quest_group.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/userdata/user_event_mission.h"

namespace game {
REFLECT(ViewEnemyEntity, questId, enemyId, name, classId, svtId, limitCount, iconId, displayType, missionIds)
TABLE(ViewEnemyMaster, "mstViewEnemy")
REFLECT(ViewQuestEnemyInfoEntity, questId, enemyNum)
TABLE(ViewQuestEnemyInfoMaster, "mstViewQuestEnemyInfo")
REFLECT(ViewQuestInfoEntity, questId, dropSvtNum, dropItemNum)
TABLE(ViewQuestInfoMaster, "mstViewQuestInfo")

bool ViewEnemyEntity::IsIconIdUnique() const {
    // The usual icon id is built from the servant and its limit count. Limit counts above 9 give
    // false whatever the icon is.
    return limitCount <= 9 && iconId != svtId * SVT_ID_TO_ICON_ID + limitCount;
}

std::string ViewEnemyEntity::getBattleName() const {
    // "NONE" marks an enemy without a name of its own. If its servant has no row either, the name
    // is empty.
    if (name != "NONE") return name;
    auto servant = table<ServantMaster>().getEntityFromId(svtId);
    return servant ? servant->getBattleName(false, -1) : "";
}

bool ViewEnemyEntity::isMissionGoing(int32_t missionId) {
    using Level = MissionProgressType::Type;
    auto player = table<UserEventMissionMaster>().getEntityFromId(userId(), missionId);
    // Without a progress row for the user, the mission's conditions decide instead.
    if (!player) return table<EventMissionConditionMaster>().IsMissionRunning(missionId);
    return player->missionProgressType >= int32_t(Level::START) && player->missionProgressType < int32_t(Level::CLEAR);
}

// Whether quests of the event count for everything that the mission counts.
static bool countsInEvent(const EventMissionEntity& mission, int32_t eventId) {
    auto& details = table<EventMissionCondDetailMaster>();
    // all_of is true for no elements, so a mission without details counts in any event, as does a
    // detail that lists no events.
    return std::ranges::all_of(details.getEntitiesFromMissionTargetId(mission.missionTargetId), [&](auto& detail) {
        auto& events = detail->targetEventIds;
        return events.isEmpty() || std::ranges::find(events, eventId) != events.end();
    });
}

void ViewEnemyEntity::IsMissionTarget(bool& evMission, bool& mstMission, bool& lmtMission, int32_t quest) const {
    // Cleared first, so an enemy without missions leaves all three false.
    evMission = mstMission = lmtMission = false;
    auto eventId = table<QuestGroupMaster>().GetEventId(quest);
    // The server can switch off the event check with this flag.
    bool asksForEvent = !DataManager::ServerControlHasFlag(DataManager::ServerControlFlag::TYPE_CLOSE_FIX_CODE_MISSION);
    for (int32_t id : orEmpty(missionIds)) {
        auto mission = table<EventMissionMaster>().getEntityFromId(id);
        if (!mission || MissionType::Type::NONE == mission->type) continue;
        bool isLimited = MissionType::Type::LIMITED == mission->type;
        auto& result = isLimited ? lmtMission : mission->IsMasterMission() ? mstMission : evMission;
        bool isKnown = mission->IsMasterMission() ? mstMission : evMission;
        if (!isKnown && mission->isNowMission() && isMissionGoing(id)) result = true;
        // This drops the flags of earlier missions as well, so the order of the ids matters: for a
        // mission 5 outside the quest's event and a running master mission 2, {2, 5} ends with no
        // flag and {5, 2} with the master flag.
        if (asksForEvent && !countsInEvent(*mission, eventId)) evMission = mstMission = lmtMission = false;
        // Once both are up, later ids are not looked at and cannot take them down.
        if (mstMission && evMission) return;
    }
}
}
