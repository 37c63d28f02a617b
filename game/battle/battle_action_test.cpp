// ActionData records and the log of what the player did.
#include "engine/core/test_log.h"
#include "game/battle/battle_action_log.h"
#include "game/battle/test_battle.h"
#include "game/masterdata/tables/battle/treasure_dvc.h"
#include <gtest/gtest.h>

using namespace game;

static Ref<BattleActionData::BuffData> buffOn(int32_t target, int32_t functionIndex = 0) {
    auto buff = make<BattleActionData::BuffData>();
    buff->targetId = target;
    buff->functionIndex = functionIndex;
    return buff;
}

// Entries come back in the order in which they were set, even across records: first got one buff
// before second's heal and one after it, and merging the records keeps the heal between them.
TEST(BattleActions, ShowTheirEntriesAsTheyWereMade) {
    auto whole = make<BattleActionData>(), first = make<BattleActionData>(), second = make<BattleActionData>();
    auto before = buffOn(1), after = buffOn(2);
    first->setBuffData(before);
    auto heal = second->setHealData(1, 500, 0, 0, nullptr, false);
    first->setBuffData(after);
    // Function index 2 keeps this buff out of the order that is asked for function 0 below.
    second->setBuffData(buffOn(3, 2));
    second->redrawCommandCard = true;
    second->addReflectLogicResultServantId(1);
    whole->addAction(first);
    whole->addAction(second);
    auto damage = make<BattleActionData::DamageData>();
    damage->functionIndex = 1;
    damage->damagelist = {100, 200, 300};
    damage->starlist = {0, 2};
    whole->setDamageData(damage);

    auto order = whole->GetExecOrderArray(0);
    ASSERT_EQ(order.size(), 3);
    EXPECT_TRUE(order[0] == before && order[1] == heal && order[2] == after);
    // The plain list leaves out index 1, which only the damage has; the Ex list includes it.
    EXPECT_EQ(whole->getListFunctionIndex(), (Ids{0, 2}));
    EXPECT_EQ(whole->getListFunctionIndexEx(), (Ids{0, 1, 2}));
    EXPECT_EQ(whole->getTotalDamage(), 600);
    // There are three hits but only two star counts. Asking past the end gives -1 for damage and 0
    // for critical points.
    EXPECT_EQ(damage->getDamage(3), -1);
    EXPECT_EQ(damage->getCriticalPointCount(2), 0);
    // redrawCommandCard was set on second alone, and adding second is enough to set it on the
    // whole.
    EXPECT_TRUE(whole->redrawCommandCard && whole->funcResult);
    EXPECT_EQ(whole->servantLogicResultList.size(), 1);
    whole->addAction(nullptr);
    EXPECT_FALSE(whole->funcResult) << "the last function did nothing";
}

TEST(BattleActions, HandOutSideEffectsOnce) {
    auto action = make<BattleActionData>();
    action->actorId = 7;
    auto damage = make<BattleActionData::DamageData>();
    damage->targetId = 4;
    damage->addAttackSideEffectAction(BuffList::ACTION::FUNCTION_ATTACK);
    // The same act twice for one target is kept once. Handing the list out also empties it, so a
    // second call can't fire the effects again.
    damage->addAttackSideEffectAction(BuffList::ACTION::FUNCTION_ATTACK);
    action->setDamageData(damage);
    auto due = action->getDamageAttackSideEffectList();
    ASSERT_EQ(due.size(), 1);
    EXPECT_EQ(due[0]->sideEffectActs.size(), 1);
    EXPECT_TRUE(action->getDamageAttackSideEffectList().isEmpty());

    // The new record takes over action's actorId and stays attached to action, so the buffs put
    // into it count in action's totals below.
    auto effect = action->MakeSideEffectActionData(BattleActionData::ACTTYPE::DAMAGE);
    EXPECT_EQ(effect->actorId, 7);
    effect->setBuffData(buffOn(4));
    effect->setBuffData(buffOn(4));
    action->setBuffData(buffOn(4));
    auto later = buffOn(4);
    later->isCommandAfter = true;
    action->setBuffData(later);
    // Four buffs fall on target 4, two in effect and two in action itself. The one marked
    // isCommandAfter counts only when the second argument is true, hence 3 and then 4.
    EXPECT_EQ(action->GetMaxSideEffectCountByTarget(true, false), 3);
    EXPECT_EQ(action->GetMaxSideEffectCountByTarget(true, true), 4);
    EXPECT_EQ(action->GetMaxSideEffectCountByTarget(false, false), 0);
    EXPECT_TRUE(action->getSideEffectList(BattleActionData::ACTTYPE::ATTACK).isEmpty());
}

// Changes are taken back last first, c, b, a, and each is brought back once. The second
// PreActionProcess does nothing, b returns when its buff is shown, and reflectServantLogicResult
// brings back only what is left, a and c.
TEST(BattleActions, TakeAChangeBackUntilItIsShown) {
    struct Process : BattleActionEffect::Base {
        std::string* told;
        char name;
        Process(std::string* told, char name) : told(told), name(name) {}
        void PreActionProc(BattleData&) override { *told += '-', *told += name; }
        void AfterEffectProc(BattleData&) override { *told += '+', *told += name; }
    };
    TestBattle battle;
    std::string told;
    auto action = make<BattleActionData>();
    for (char name : {'a', 'b', 'c'}) {
        auto buff = buffOn(1);
        buff->SetActionEffectProc(make<Process>(&told, name));
        action->setBuffData(buff);
    }
    action->PreActionProcess(battle.data);
    action->PreActionProcess(battle.data);
    action->getBuffList()[1]->ExecAfterEffectProc(battle.data);
    action->reflectServantLogicResult(battle.data);
    EXPECT_EQ(told, "-c-b-a+b+a+c");
    takeLog();
}

