/*
 * Finds the steps that play when a mission reaches a level, and the details of what missions
 * count. The lookups filter the whole table, and those meant for playing also sort by id. What
 * vals holds depends on the type of the step, so getValID and getValMessage check that type before
 * they read the first entry.
 */
#include "game/masterdata/tables/event/event_mission_action.h"
#include "game/masterdata/script.h"
#include "game/masterdata/select_rows.h"

namespace game {
using Type = ActionType::Type;
REFLECT(EventMissionActionEntity, missionId, missionProgressType, id, missionActionType, vals, optionId)
TABLE(EventMissionActionMaster, "mstEventMissionAction")
REFLECT(EventMissionCondDetailEntity, id, missionTargetId, missionCondType, logicType, targetIds, addTargetIds,
        targetQuestIndividualities, conditionLinkType, targetEventIds)
TABLE(EventMissionCondDetailMaster, "mstEventMissionConditionDetail")

int32_t EventMissionActionEntity::getValID() const {
    if (Type(missionActionType) != Type::SCROLL_MISSION || vals.isEmpty()) return -1;
    // A first entry that is no number gives -1 as well.
    return script::readNumber(vals[0]).value_or(-1);
}

std::string EventMissionActionEntity::getValMessage() const {
    bool hasMessage = Type(missionActionType) == Type::TALK || Type(missionActionType) == Type::SYSTEM_WINDOW;
    return hasMessage && !vals.isEmpty() ? vals[0] : "";
}

// The type of the step isn't checked, so the caller has to ask only steps whose vals are voices.
List<std::string> EventMissionActionEntity::getVoiceIds() const { return vals.isEmpty() ? List<std::string>() : vals; }

EventMissionActionMaster::Rows
EventMissionActionMaster::getEntityListFromIdProgressTypeAndActionType(int32_t missionID, int32_t progressType,
                                                                       int32_t actionType) const {
    return selectRows(*this, [&](auto& row) {
        return row.missionId == missionID && row.missionProgressType == progressType &&
               row.missionActionType == actionType;
    });
}

EventMissionActionMaster::Row
EventMissionActionMaster::getEntityFromIdProgressTypeAndActionType(int32_t missionID, int32_t progressType,
                                                                   int32_t actionType) const {
    // The steps aren't sorted here, so with several matches the first one found is taken, which
    // need not have the lowest id.
    auto steps = getEntityListFromIdProgressTypeAndActionType(missionID, progressType, actionType);
    return steps.empty() ? nullptr : steps[0];
}

EventMissionActionMaster::Rows EventMissionActionMaster::getEntityListFromIDnType(int32_t missionID,
                                                                                  int32_t progressType) const {
    auto steps = selectRows(
        *this, [&](auto& row) { return row.missionId == missionID && row.missionProgressType == progressType; });
    // Steps play by rising id, and the filter alone doesn't promise that order.
    sortRows(steps, &EventMissionActionEntity::id);
    return steps;
}

EventMissionActionMaster::Rows EventMissionActionMaster::getSafeActionListFromIDnType(int32_t missionID,
                                                                                      int32_t progressType) const {
    auto steps = getEntityListFromIDnType(missionID, progressType);
    // Erasing keeps the order of the rest, so no second sort is needed.
    std::erase_if(steps, [](auto& step) { return !step->isSafeType(); });
    return steps;
}

std::vector<Ref<EventMissionCondDetailEntity>>
EventMissionCondDetailMaster::getEntitiesFromMissionTargetId(int32_t missionTargetId) const {
    // The rows come unsorted; a target without details gives an empty list.
    return selectRows(*this, [&](auto& row) { return row.missionTargetId == missionTargetId; });
}
}
