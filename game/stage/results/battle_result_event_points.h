#pragma once
// What an event's own points have become, beside the drops: the event's own, those of up to two groups, or what a
// raid's damage counts.
#include "game/common/base_mono_behaviour.h"
#include "game/stage/results/result_data.h"

namespace engine {
class Label;
class Sprite;
}
namespace game {
struct EventDetailEntity;

class ResultPointLine : public BaseMonoBehaviour { // gained, and now held
public:
    Wired<Sprite> icon;
    Wired<Label> titleLabel, getLabel, nowLabel;
    Ptr<Label> boostLabel;
    Ptr<GameObject> maxMark;
    Ptr<Sprite> ownBack; // an event may bring its own
    void show(int32_t iconImageId, int64_t gained, int64_t now);
    void dress(const std::string& kind, int32_t eventId);
    COMPONENT(ResultPointLine)
};

class BattleResultEventPoints : public BaseMonoBehaviour {
public:
    WiredList<ResultPointLine> lines{2};
    // `countQp`: gained in this battle; some events count that as their points.
    void setEventInfo(const resultData& result, const List<int32_t>& viewGroupIds, int32_t countQp, bool isHidden);
    static bool GetIsShowEventPointMax(const EventDetailEntity& detail, int64_t points);
    COMPONENT(BattleResultEventPoints)

private:
    void showGroups(const resultData& result, const List<int32_t>& viewGroupIds);
    void showPoints(const resultData& result, const EventDetailEntity& detail, int32_t countQp);
    bool showRaid(const resultData& result, const EventDetailEntity& detail); // false: no boss was struck
    ResultPointLine& line(size_t i);
};
}
