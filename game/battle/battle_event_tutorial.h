#pragma once
// Explanations that an event shows during its battles.
#include "game/battle/types.h"
#include "game/common/helpers/action_extensions.h"
#include "game/masterdata/tables/event/event_tutorial.h"

namespace game {
class BattleEventTutorial : public Record {
public:
    using OpenType = EventTutorialMaster::OpenType;
    Ref<BattleEntity> battle_ent;
    List<Ref<EventTutorialEntity>> tutList; // absent before the first check
    bool isBreakGuageEnemyAppeared = false;

    explicit BattleEventTutorial(In<BattleEntity> battle) : battle_ent(battle) {}
    void OnBreakGuageEnemyAppeared() { isBreakGuageEnemyAppeared = true; }
    // What applies now replaces the list; says whether there is anything.
    bool CheckHasTacticalPhaseTutorial(int32_t wave, int32_t turn);
    bool CheckHasResultPhaseTutorial();
    bool CheckHasGimmickPhaseTutorial();

    bool isStart() const { return has(OpenType::BATTLE_START); }
    bool isWave() const { return has(OpenType::BATTLE_WAVE); }
    bool isTurn() const { return has(OpenType::BATTLE_TURN); }
    bool isResult() const { return has(OpenType::BATTLE_RESULT); }
    bool isResultWin() const { return has(OpenType::BATTLE_RESULT_WIN); }
    bool isResultLose() const { return has(OpenType::BATTLE_RESULT_LOSE); }
    bool isBreakGauge() const { return isBreakGuageEnemyAppeared && has(OpenType::BATTLE_BREAK_GAUGE_CHARACTER); }
    bool isTacticalPhase() const;

    // The callback runs when the player has read it; not at all without a row.
    void callStart(Callback after) { popAndCallNextTutorial(OpenType::BATTLE_START, std::move(after)); }
    void callWave(Callback after) { popAndCallNextTutorial(OpenType::BATTLE_WAVE, std::move(after)); }
    void callTurn(Callback after) { popAndCallNextTutorial(OpenType::BATTLE_TURN, std::move(after)); }
    void callResult(Callback after) { popAndCallNextTutorial(OpenType::BATTLE_RESULT, std::move(after)); }
    void callResultWin(Callback after) { popAndCallNextTutorial(OpenType::BATTLE_RESULT_WIN, std::move(after)); }
    void callResultLose(Callback after) { popAndCallNextTutorial(OpenType::BATTLE_RESULT_LOSE, std::move(after)); }
    void callGimmick(Callback after) { popAndCallNextTutorial(OpenType::BATTLE_GIMMICK, std::move(after)); }
    void callBreakGauge(Callback after);
    void popAndCallNextTutorial(OpenType type, Callback after);
    void ClearTutorialList() { // none of them is told any more
        if (!tutList.isEmpty()) tutList.own().clear();
    }

private:
    bool has(OpenType type) const;
};
}
