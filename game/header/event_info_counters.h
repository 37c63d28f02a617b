#pragma once
// Counters that events show in the header: changed boxes of all players, and points that were earned with money.
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/header/event_info_ui_base.h"

namespace game {
// Narrows its label so that the text fits into a width.
class EventInfoCondenseLabel : public BaseMonoBehaviour {
public:
    int32_t condensedWidth = 0;
    void start() override { condense(); }
    void enable() override { condense(); }
    void update() override;
    static void condense(Label& label, int32_t width);
    COMPONENT(EventInfoCondenseLabel)

private:
    void condense();
    std::string beforeText;
};

class EventInfoBoxGachaCounter : public EventInfoUIBase {
public:
    static constexpr int64_t TOTAL_COUNT_MAX = 999999999, NEXT_COUNT_MAX = 999999999;
    Ptr<GameObject> totalCounterRoot, nextCounterRoot;
    Ptr<Sprite> totalCounterBg, nextCounterBg, accessorySp;
    Ptr<Label> totalCounter, nextCounter;
    float nextCounterRootY = -72, accessoryDefaultY = -85, accssesoryNoNextY = -65;

    void Setup(const Values& values) override;
    void SetEventId(int32_t id) override { eventId = id; }
    void SetTotalBoxGacha(int64_t total) override;
    COMPONENT(EventInfoBoxGachaCounter)

private:
    int64_t nextThreshold() const; // 0: none is left
    void layOut();
    int32_t eventId = 0;
    int64_t totalCount = 0, nextCount = 0;
};

class EventInfoQPPointCounter : public EventInfoUIBase {
public:
    struct NextDisplayData : Record { // a mission that hides the next target until a quest is cleared
        int32_t eventId = 0, hiddenMissionId = 0, redisplayQuestId = 0;
        REFLECTED(NextDisplayData)
    };
    Ptr<Sprite> PointCounterSp, NextCounterSp, LimitCounterSp, OverlaySp;
    Ptr<Label> NextCounterLabel, LimitCounterLabel;
    WiredList<Sprite> TotalPointNumberSp{10}; // the units first
    WiredList<Sprite> CommaSp{3};             // the lowest first
    Ptr<GameObject> TotalCounterParent, NextCounterParent, LimitCountParent;
    float DigitDefaultScale = 1, Digit10Scale = 0.9f;
    std::string OverlaySpName = "qp_counter_overlay";

    void start() override;
    void SetEventId(int32_t id) override;
    COMPONENT(EventInfoQPPointCounter)

private:
    int64_t nextTarget() const; // 0: none is shown
    void refresh();
    void draw(int64_t number);
    int32_t eventId = 0;
    int64_t totalPoint = 0;
};
}
