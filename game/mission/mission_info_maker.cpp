/*
 * Works out from condition rows how far a mission has come, and turns that into a status, texts
 * and a progress number. The level comes first: GetProgStatus maps it to a status with the help of
 * the player's records, and GetConditionMessageType names the level whose conditions supply the
 * texts. Nothing is kept between calls, so callers must pass the same level and time flag along
 * the chain to get answers that agree.
 */
#include "game/mission/mission_info_maker.h"
#include "game/common/format_text.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/event/event_mission.h"
#include "game/userdata/conditions/cond_type.h"
#include "game/userdata/user_event_mission.h"
#include "game/userdata/user_mission_records.h"

namespace game {
using Maker = MissionInfoMaker;

// Walks the rows level by level and stops at the first level not reached, so rows of one level
// must stand together in ascending order. Within a group all conditions must hold, and one full
// group is enough: group 1 with true and false plus group 2 with true reaches the level. A mission
// without conditions counts as cleared.
Maker::Level Maker::GetMissionProgressType(int32_t eventId, int32_t missionId, bool isNowMission,
                                           bool ignoreStartCondition) {
    auto conditions = table<EventMissionConditionMaster>().getMissionCondList(eventId, missionId); // by level
    if (conditions.empty()) return Level::CLEAR;
    bool hasClear = false;
    for (size_t i = 0; i < conditions.size();) {
        auto level = conditions[i]->missionProgressType;
        std::map<int32_t, bool> groups; // whether all conditions of each are met
        for (; i < conditions.size() && conditions[i]->missionProgressType == level; ++i) {
            // A group starts as met only when first seen; later rows find the stored value, so one
            // failure sticks.
            auto& isMet = groups.try_emplace(conditions[i]->condGroup, true).first->second;
            isMet = isMet && conditions[i]->getMissionProgress();
        }
        hasClear |= Level::CLEAR == level;
        // Once the mission's time is not now, an ignored start condition cannot hold the walk
        // back, and the clear conditions still get their say.
        if (Level::START == level && ignoreStartCondition && !isNowMission) continue;
        bool isReached = std::ranges::any_of(groups, [](auto& group) { return group.second; });
        // Steps back by enum value, so the numeric order of the levels matters. An unmet ACHIEVE
        // level does not lower the result.
        if (!isReached && Level::ACHIEVE != level) return Level(level - 1);
    }
    // Without any row of the CLEAR level the mission can never count as cleared, even when all
    // else is met.
    return hasClear ? Level::CLEAR : Level::NONE;
}
Maker::ProgStatus Maker::GetProgStatus(int32_t eventId, int32_t missionId, Level progressType, bool isNowMission) {
    switch (progressType) {
    case Level::CLEAR:
        for (auto& row : table<UserEventMissionMaster>().getUserEventMissionList(eventId)) {
            if (row->missionId == missionId) return row->isClearMission() ? ProgStatus::CLEAR : ProgStatus::ACHIVE;
        }
        // No record of the player's yet: the conditions are met, so the reward is taken to be
        // waiting.
        return ProgStatus::CLEAR;
    case Level::START: return isNowMission ? ProgStatus::PROGRESS : ProgStatus::END;
    case Level::OPEN_CONDITION: return ProgStatus::NOSTART;
    default: return ProgStatus::LOCK;
    }
}
Maker::ProgStatus Maker::GetProgStatus(const EventMissionEntity& mission) {
    bool isNow = mission.isNowMission();
    auto level = GetMissionProgressType(mission.missionTargetId, mission.id, isNow, mission.IsIgnoreStartCondition());
    return GetProgStatus(mission.missionTargetId, mission.id, level, isNow);
}
// A cleared mission has no further text to move on to and keeps that of its goal.
Maker::Level Maker::GetConditionMessageType(Level progressType) {
    switch (progressType) {
    case Level::OPEN_CONDITION: return Level::START;
    case Level::START:
    case Level::CLEAR: return Level::CLEAR;
    default: return Level::OPEN_CONDITION;
    }
}

// ---- texts
static Ref<EventMissionConditionEntity> first(const Maker::Conditions& conditions) { // by priority
    // The greatest priority wins, and the earlier row on a tie. An empty list gives null, which
    // the callers turn into an empty text.
    auto row = std::ranges::max_element(conditions, {}, [](auto& row) { return row->priority; });
    return row == conditions.end() ? nullptr : *row;
}
std::string Maker::GetConditionMessage(const Conditions& conditions) {
    auto row = first(conditions);
    return row ? row->conditionMessage : "";
}
std::string Maker::GetClosedMessage(const Conditions& conditions) {
    auto row = first(conditions);
    return row ? row->closedMessage : "";
}
std::string Maker::GetProgressText(const Conditions& conditions, ProgStatus status, int64_t& progress,
                                   int64_t& target) {
    // Reset before the early return, so that GetProgressValue gets a target of 0 and answers 0.
    progress = target = 0;
    if (conditions.empty() || status == ProgStatus::LOCK || status == ProgStatus::NOSTART) return {};
    for (auto& row : conditions) {
        bool isDate = row->isKind(CondType::Kind::DATE);
        progress += isDate ? row->getProgressNumByDateType() : row->getProgressNum();
        // A date condition weighs one, whatever its targetNum. A row at 2 of 5 and a date row that
        // yields 1 add up to 3/6.
        target += isDate ? 1 : row->targetNum;
    }
    return formatText("{0:N0}/{1:N0}", progress, target);
}
float Maker::GetProgressValue(ProgStatus status, int64_t progress, int64_t target) {
    if (status == ProgStatus::LOCK || status == ProgStatus::NOSTART || target <= 0) return 0;
    return float(progress) / float(target);
}
bool Maker::GetIsShowNew(int32_t missionId, ProgStatus status) {
    // Asked last on purpose: the call is skipped for missions in any other status, so they are
    // never handed to the manager.
    return (status == ProgStatus::PROGRESS || status == ProgStatus::CLEAR) &&
           UserMissionNewManager::SetIsNewMissionInfo(missionId);
}
}
