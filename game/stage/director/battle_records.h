#pragma once
// Hands the record that plays to whoever plays it: an actor, the field, a cut-in, or a wait.
//
// Each record ends once. One that nobody can play ends at once and takes effect all the same; one that lasts longer
// than any show is ended with a line in the log, so a graph that lost its way never stops the battle. Some deaths and
// devices play unhurried, falling enemies may be hurried.
#include "game/battle/battle_action_data.h"
#include "game/battle/battle_utility.h"
#include "game/stage/director/director_room.h"

namespace game {
class BattleRecords : public DirectorRoom {
public:
    static constexpr double LONGEST = 30, SYSTEM_TIME = 1.2; // seconds of game time

    void play(const Ref<BattleActionData>& record); // its skill's cut-in first, if it has one
    void playActionDataLocal();                     // what the cut-in held back
    void ends(BattleActionData& record);
    void answerLoaded(); // "END_LOAD" to the graph that plays the record
    void skipDead();     // a tap while an enemy falls

    float GetEffectIntervalByFuncNum(int32_t funcIndex) const {
        return funcIndex >= 0 ? BattleDataDefine::EFFECT_NO_INTERVAL_TIME : BattleDataDefine::EFFECT_INTERVAL_TIME;
    }
    float GetSideEffectInterval(const BattleActionData& record, bool isAtkFirst, bool isAtkLast) const;

    void update() override;
    COMPONENT(BattleRecords)

private:
    void hurry(const BattleActionData& record, bool isBegin);
    void playByActor(const Ref<BattleActionData>& record);
    Task playSystem(double length);
    double begunAt_ = 0;
};
}