// Playing a device's record sets hp to resultHp for the servant on its reflect list, here from
// 7000 to 6000. With delayEnd in the device's script, hp stays at 7000.
TEST(BattleActions, OfADeviceThatEndsLaterLeaveTheHpThatTheyShowed) {
    TestBattle battle;
    battle.data.initQuest();
    auto device = table<TreasureDvcMaster>().getEntityFromId(1001001);
    for (bool endsLater : {false, true}) {
        // Changed on the table's own row, because the record carries only the device's id.
        device->script = endsLater ? Value::dictionary({{"delayEnd", 1}}) : Value();
        auto record = make<BattleActionData>();
        record->setTypeTA();
        record->treasureDvcId = device->id;
        record->addReflectLogicResultServantId(2);
        battle[2]->hp = 7000;
        battle[2]->resultHp = 6000;
        battle.stage.playActionData(record);
        EXPECT_EQ(battle[2]->hp, endsLater ? 7000 : 6000);
    }
}

// With three decks the index runs from 1 to 3, and a shift of 5 is cut to what is left: from index
// 1, down moves 2 and up 0; from index 3, up moves -2 and down 0. A direction with nothing left is
// invalid.
TEST(BattleActions, MoveABreakGaugeStepByStep) {
    auto enemy = make<BattleServantData>();
    enemy->shiftDeckList = {1, 2, 3};
    auto up = make<BattleActionData::UpShiftGaugeData>();
    auto down = make<BattleActionData::DownShiftGaugeData>();
    struct {
        int32_t index, up, down;
        bool isUpInvalid, isDownInvalid;
    } cases[] = {{1, 0, 2, true, false}, {3, -2, 0, false, true}};
    for (auto& each : cases) {
        enemy->shiftDeckIndex = each.index;
        EXPECT_EQ(up->GetShiftValue(enemy, 5), each.up);
        EXPECT_EQ(down->GetShiftValue(enemy, 5), each.down);
        EXPECT_EQ(up->IsInvalid(enemy), each.isUpInvalid);
        EXPECT_EQ(down->IsInvalid(enemy), each.isDownInvalid);
    }
    auto before = make<SimpleHpData>(), after = make<SimpleHpData>();
    before->Hp = 30, before->MaxHp = 100;
    after->Hp = after->MaxHp = 200;
    // One break makes two steps: the old gauge ends at 0, and the next one starts at its full 200.
    down->AddShiftHpData(1, 2, before, after);
    // GetHpData hands out the next entry and then null after the last; InitShiftHpPos goes back to
    // the first.
    auto step = down->GetHpData();
    ASSERT_TRUE(step);
    EXPECT_EQ(step->HpDetailList[0].EndHp, 0);
    EXPECT_EQ(step->HpDetailList[1].StartHp, 200);
    EXPECT_FALSE(down->GetHpData());
    down->InitShiftHpPos();
    EXPECT_EQ(down->GetHpData(), step);
}

TEST(BattleLog, TellsWhatThePlayerDidAndWhere) {
    auto log = make<BattleActionLogManager>();
    for (int32_t turn = 0; turn < 2; ++turn) {
        log->addLogSelectTarget(4);
        // 260 doesn't fit in one byte, so a wrong byte order would show in the numbers read back.
        log->addLogSelectCommand(0, 3, 260);
    }
    // The new manager must carry on at byte 32, since each of the two turns took 4 bytes for the
    // target and 12 for the command.
    auto resumed = make<BattleActionLogManager>();
    resumed->setHeader(log->getHeaderRaw());
    resumed->setData(log->getDataRaw());
    auto task = make<BattleLogicTask>();
    task->setActor(BattleLogicTask::ACTORTYPE::PLAYER_SERVANT, 1);
    auto skill = make<BattleSkillInfoData>();
    skill->skillId(77);
    skill->skilllv = 10;
    task->setActionSkill(skill, {5}, {2, 3}, false);
    resumed->addLogUseSkill(task);
    // The same task is used again, so the party {2, 3} must be gone: the entry is a count of 0 and
    // then 88.
    task->setCommandSpell(88, {}, {});
    resumed->addLogUseCommandSpell(task);

    // Reads four bytes at a time, so a header entry comes out as three numbers: the type, then the
    // low and the high half of the offset.
    auto numbers = [](const std::vector<uint8_t>& bytes) {
        std::vector<int32_t> read;
        for (size_t i = 0; i + 4 <= bytes.size(); i += 4)
            read.push_back(int32_t(bytes[i] | bytes[i + 1] << 8 | bytes[i + 2] << 16 | bytes[i + 3] << 24));
        return read;
    };
    EXPECT_EQ(numbers(resumed->getHeaderRaw().items()),
              (std::vector<int32_t>{1, 0, 0, 4, 4, 0, 1, 16, 0, 4, 20, 0, 2, 32, 0, 3, 60, 0}));
    // The skill's seven numbers are actor 1, target 5, a count of 2, targets 2 and 3, skill 77 and
    // level 10. They take 28 bytes, which puts the next entry's offset at 32 + 28 = 60.
    EXPECT_EQ(numbers(resumed->getDataRaw().items()),
              (std::vector<int32_t>{4, 0, 3, 260, 4, 0, 3, 260, 1, 5, 2, 2, 3, 77, 10, 0, 88}));
}
