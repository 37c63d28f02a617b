/*
 * Turns short descriptions of functions into table rows and runs them. makeSkillRow ties the rows
 * to a skill that a fighter can own, while WaitingBattle::run gives them straight to procList and
 * needs no skill. Both go through makeFunctionRow, so the tables gain rows with each call.
 * WaitingBattle first plays up to Faze_Tactical, and the functions act on the battle as it stands
 * there.
 */
#pragma once
// For tests: functions of any kind run in a battle that waits for the player.
#include "game/battle/test_battle.h"
#include "game/battle/test_buffs.h"
#include "game/masterdata/tables/battle/function.h"
#include "game/masterdata/tables/battle/skill.h"
#include "game/masterdata/tables/battle/skill_lv.h"

namespace game {
struct TestFunction {
    FuncList::TYPE type = FuncList::TYPE::NONE;
    Target::TYPE target = Target::TYPE::SELF;
    std::string values = "[1000]";
    std::vector<Value::Member> more = {}; // columns of its row
};
inline int32_t makeFunctionRow(const TestFunction& function) {
    // Counts on over the whole program, from 900001, so the same description run twice gets two
    // rows and two ids.
    static int32_t last = 900000;
    auto row = Value::dictionary({{"id", ++last},
                                  {"funcType", int32_t(function.type)},
                                  {"targetType", int32_t(function.target)},
                                  {"vals", Value::array()},
                                  {"applyTarget", 3}});
    // Comes after the defaults so that a description can replace them, as {"applyTarget", 1} does
    // with the 3 above.
    for (auto& [column, value] : function.more) row.set(column, value);
    table<FunctionMaster>().Updated(Value::array({row}));
    return last;
}
// A skill with one level that is ready again after three turns.
inline void makeSkillRow(int32_t id, const std::vector<TestFunction>& functions) {
    // Both lists grow in step: the entry at a place in svals holds the values for the function at
    // that place in funcId.
    auto ids = Value::array(), values = Value::array();
    for (auto& function : functions) {
        ids.add(makeFunctionRow(function));
        values.add(function.values);
    }
    table<SkillMaster>().Updated(
        Value::array({Value::dictionary({{"id", id}, {"type", 1}, {"maxLv", 1}, {"effectList", Value::array()}})}));
    table<SkillLvMaster>().Updated(Value::array(
        {Value::dictionary({{"skillId", id}, {"lv", 1}, {"chargeTurn", 3}, {"funcId", ids}, {"svals", values}})}));
}

struct WaitingBattle {
    TestBattle battle;
    // Refers into battle, which therefore has to be declared, and so built, before it.
    BattleData& data = battle.data;
    explicit WaitingBattle(const TestSetup& setup = {}) : battle(setup) {
        // Has to be set before play: with tactics that do nothing, nobody uses a skill or ends the
        // phase while the test does its work.
        battle.stage.tactics = [](SilentStage&) {};
        battle.play("Faze_Tactical");
    }
    Ref<BattleServantData> operator[](int32_t uniqueId) { return battle[uniqueId]; }
    Ref<BattleActionData> run(const std::vector<TestFunction>& functions, int32_t actor = 1, int32_t target = 4,
                              BattleLogicFunction::Options options = {}) {
        auto record = make<BattleActionData>();
        record->actorId = actor;
        record->setTargetId(target);
        record->setPTTargetId(actor);
        return run(record, functions, options);
    }
    Ref<BattleActionData> run(In<BattleActionData> record, const std::vector<TestFunction>& functions,
                              const BattleLogicFunction::Options& options = {}) {
        Ids ids = Ids::empty();
        List<Ref<DataVals>> vals;
        for (auto& function : functions) {
            ids.add(makeFunctionRow(function));
            vals.add(make<DataVals>(function.values));
        }
        return battle.logic.logicFunction->procList(record, ids, vals, options);
    }
    int32_t draws() const { return BattleRandom::Instance()->logicCount; }
};
}
