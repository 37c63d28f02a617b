/*
 * Gives the mission rows of the tabs their order, their end time and their filter. CreateList
 * records the tab before it builds the rows, and setList then picks the sort kind and the text for
 * an empty list before the base class goes on. The rows read that sort kind in SetSortValue, and
 * keptFilter uses the recorded tab to choose which saved filter number is in use.
 */
#include "game/mission/master_mission_list_view_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event_mission.h"
#include "game/net/network_manager.h"
#include "game/userdata/event_reward_save_data.h"

namespace game {
FIELDS(MasterMissionListViewManager)

using Status = MissionInfoMaker::ProgStatus;

// ---- the order: rewards that wait come first
bool MasterMissionListViewItem::SetSortValue(ListViewSort& sort) {
    isTermination = isTerminationSpace = false;
    if (!isListedBy(sort)) return false;
    int64_t priority = mission().priority;
    sortValue2 = -MissionId();
    // Here the sort kind plays no part. Locked and ended rows share the lowest rank, but locked
    // ones carry a positive priority and so stay ahead of the ended.
    if (tab == Tab::EXTRA) {
        sortValue0 = progStatus == Status::CLEAR      ? 3
                     : progStatus == Status::PROGRESS ? 2
                     : progStatus == Status::ACHIVE   ? 1
                                                      : 0;
        // The sign turns the order round within a rank: with priorities 5 and 3, running missions
        // show 5 first, while waiting or fetched rewards show 3 first, as -3 is greater than -5.
        sortValue1 = progStatus == Status::PROGRESS || isLocked() ? priority : -priority;
        return true;
    }
    sortValue0 = progStatus == Status::CLEAR ? 2 : progStatus == Status::PROGRESS || isLocked() ? 1 : 0;
    sortValue1 = priority;
    // Only the two lesser keys change, so the rank by status still decides first; then the later
    // start wins, and on a tie the smaller priority.
    if (sort.Kind() == ListViewSort::SortKind::CREATE) {
        sortValue1 = mission().startedAt;
        sortValue2 = -priority;
    }
    return true;
}

// ---- its time
bool MasterMissionListViewItem::isRunning() const {
    if (tab == Tab::DAILY || tab == Tab::EXTRA) return true;
    auto& now = mission();
    // The end itself is already outside. Limited missions last until closedAt, the others that get
    // here until endedAt.
    return serverTime() >= now.startedAt && serverTime() < (tab == Tab::LIMITED ? now.closedAt : now.endedAt);
}
std::string MasterMissionListViewItem::restTime() const {
    // A weekly mission past closedAt has no time left to count and gets the same text as a lasting
    // one.
    bool hasEnd = tab != Tab::EXTRA && (tab != Tab::WEEKLY || serverTime() <= mission().closedAt);
    return tab == Tab::DAILY ? LocalizationManager::GetRestTime(NetworkManager::getNextDayTime(0))
           : hasEnd          ? MissionListViewItem::restTime()
                             : text("NO_TIME_INFO");
}

// ---- the list
int32_t& MasterMissionListViewManager::keptFilter() const {
    using Kept = EventRewardSaveData;
    return listType == Tab::DAILY    ? Kept::DailyFilterId
           : listType == Tab::WEEKLY ? Kept::WeeklyFilterId
           : listType == Tab::EXTRA  ? Kept::ExtraMissionFilterId
                                     : Kept::LimitedMissionFilterId;
}
std::span<const MissionListViewManager::Filter> MasterMissionListViewManager::filters() const {
    using Show = FilterStatus;
    // Static because the returned span only points at the array, which must outlive the call.
    static constexpr Filter all[] = {{Show::INIT, 0}, {Show::CLEAR, 1}, {Show::PROGRESS, 2}, {Show::ACHIVE, 3}};
    return all;
}
void MasterMissionListViewManager::saveFilter() { EventRewardSaveData::SaveAllMissionData(); }
void MasterMissionListViewManager::CreateList(const std::vector<Ref<EventMissionEntity>>& missions, Tab tab) {
    ListViewManager::CreateList(int32_t(missions.size()));
    // Must be set before setList, or keptFilter would pick the slot of the tab shown before.
    listType = tab;
    for (auto& mission : missions)
        itemList.add(make<MasterMissionListViewItem>(int32_t(itemList.size()), mission, tab));
    setList();
}
void MasterMissionListViewManager::setList() {
    using Kind = ListViewSort::SortKind;
    auto status = filterStatus();
    // Has to precede the base call, since the rows ask for the kind when they compute their sort
    // values.
    sort->SetKind(status == FilterStatus::CLEAR ? Kind::CREATE : Kind::ID);
    emptyMessageLabel->text(text(status == FilterStatus::INIT ? "MST_MISSION_EMPTY_TXT" : "MISSION_EMPTY_TXT"));
    MissionListViewManager::setList();
}
}
