/*
 * Rows and list for missions that are grouped by tab. Each row keeps its own tab, which decides
 * its order and its time limits, while the manager keeps the tab on show to find the matching
 * filter.
 */
#pragma once
// The master's missions of one tab: daily, weekly, lasting or for a while.
#include "game/mission/mission_list_view_manager.h"

namespace game {
class MasterMissionListViewItem : public MissionListViewItem {
public:
    // NONE stands for no tab chosen yet; in keptFilter it falls through to the slot of LIMITED.
    enum class Tab : int32_t { NONE = -1, DAILY, WEEKLY, EXTRA, LIMITED };
    MasterMissionListViewItem(int32_t index, Ref<EventMissionEntity> mission, Tab tab)
        : MissionListViewItem(index, std::move(mission)),
          tab(tab) {}
    bool SetSortValue(ListViewSort& sort) override;
    bool IsShowRewardInfo() const override { // what is over brings nothing any more
        return MissionListViewItem::IsShowRewardInfo() && CurrentStatus() != ProgStatus::END;
    }
    bool isRunning() const override;
    std::string restTime() const override;
    const Tab tab;
};

class MasterMissionListViewManager : public MissionListViewManager {
public:
    using Tab = MasterMissionListViewItem::Tab;
    void CreateList(const std::vector<Ref<EventMissionEntity>>& missions, Tab tab);
    COMPONENT(MasterMissionListViewManager)

protected:
    std::span<const Filter> filters() const override;
    int32_t& keptFilter() const override;
    void saveFilter() override;
    void setList() override;

private:
    // Changes with each CreateList, whereas the tab of a row is fixed when the row is made.
    Tab listType = Tab::NONE;
};
}
