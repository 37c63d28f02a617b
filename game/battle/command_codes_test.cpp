// What the sample world's command codes promise, from the first turn to the last.
#include "game/battle/test_battle.h"
#include "game/common/kinds/buff_list.h"
#include <gtest/gtest.h>

namespace game {
TEST(CommandCodes, HelpInEachTurnInWhichTheirCardStrikes) {
    constexpr int32_t Hurt = 4000, Turns = 4;
    // Whoever wears one of a kind on all his cards: how much it helped in the turn in which it helped least.
    auto least = [&](int64_t kind, auto help) {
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
        std::vector<int64_t> helped;
        battle.stage.watch = [&](const BattleActionData&) {
            if (!helped.empty()) helped.back() = std::max(helped.back(), int64_t(help(*battle[1])));
        };
        battle.stage.tactics = [&](SilentStage&) {
            auto one = battle[1];
            EXPECT_EQ(one->BuffData()->GetAllCommandCodeBuff().size(), 1)
                << kind << " has gone in turn " << helped.size();
            one->hp = one->resultHp = Hurt;
            if (helped.size() == Turns) return;
            helped.push_back(0);
            battle.logic.endSelectSkillFaze();
        };
        battle.play("End", 600);
        EXPECT_EQ(helped.size(), Turns);
        return std::ranges::min(helped);
    };
    auto strengthens = [](BuffList::TYPE type) {
        return [type](BattleServantData& one) {
            return std::ranges::count_if(one.BuffData()->getActiveListDebug(), [&](auto& buff) {
                return table<BuffMaster>().getEntityFromId(buff->buffId)->type == int32_t(type);
            });
        };
    };
    EXPECT_GT(least(8400010, strengthens(BuffList::TYPE::UP_CRITICALDAMAGE)), 0);
    EXPECT_GT(least(8400020, strengthens(BuffList::TYPE::UP_DROPNP)), 0);
    EXPECT_GT(least(8400030, [](BattleServantData& one) { return one.hp - Hurt; }), 300) << "three of his cards struck";
}
}
