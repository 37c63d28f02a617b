#pragma once
// What an event gives and counts, in a row of small counters behind a title.
#include "engine/view/grid.h"
#include "engine/view/sprite.h"
#include "game/header/title_info_event_info.h"
#include "game/ui/parts/event_item.h"

namespace game {
class TitleInfoEventItemComponent : public TitleInfoEventInfoComponent {
public:
    static constexpr float EVENT_ITEM_SCALE_DEFAULT = 0.75f, EVENT_ITEM_SCALE_VS = 1;
    static constexpr const char *TITLE_SP_ITEM_NAME_PREFIX = "event_item_title_",
                                *EVENT_ITEM_VS_BASE_SP_NAME = "img_shopbg05",
                                *EVENT_GPOINT_VS_BASE_SP_NAME = "img_shopbg06";
    enum class DispType : int32_t { ITEM, POINT, MISSION, RAID_DAMAGE_POINT, EVENT_GROUP_POINT, DAILY_MISSION };
    struct Entry {
        int32_t id; // of an item, a group of points, or a day
        DispType kind;
    };

    Template<EventItemComponent> mEventItemPrefab;
    Wired<Sprite> mStrSp;
    Wired<Grid> itemGrid;
    WiredList<GameObject> mItemObjParents{4}; // a place for each

    void Setup(const std::vector<Entry>& entries, int32_t eventId, int32_t titleImageId);
    void Destroy();
    bool IsDispPossible() override { return !mEventItemComponents.empty(); }
    void UpdateDisp() override;
    bool IsEventRaidBoss() override { return false; }
    void destroyed() override { Destroy(); }
    void OnClickCounters();
    COMPONENT(TitleInfoEventItemComponent)

private:
    void restyle(EventItemComponent& counter, DispType kind);
    std::vector<Ptr<EventItemComponent>> mEventItemComponents; // one for each place, empty where there is none
    int32_t shownEventId = 0;
};
}
