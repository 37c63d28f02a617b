#pragma once
// The missions of one event, in the order of their numbers.
#include "game/mission/mission_list_view_manager.h"

namespace game {
class EventMissionItemListViewItem : public MissionListViewItem {
public:
    using MissionListViewItem::MissionListViewItem;
    bool SetSortValue(ListViewSort& sort) override;
    bool IsNew() const override; // until he starts a quest of the event
    int32_t boardGroup() const override;
};

class EventMissionItemListViewManager : public MissionListViewManager {
public:
    // Listed by the filter that the player used last. A list that isn't touched only shows how far he is.
    void CreateList(const std::vector<Ref<EventMissionEntity>>& missions, int32_t eventId, bool isDailyMission,
                    bool isTouchListEnabled = true);
    void DestroyList();
    void setMissionListIdx(int32_t missionId); // stands at the top, unless a filter is chosen
    void SetScrollEnable(bool isEnabled);
    COMPONENT(EventMissionItemListViewManager)

protected:
    std::span<const Filter> filters() const override;
    void saveFilter() override;
    void SetObjectItem(ListViewObject& obj, ListViewItem& item) override;

private:
    int32_t currentEventId = 0;
    bool isDaily = false;
};
}
