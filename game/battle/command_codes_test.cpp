// What the sample world's command codes promise, from the first turn to the last.
#include "game/battle/test_battle.h"
#include <gtest/gtest.h>

namespace game {
TEST(CommandCodes, HelpInEachTurnInWhichTheirCardStrikes) {
    constexpr int32_t CRITICAL = 8400010, NP = 8400020, HEALING = 8400030, Hurt = 4000, Turns = 4;
    auto healed = [&](int64_t kind) {
        constexpr int64_t own = 5;
        TestSetup setup;
        auto codes = Value::array();
        for (int32_t card = 0; card < 5; ++card) codes.add(own);
        setup.party = {{100100, 10000, 1000, {{"userCommandCodeIds", codes}}}}; // so all cards are his
        setup.enemies = {{{990100, 30000000, 1}}};
        auto row = TestBattle::row(setup);
        row.set("userCommandCode",
                Value::array({Value::dictionary({{"id", own}, {"userId", 100}, {"commandCodeId", kind}})}));
        TestBattle battle(row, setup);
        int32_t turn = 0, most = 0;
        battle.stage.tactics = [&](SilentStage&) {
            auto one = battle[1];
            if (turn) most = std::max(most, one->hp - Hurt);
            EXPECT_EQ(one->BuffData()->GetAllCommandCodeBuff().size(), 1) << kind << " has gone in turn " << turn;
            one->hp = one->resultHp = Hurt;
            one->np = 0;
            if (++turn <= Turns) battle.logic.endSelectSkillFaze();
        };
        battle.play("End", 600);
        EXPECT_GT(turn, Turns);
        return most;
    };
    EXPECT_LE(healed(CRITICAL), 0);
    EXPECT_LE(healed(NP), 0);
    EXPECT_GT(healed(HEALING), 300) << "three of his cards struck";
}
}
