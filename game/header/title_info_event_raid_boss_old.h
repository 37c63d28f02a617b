/*
 * Declares a panel and the two kinds of cell it is made of. The panel creates the cells from its
 * templates, keeps pointers to them and passes each a day or a result; the cells hold no state of
 * the raid themselves. Setup has to come before UpdateDisp, which reads the event and the cells it
 * stored.
 */
#pragma once
// A raid of seven days, a boss for each: yesterday's, today's and tomorrow's day, and a gauge with what came of each.
#include "engine/view/bars.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/header/title_info_event_info.h"

namespace game {
class TitleInfoEventRaidDayComponent : public BaseMonoBehaviour {
public:
    // The order matters: UpdateDisp casts a cell's index, 0 to 2, straight to this type.
    enum class DayType : int32_t { YESTERDAY, TODAY, TOMORROW };
    static constexpr int32_t DEPTH_FRONT = 3, DEPTH_BACK = 1;
    static constexpr const char* NUM_SPNAME_PREFIX = "event_raid_num_";
    Wired<Sprite> dayNumSp, dayStrSp, dayLastSp;                          // the last day has a word of its own
    void Setup(int32_t eventId, int32_t dispDayNum, DayType dispDayType); // no such day: hidden
    void SetDepth(int32_t depth);
    COMPONENT(TitleInfoEventRaidDayComponent)
};

class TitleInfoEventRaidHpComponent : public BaseMonoBehaviour {
public:
    // UNKNOWN hides the mark; it covers days to come and a boss not yet settled.
    enum class HpType : int32_t { UNKNOWN, RESULT_OK, RESULT_NG };
    // The step from one day's cell to the next, and the measure by which the gauge is fitted to
    // the cells.
    static constexpr int32_t WIDTH = 31;
    static constexpr const char *RESULT_OK_SPNAME = "event_raid_ok", *RESULT_NG_SPNAME = "event_raid_ng";
    Wired<Sprite> resultSp;
    void Setup(HpType dispHpType);
    COMPONENT(TitleInfoEventRaidHpComponent)
};

class TitleInfoEventRaidBossOldComponent : public TitleInfoEventInfoComponent {
public:
    static constexpr const char* RAIDBOSS_ICON_SPNAME_PREFIX = "raid_boss_icon_";
    Template<TitleInfoEventRaidDayComponent> titleInfoEventRaidDayPrefab;
    Template<TitleInfoEventRaidHpComponent> titleInfoEventRaidHpPrefab;
    WiredList<GameObject> titleInfoEventRaidDayObjs{3}; // a place for each day
    Wired<GameObject> leftPos, oneDayHpObj, dayFrameObj;
    Wired<Sprite> raidBossIconSp;
    Wired<ProgressBar> hpBarSlider;
    Wired<Label> totalHpLabel;

    void Setup(int32_t eventId);
    void Destroy();
    void UpdateDisp() override;
    bool IsDispPossible() override { return true; }
    bool IsEventRaidBoss() override { return false; }
    void destroyed() override { Destroy(); }
    COMPONENT(TitleInfoEventRaidBossOldComponent)

private:
    bool isTodaysBossCleared(int32_t today) const;
    std::vector<Ptr<TitleInfoEventRaidDayComponent>> raidDayComponents;
    // Held by day, with day 1 at index 0.
    std::vector<Ptr<TitleInfoEventRaidHpComponent>> raidHpComponents;
    int32_t eventId = 0;
};
}
