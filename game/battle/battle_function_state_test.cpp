/*
 * Checks how buffs are put on and taken off a combatant, and what the returned record says about
 * it. Each test gets a fresh fixture with a battle, a function runner wired to that battle's data
 * and logic, and combatant 4 as the target. Most tests go through add(), which builds a buff row,
 * parses a text into values and lets the runner put the buff on; the outcome is then read from the
 * target's lists or from the record.
 */
#include "game/battle/test_battle.h"
#include "game/battle/test_buffs.h"
#include "game/masterdata/tables/battle/function.h"
#include <gtest/gtest.h>

using namespace game;
using TYPE = BuffList::TYPE;
using State = BattleBuffData::BuffData::STATEENUM;

struct BattleFunctionStateTest : testing::Test {
    TestBattle battle;
    BattleLogicFunction runner;
    Ref<FunctionEntity> function = make<FunctionEntity>();
    Ref<BattleServantData> actor, target;

    BattleFunctionStateTest() {
        battle.data.initQuest();
        battle.data.loadNstage(0);
        runner.data = &battle.data;
        runner.logic = &battle.logic;
        function->vals = Ids::empty();
        function->popupText = "攻擊力提升";
        actor = battle[1];
        target = battle[4];
        for (auto& combatant : {actor, target}) combatant->BuffData()->Initialize();
    }
    static Ref<DataVals> values(const std::string& text, FuncList::TYPE kind = FuncList::TYPE::ADD_STATE) {
        auto vals = make<DataVals>(text);
        vals->SetType(kind);
        return vals;
    }
    Ref<BattleActionData> add(TYPE type, const std::string& text, bool isShort = false,
                              std::vector<Value::Member> row = {}) {
        auto run = make<ProcListInArgs>();
        auto buff = table<BuffMaster>().getEntityFromId(makeBuffRow(type, row));
        // Combatant 1 gives to combatant 4 as function index 2 with skill 77; the first test looks
        // for these numbers in the buff and in the record.
        return runner.functionAddState(*run, 1, 4, buff, function, values(text), 2, false, isShort, false, 0, false, 0,
                                       77);
    }
    Ref<BattleBuffData::BuffData> last() {
        // Needs at least one active buff, as the index is the size less one.
        auto buffs = target->BuffData()->getActiveListDebug();
        return buffs[buffs.size() - 1];
    }
};

TEST_F(BattleFunctionStateTest, GivesABuffAsTheValuesSay) {
    auto record = add(TYPE::UP_ATK, "[1000,3,2,200,AddIndividualty:5,OnField:1,ShowState:-1,UseRate:600]");
    auto buff = last();
    // Three turns are stored as 6 and the short buff of one turn below as 1, so the counter runs
    // in halves and a short buff gets one half less: 3 * 2 = 6, 1 * 2 - 1 = 1.
    EXPECT_EQ(std::tuple(buff->turn, buff->count, buff->param, buff->buffRate, buff->skillId, buff->actorId),
              std::tuple(6, 2, 200, 600, 77, 1));
    EXPECT_EQ(buff->addIndividualty, (Ids{5}));
    EXPECT_EQ(buff->onfiledUniqueId, 1);
    EXPECT_TRUE(buff->checkAct() && buff->checkState(State::ISHIDE));
    EXPECT_TRUE(target->BuffData()->IsUnfix(buff)) << "until its arrival is shown";

    auto shown = record->getBuffList();
    ASSERT_EQ(shown.size(), 1u);
    EXPECT_EQ(std::tuple(shown[0]->targetId, shown[0]->functionIndex, shown[0]->addOrder),
              std::tuple(4, 2, buff->addOrder));
    EXPECT_EQ(shown[0]->popLabel, "攻擊力提升");

    add(TYPE::UP_ATK, "[1000,1,-1,200,OnFieldCount:-2,ProcPassive:1]", true);
    auto passive = target->BuffData()->getPassiveListDebug();
    ASSERT_EQ(passive.size(), 1u);
    EXPECT_EQ(passive[0]->turn, 1) << "a short one ends with the turn";
    auto& condition = *passive[0]->onFieldAliveCond;
    EXPECT_EQ(std::tuple(condition.isEnemySide, condition.isOrMore, condition.criteriaValue),
              std::tuple(true, false, 2));
}

TEST_F(BattleFunctionStateTest, MoreHpShowsWithItsEntry) {
    int32_t hp = target->getNowHp(), maxHp = target->getMaxHp();
    auto entry = add(TYPE::ADD_MAXHP, "[1000,3,-1,2000]")->getBuffList()[0];
    EXPECT_EQ(target->getMaxHp(), maxHp + 2000);
    EXPECT_EQ(target->getNowHp(), hp + 2000);
    // The rules count the 2000 at once, yet the entry first sets both values back, so the gain
    // shows only when its effect has played.
    entry->ExecPreActionProc(battle.data);
    EXPECT_EQ(std::pair(target->getNowHp(), target->getMaxHp()), std::pair(hp, maxHp));
    entry->ExecAfterEffectProc(battle.data);
    EXPECT_EQ(std::pair(target->getNowHp(), target->getMaxHp()), std::pair(hp + 2000, maxHp + 2000));
}

TEST_F(BattleFunctionStateTest, MoreHpThatWaitsHealsNobody) {
    target->hp = target->resultHp = 1000;
    int32_t maxHp = target->getMaxHp();
    // Neither condition holds here, one asking for a trait and the other for a count on the field,
    // so the buffs give nothing yet and both values stay.
    add(TYPE::ADD_MAXHP, "[1000,3,-1,2000]", false, {{"script", Value::dictionary({{"INDIVIDUALITIE", 9002}})}});
    add(TYPE::UP_MAXHP, "[1000,3,-1,300,OnFieldCount:9]");
    EXPECT_EQ(std::pair(target->getNowHp(), target->getMaxHp()), std::pair(1000, maxHp));
}
// "More HP while his are at 40 % or more": what it gives takes him below that.
TEST_F(BattleFunctionStateTest, AStateMayEndItsOwnCondition) {
    // With a maximum of 10000 he has 4500. If 300 raises the maximum by 30 %, 4500 of 13000 is
    // about 35 %, under the 40 % the buff asks for; the check must still leave it in the list.
    target->hp = target->resultHp = target->getMaxHp() * 45 / 100;
    add(TYPE::UP_MAXHP, "[1000,5,-1,300,AuraEffectId:1]", false, {{"script", Value::dictionary({{"HP_HIGHER", 400}})}});
    battle.logic.updateConditionsBuffAll();
    EXPECT_EQ(target->BuffData()->getActiveListDebug().size(), 1u);
}

TEST_F(BattleFunctionStateTest, TakesBuffsAwayByTheirTraits) {
    add(TYPE::UP_ATK, "[1000,3,-1,200]", false, {{"vals", Value::array({3001})}});
    add(TYPE::UP_ATK, "[1000,3,-1,300]", false, {{"vals", Value::array({3001})}});
    function->vals = {3001};
    // Both buffs carry trait 3001, but the values limit the removal to one, and the later buff
    // goes first: 300 leaves, 200 stays.
    auto newest = values("[1000,0,1]", FuncList::TYPE::SUB_STATE);
    auto record = runner.functionSubState(4, function, newest, 0, false);
    ASSERT_EQ(target->BuffData()->getActiveListDebug().size(), 1u);
    EXPECT_EQ(last()->param, 200);
    EXPECT_EQ(record->getBuffList().size(), 1u);
}
