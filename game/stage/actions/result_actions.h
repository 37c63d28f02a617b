#pragma once
// Steps of the machine that leads through the result's pages.
#include "game/stage/actions/stage_action.h"
#include "game/stage/results/result_data.h"

namespace game {
class VDRGetBattleResultDispFlag : public StageAction { // whether a page is due; not when the reply couldn't be read
public:
    enum Page : int32_t { // in the order of their flags
        BONDS,
        EXP,
        ITEM,
        EVENT_ITEM,
        DAMAGE_ITEM,
        FRIEND,
        TUTORIAL,
        FRIEND_POINT,
        SUPER_BOSS,
        NO_DAMAGE_ITEM,
        EVENT_POINT_RESULT,
        RETRY_QUEST
    };
    Bound<GameObject*> performanceObject;
    Page check = BONDS;
    Bound<std::string> TrueEvent, FalseEvent;
    void act() override;
    COMPONENT(VDRGetBattleResultDispFlag)
};
}
