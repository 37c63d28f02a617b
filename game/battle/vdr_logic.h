#pragma once
// Steps of the battle's state machine. Each starts something and is done at once; what it started answers later with
// the event that it was given, or with its own.
#include "engine/scene/graph.h"
#include "game/battle/battle_logic.h"
#include "game/battle/battle_stage.h"

namespace game {
// One of the engine's entry points: "VDRLogic proc=INIT_QUEST sendEvent=NEXT".
struct VDRLogic : Action {
    Bound<BattleLogic*> gameObject; // the machine's own object when nothing is named
    BattleLogic::PROC proc = BattleLogic::PROC::INIT_QUEST;
    Bound<std::string> sendEvent;
    void enter() override;
    COMPONENT(VDRLogic)
};

// A show: "VDRPerformance effect=MOVE_ACTION". Some answer with an event, others only take their time.
struct VDRPerformance : Action {
    Bound<BattleStage*> gameObject; // the variable Performance when nothing is named
    BattleStage::Effect effect = BattleStage::Effect::QUEST_START;
    Bound<std::string> sendEvent;
    void enter() override;
    COMPONENT(VDRPerformance)
};

// Moves stars between the counter and the cards after a skill, and saves the turn.
struct VDRPlayStarDirection : Action {
    enum class DirectionType : int32_t { Refresh, Recovery, Add };
    static constexpr int32_t MAX_STAR_VIEW_COUNT = 99;
    Bound<BattleStage*> performanceObj;
    Bound<BattleLogic*> logicObj;
    DirectionType type = DirectionType::Refresh;
    void enter() override;
    COMPONENT(VDRPlayStarDirection)
};
}
