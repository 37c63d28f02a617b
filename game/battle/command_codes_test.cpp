// What the sample world's command codes promise, from the first turn to the last.
#include "game/battle/test_battle.h"
#include "game/common/kinds/battle_command.h"
#include "game/masterdata/tables/system/constant.h"
#include <gtest/gtest.h>

namespace game {
namespace {
// What one turn brought: damage to the enemy, and the changes of the wearer's np and hp.
struct Turn {
    int64_t dealt = 0, np = 0, healed = 0;
};
constexpr size_t Turns = 4;

// What somebody does who wears such a code on all his cards. All strike alike: critically, and as hard as the last.
std::vector<Turn> fightWith(int64_t code) {
    constexpr int64_t own = 5;
    // Hurt is far below the full 10000 hp, so healing has room to show; Endless keeps the enemy
    // alive under all the blows.
    constexpr int32_t Hurt = 4000, Endless = 30000000;
    TestSetup setup;
    auto codes = Value::array();
    for (int32_t card = 0; card < 5; ++card) codes.add(own);
    setup.party = {{100100, 10000, 1000, {{"userCommandCodeIds", codes}, {"treasureDeviceId", 1001001}}}};
    setup.enemies = {{{990100, Endless, 1}}};
    auto row = TestBattle::row(setup);
    // Code 0 takes the same path, so the plain fight differs from the others in nothing but the
    // code.
    row.set("userCommandCode",
            Value::array({Value::dictionary({{"id", own}, {"userId", 100}, {"commandCodeId", code}})}));
    TestBattle battle(row, setup);
    // Leaves the random rate next to no room, so a difference in damage comes from the code and
    // not from luck.
    table<ConstantMaster>().Updated(
        Value::array({Value::dictionary({{"name", "ATTACK_RATE_RANDOM_MIN"}, {"value", 1000}}),
                      Value::dictionary({{"name", "ATTACK_RATE_RANDOM_MAX"}, {"value", 1001}})}));
    battle.stage.choose = [](const Cards& cards) {
        for (auto& card : cards) {
            if (!card) continue;
            card->type(int32_t(BattleCommand::TYPE::ARTS));
            card->addCriticalPoint(1000);
        }
        return Ids(std::vector{0, 1, 2});
    };
    std::vector<Turn> turns;
    // Each call first closes the turn before it, then resets hp and np and starts the next. The
    // first call only starts, the fifth only closes the fourth turn.
    battle.stage.tactics = [&](SilentStage&) {
        auto one = battle[1], enemy = battle[2];
        if (!turns.empty()) turns.back() = {Endless - enemy->hp, one->np, one->hp - Hurt};
        if (turns.size() == Turns) return;
        turns.emplace_back();
        one->hp = one->resultHp = Hurt;
        one->np = 0;
        enemy->hp = enemy->resultHp = Endless;
        battle.logic.endSelectSkillFaze();
    };
    battle.play("End", 600);
    return turns;
}
}

TEST(CommandCodes, HelpInEachTurnInWhichTheirCardStrikes) {
    constexpr int64_t none = 0;
    auto plain = fightWith(none);
    // The member pointer picks the one number that this code has to raise.
    for (auto [code, does] : {std::pair(8400010, &Turn::dealt), {8400020, &Turn::np}, {8400030, &Turn::healed}}) {
        auto helped = fightWith(code);
        ASSERT_EQ(helped.size(), Turns);
        // Turn by turn, because a sum would also pass if the code helped only in the first.
        for (size_t turn = 0; turn < Turns; ++turn)
            EXPECT_GT(helped[turn].*does, plain[turn].*does) << code << " in turn " << turn;
    }
}
}
