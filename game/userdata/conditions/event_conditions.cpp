// Conditions on events, their bosses and races, and on missions.
#include "game/common/signed_in.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/event/box_gacha.h"
#include "game/masterdata/tables/event/event.h"
#include "game/masterdata/tables/event/event_point.h"
#include "game/masterdata/tables/event/event_race.h"
#include "game/masterdata/tables/event/event_raid.h"
#include "game/masterdata/tables/event/event_script.h"
#include "game/masterdata/tables/event/event_status.h"
#include "game/masterdata/tables/servant/servant_comment.h"
#include "game/userdata/conditions/cond_type.h"
#include "game/userdata/event_reward_save_data.h"
#include "game/userdata/user_event.h"
#include "game/userdata/user_event_mission.h"
#include <algorithm>

namespace game {

// ---- events
static Ref<UserEventEntity> partIn(int32_t eventId) {
    return table<UserEventMaster>().getEntityFromId(userId(), eventId);
}

bool CondType::IsEvent(int32_t condId) {
    auto event = table<EventMaster>().getEntityFromId(condId);
    return event && event->IsOpen(true);
}
bool CondType::IsEventEnd(int32_t eventId) {
    // An id below 1 names no event, and a condition that waits for no event is met. An id that is
    // set but has no row is not.
    if (eventId < 1) return true;
    auto event = table<EventMaster>().getEntityFromId(eventId);
    // The end itself already counts as over. Only endedAt matters here, so an event can be over by
    // this check while IsEvent still finds it open until finishedAt.
    return event && serverTime() >= event->endedAt;
}
bool CondType::IsEventStatus(int32_t eventId, int64_t flagId) {
    auto flags = GetEventFlag(eventId); // such events keep the number of their state there
    // The flags are 64 bits wide, the state's number 32. Comparing them with their own narrowed
    // copy keeps a larger value from being cut down to some other state: 5000000000 would turn
    // into 705032704, so no look-up is made and the condition isn't met.
    auto state =
        flags == int32_t(flags) ? table<EventStatusMaster>().getEntityFromId(eventId, int32_t(flags)) : nullptr;
    // The shift binds tighter than the &, so one bit is read: a status of 4 is binary 100, which
    // meets flag 2 but not flag 3. The mask keeps the shift within 0 to 31.
    return state && state->status >> (flagId & 31) & 1;
}
// The event passed in goes unused and has no name for that reason; the voice entry on the rewards
// screen brings its own.
bool CondType::IsVoicePlayCount(int32_t, int32_t count) {
    auto& said = EventRewardSaveData::NowEventVoicePlayEntity;
    if (!said) return true; // only the screen of an event's rewards counts its voices
    // Has to come before the comparison, which reads the count from the shared
    // EventVoicePlayCount.
    EventRewardSaveData::LoadEventVoicePlayCount(said->eventId, said->slot, said->idx, said->guideImageId);
    return EventRewardSaveData::EventVoicePlayCount >= count;
}
bool CondType::IsUserEventStatus(int32_t eventId, int32_t flag) {
    // The range is checked first, so getEventFlag is asked only about numbers up to the last type
    // named here. A type added after VIEW_OPENING_MOVIE is never met until this bound moves.
    return flag >= 0 && flag <= int32_t(EventStatus::Type::VIEW_OPENING_MOVIE) && partIn(eventId)->getEventFlag(flag);
}
bool CondType::IsEventScriptFlagChecked(int32_t eventId, int32_t flagId) {
    return partIn(eventId)->getScriptFlag(flagId);
}
int64_t CondType::GetEventValue(int32_t eventId) { return partIn(eventId)->value; }
int64_t CondType::GetEventFlag(int32_t eventId) { return partIn(eventId)->flag; }

// Counts only the points outside the groups. With 30 there and 5 in a group, 31 isn't reached,
// although the total is 35.
bool CondType::IsEventPoint(int32_t eventId, int64_t evPoint) {
    return UserEventPointMaster::GetEventPointNoGroup(eventId) >= evPoint;
}
// The quotient gives the event, but the group is the whole number, not the remainder: 705 is group
// 705 of event 7.
int64_t CondType::GetEventGroupPoint(int32_t target) { // groups are numbered with their event's number in front
    return table<UserEventPointMaster>().GetPoint(userId(), target / EVENT_POINT_DEVIDER, target);
}
int64_t CondType::GetEventTotalPoint(int32_t eventId) {
    return table<UserEventPointMaster>().GetEventPointTotal(userId(), eventId);
}
// A period and its event in one number; so are a race's term and event.
bool CondType::IsEventPointGroupWin(int32_t evGroupId, int32_t condVal) {
    return table<TotalEventPointMaster>().IsGroupWin(evGroupId / EVENT_POINT_DEVIDER, evGroupId % EVENT_POINT_DEVIDER,
                                                     condVal);
}
// Adds up the groups of one period: with 60 and 40 points in period 1 of event 7, target 701
// reaches 100 but not 101.
bool CondType::IsEventNormaPointClear(int32_t evGroupId, int64_t condVal) {
    return table<TotalEventPointMaster>().GetPeriodTotalPoint(evGroupId / EVENT_POINT_DEVIDER,
                                                              evGroupId % EVENT_POINT_DEVIDER) >= condVal;
}
bool CondType::IsAllUserBoxGachaCount(int32_t boxgachaId, int64_t count) {
    return table<TotalBoxGachaMaster>().GetTotalCount(boxgachaId) >= count;
}

// ---- bosses
static bool isDefeated(const EventRaidEntity& raid) {
    // Damage is totalled in a row without a player in its key, and before there is such a row the
    // boss counts as undefeated. Damage equal to maxHp is enough to defeat it.
    auto total = raid.getTotalEventRaidEntity();
    return total && total->totalDamage >= raid.maxHp;
}
bool CondType::checkCondTypeRaidAlive(int32_t targetId, int32_t condValue, bool alive) {
    auto raid = table<EventRaidMaster>().getEntityFromId(targetId, condValue);
    // A boss without a total row is neither alive nor dead, so both questions get false. Otherwise
    // the != lets one line serve both: defeated and alive = false is met, defeated and alive =
    // true is not.
    return raid && raid->getTotalEventRaidEntity() && isDefeated(*raid) != alive;
}
bool CondType::checkCondTypeRaidGroupAlive(int32_t targetId, int32_t condValue, bool alive) {
    auto raids = orEmpty(table<EventRaidMaster>().GetEventRaidEntityArray(targetId, condValue));
    // A group is alive while at least one of its bosses stands. Unlike in the single check, a boss
    // without a total row keeps its group alive, and an empty group counts as defeated because
    // all_of is true for an empty list.
    return std::ranges::all_of(raids, [](auto& raid) { return isDefeated(*raid); }) != alive;
}

// ---- races and board games
bool CondType::IsEventGroupPointRatioInTerm(int32_t eventTerm, int32_t rate) {
    return table<EventRaceMaster>().IsReachedPointRateInTerm(eventTerm / EVENT_RACE_DEVIDER,
                                                             eventTerm % EVENT_RACE_DEVIDER, rate);
}
bool CondType::IsEventGroupRankInTerm(int32_t eventTerm, int32_t rank) {
    // A rank is taken once that many teams have arrived by the server's time: with one team in,
    // rank 1 is met and rank 2 isn't.
    return table<EventRaceMaster>().GetGoaledTeamCount(eventTerm / EVENT_RACE_DEVIDER, eventTerm % EVENT_RACE_DEVIDER,
                                                       serverTime()) >= rank;
}
// Scripts belong to ranks, not groups, so the group's place is found first. The list starts at 0
// and ranks at 1, hence the + 1. The times are only there because GetRankDatas asks for a list to
// put them in.
bool CondType::IsEventRaceGoalScriptPlayed(int32_t eventId, int32_t termId, int32_t groupId) {
    List<int64_t> times;
    auto ranked = orEmpty(table<EventRaceResultMaster>().GetRankDatas(eventId, termId, times));
    auto place = std::ranges::find(ranked, groupId);
    return place != ranked.end() && IsEventRaceRankedScriptPlayed(eventId, termId, int32_t(place - ranked.begin()) + 1);
}
bool CondType::IsEventRaceRankedScriptPlayed(int32_t eventId, int32_t termId, int32_t rank) {
    // The script's row gives the number of a flag, and whether the player saw the script is read
    // from that flag in their own event row.
    auto script =
        table<EventScriptMaster>().getRaceResultEntity(EventScriptEntity::PlayType::RACE_WIN, eventId, termId, rank);
    return script && IsEventScriptFlagChecked(eventId, script->flagId);
}
bool CondType::IsEventRaceGroupTotalWin(int32_t eventId, int32_t groupId) {
    auto event = table<EventMaster>().getEntityFromId(eventId);
    auto baseEventId = event ? event->baseEventId : 0;
    return table<UserEventRaceMaster>().GetTotalMostProgressedGroupId(eventId, baseEventId) == groupId;
}
bool CondType::IsBoardGameTokenHaving(int32_t tokenId) {
    return table<UserEventBoardGameTokenMaster>().IsHavingToken(tokenId);
}
bool CondType::IsBoardGameTokenGroupHaving(int32_t gameFlagVal, int32_t kindNum) {
    return table<UserEventBoardGameTokenMaster>().IsHavingGroupToken(gameFlagVal, kindNum);
}
bool CondType::IsBoardGameTokenGetNum(int32_t tokenId, int64_t value) {
    return GetBoardGameTokenGetNum(tokenId) >= value;
}
// Counts rows, not the num they hold, so a token with num 0 still counts as received once. A
// tokenId of 0 counts tokens of every kind.
int32_t CondType::GetBoardGameTokenGetNum(int32_t tokenId) {
    return int32_t(std::ranges::count_if(table<UserEventBoardGameTokenMaster>().GetList(),
                                         [&](auto& token) { return tokenId == 0 || token->tokenId == tokenId; }));
}

// ---- missions
static int32_t missionProgress(int32_t missionId) {
    auto row = table<UserEventMissionMaster>().getEntityFromId(userId(), missionId);
    // A mission without a row is neither cleared nor achieved, the same as one not begun.
    return row ? row->missionProgressType : int32_t(MissionProgressType::Type::NONE);
}
// The wider question of the three: an achieved mission still counts as cleared, while
// IsMissionClearOnly is false for it.
bool CondType::IsMissionClear(int32_t condId) { return IsMissionClearOnly(condId) || IsMissionAchive(condId); }
bool CondType::IsMissionAchive(int32_t condId) { return MissionProgressType::Type::ACHIEVE == missionProgress(condId); }
bool CondType::IsMissionClearOnly(int32_t condId) {
    return MissionProgressType::Type::CLEAR == missionProgress(condId);
}
bool CondType::IsMissionCondDetail(int32_t condId, int32_t condVal) {
    auto row = table<UserEventMissionCondDetailMaster>().getEntityFromId(userId(), condId);
    // Without a row the condition isn't met even for a value of 0.
    return row && row->progressNum >= condVal;
}

// ---- wars
bool CondType::IsWarClear(int32_t condWarId) {
    auto cleared = ServantCommentManager::GetClearWarIdList();
    // A binary search finds ids only in a list in ascending order, so GetClearWarIdList has to
    // return it sorted; otherwise cleared wars could be missed.
    return std::ranges::binary_search(cleared, condWarId);
}
}
