#pragma once
// What the battle dropped, and what the player's QP and the event's points have become.
#include "game/stage/results/result_item_page.h"

namespace game {
class BattleResultEventPoints;

class BattleResultItemComponent : public ResultItemPage {
public:
    Wired<Label> getQpLabel, nowQpLabel;
    Wired<BattleResultEventPoints> eventPoints;
    void setResultData(const resultData& result, const List<int32_t>& viewGroupIds, bool isNotDisplayEventPoint);
    void Open() { open(); }
    void Close() { close({}); }
    COMPONENT(BattleResultItemComponent)

private:
    Items itemsOf(const resultData& result) const;
};
}
