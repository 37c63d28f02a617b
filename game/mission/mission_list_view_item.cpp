/*
 * Holds what a list shows of one mission. The constructor derives status, texts and progress
 * through MissionInfoMaker and then sorts out the reward, so that the getters only read stored
 * values. checkMissionCond can be run again when the tables change, while ModifyItem sets the
 * fetched state by hand. Derived rows use isListedBy to drop what the filter excludes.
 */
#include "game/mission/mission_list_view_item.h"
#include "game/common/signed_in.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event_mission.h"
#include "game/masterdata/tables/event/event_reward.h"
#include "game/masterdata/tables/shop/gift.h"
#include "game/ui/list/list_view_sort.h"
#include "game/userdata/user_mission_records.h"

namespace game {
using Maker = MissionInfoMaker;

MissionListViewItem::MissionListViewItem(int32_t index, Ref<EventMissionEntity> mission)
    : ListViewItem(index),
      eventMissionEnt(std::move(mission)) {
    checkMissionCond();
    sortValue2 = -eventMissionEnt->id;
    if (RewardType::Type::SET == eventMissionEnt->rewardType) set = eventMissionEnt->getSetRewardData();
    // Any other reward type leaves both gift members empty; a set has been stored just above.
    if (RewardType::Type::GIFT != eventMissionEnt->rewardType) return;
    std::vector<Ref<GiftEntity>> gifts;
    for (auto& gift : orEmpty(table<GiftMaster>().GetGiftListById(eventMissionEnt->giftId))) {
        // Only the first gift of that priority goes beside the icon. With priorities 0, 100 and
        // 100 the main list gets the first and the third, the small icon the second.
        bool isBeside = gift->priority == Maker::MINI_ICON_SHOW_PRIORITY && !subGiftEntity;
        isBeside ? void(subGiftEntity = gift) : gifts.push_back(gift);
    }
    // A small icon cannot stand alone: if its gift is the only one, it moves to the main list and
    // the small place is left empty.
    if (gifts.empty() && subGiftEntity) gifts.push_back(std::exchange(subGiftEntity, nullptr));
    giftEnts = Gifts(std::move(gifts));
}
int32_t MissionListViewItem::MissionId() const { return eventMissionEnt->id; }
int32_t MissionListViewItem::boardGroup() const { return eventMissionEnt->bannerGroup; }
// One reading of the time and one level feed both status and texts, so they cannot disagree. The
// texts come from the level still to be reached, not from the one attained.
void MissionListViewItem::checkMissionCond() {
    auto& mission = *eventMissionEnt;
    bool isNow = mission.isNowMission();
    auto level =
        Maker::GetMissionProgressType(mission.missionTargetId, mission.id, isNow, mission.IsIgnoreStartCondition());
    progStatus = Maker::GetProgStatus(mission.missionTargetId, mission.id, level, isNow);
    auto conditions = table<EventMissionConditionMaster>().getMissionCondListByType(
        mission.missionTargetId, mission.id, int32_t(Maker::GetConditionMessageType(level)));
    condMsg = Maker::GetConditionMessage(conditions);
    closedMessage = Maker::GetClosedMessage(conditions);
    int64_t done = 0, wanted = 0;
    progTxt = Maker::GetProgressText(conditions, progStatus, done, wanted);
    progVal = Maker::GetProgressValue(progStatus, done, wanted);
}
// Does not go through checkMissionCond, so the texts and progress stay as they were. A later
// checkMissionCond overwrites this status with what the tables give.
void MissionListViewItem::ModifyItem() {
    progStatus = ProgStatus::ACHIVE;
    UserMissionProgressManager::SetAchiveMission(MissionId(), int32_t(progStatus));
    UserMissionProgressManager::WriteData();
}
bool MissionListViewItem::IsShowRewardInfo() const {
    return progStatus != ProgStatus::CLEAR && progStatus != ProgStatus::ACHIVE;
}
// The reward is kept back only while the mission is locked; once it can be played, the mission's
// own setting no longer counts.
bool MissionListViewItem::IsHideReward() const { return isLocked() && eventMissionEnt->IsHideReward(); }
bool MissionListViewItem::isRunning() const {
    return serverTime() >= eventMissionEnt->startedAt && serverTime() < eventMissionEnt->endedAt;
}
std::string MissionListViewItem::restTime() const {
    auto& now = *eventMissionEnt;
    // A waiting reward can be fetched until closedAt, so that is the end that matters after
    // clearing.
    return LocalizationManager::GetRestTime(progStatus == ProgStatus::CLEAR ? now.closedAt : now.endedAt);
}
bool MissionListViewItem::missionConditionHasFlag(EventMissionConditionEntity::Flag flag) const {
    auto& mission = *eventMissionEnt;
    // Looks through the conditions of all levels, not just those whose texts are shown.
    auto conditions = table<EventMissionConditionMaster>().getMissionCondList(mission.missionTargetId, mission.id);
    return std::ranges::any_of(conditions, [&](auto& row) { return row->HasFlag(int32_t(flag)); });
}
bool MissionListViewItem::isListedBy(ListViewSort& sort) const {
    using Filter = ListViewSort::FilterKind;
    // Indexed by the value of ProgStatus, so the order must follow that enum: ACHIVE is 4 and
    // finds MISSION_COMPLETE. LOCK and NOSTART share one filter.
    constexpr Filter Filters[] = {Filter::MISSION_NOSTART, Filter::MISSION_NOSTART,  Filter::MISSION_PROGRESS,
                                  Filter::MISSION_CLEAR,   Filter::MISSION_COMPLETE, Filter::MISSION_END};
    return sort.GetFilter(Filters[size_t(progStatus)]);
}
}
