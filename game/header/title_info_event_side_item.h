#pragma once
// A small column beside the map: an event's bonus for points, or the points of each of its groups.
#include "game/header/title_info_event_info.h"
#include "game/masterdata/tables/event/event_point_buff.h"
#include "game/ui/parts/side_item_component.h"

namespace game {
class TitleInfoEventSideItemComponent : public TitleInfoEventInfoComponent {
public:
    static constexpr int32_t LAST_LABEL_WIDTH = 112;
    static constexpr Vec2 ADD_LAST_LABEL_POS{-1, 1}, LAST_LABEL_OUTLINE{1, 1};
    static constexpr const char* TIME_STATUS_SPRITE_NAMES[] = {"time_status_side_01", "time_status_side_03",
                                                               "time_status_side_02", "time_status_side_04"};
    static constexpr const char* POINT_STATUS_STRING = "point_status_side";

    Template<SideItemComponent> clone;
    int32_t rowCount = 3;
    float margin = 48;                     // between rows
    WiredList<SideItemComponent> looks{3}; // hidden rows of the template: places and styles for the bonus

    void Setup(int32_t eventId);
    void OnClickPoints();
    bool IsDispPossible() override { return true; }
    void UpdateDisp() override {}
    bool IsEventRaidBoss() override { return false; }
    COMPONENT(TitleInfoEventSideItemComponent)

private:
    void SetupBuffRateUI(int32_t eventId, const EventPointBuffMaster::Rows& buffs);
    void SetupTotalPointUI(int32_t eventId);
    SideItemComponent& CreateSideItem(const std::string& spriteName);
    std::vector<Ptr<SideItemComponent>> sideItems;
    int32_t shownEventId = 0;
};
}
