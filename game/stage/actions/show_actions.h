#pragma once
// Steps that show what the actor's record does: its hits, its heals and buffs.
//
// What none of them has shown takes effect when the record ends, so each of them can be left early.
#include "game/stage/actions/stage_action.h"
#include "game/stage/director/battle_hits.h"

namespace game {
class ShowDamage : public StageAction { // hits from `startValue` on, with their numbers and effects
public:
    Bound<GameObject*> actObject;
    Bound<int32_t> nomalEffectId, criticalEffectId;
    Bound<std::string> attachNodename;
    Bound<int32_t> functionIndex; // unset: all functions of the record
    Bound<int32_t> startValue, countValue;
    void act() override;
    COMPONENT(ShowDamage)

protected:
    void show(const std::vector<int32_t>& effects, const std::vector<int32_t>& criticalEffects);
};

class ShowDamageMultiple : public ShowDamage { // with an effect of his own for each of the struck, by their slots
public:
    std::string changeMultipleEffectId, changeMultipleCriticalEffectId; // numbers with commas between them
    void act() override;
    COMPONENT(ShowDamageMultiple)
};
class ShowBuff : public Action { // heals aside; done when nobody speaks whom the battle waits for
public:
    Bound<GameObject*> actObject;
    Bound<int32_t> functionIndex; // unset: all functions of the record
    void enter() override;
    void update() override;
    COMPONENT(ShowBuff)
};

// Heals and buffs, one function after another, spread over `time`. Done when all have been seen and nobody speaks whom
// the battle waits for.
class ShowAll : public Action {
public:
    Bound<GameObject*> actObject;
    Bound<float> time; // seconds
    void enter() override;
    void update() override;
    virtual void showData(int32_t funcIndex, BattlePerformance& performance);
    virtual Ids getFunctionList(BattlePerformance& performance);
    COMPONENT(ShowAll)

private:
    Ids funcIndexList;
    size_t index = 0;
    float timer = 0, basetimer = 0;
};
class ShowAllEx : public ShowAll { // with the damage of functions that strike by themselves
public:
    void showData(int32_t funcIndex, BattlePerformance& performance) override;
    Ids getFunctionList(BattlePerformance& performance) override;
    COMPONENT(ShowAllEx)
};
}
