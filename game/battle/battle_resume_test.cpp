// A battle that is interrupted in any of its turns goes on as it would have.
#include "engine/core/test_log.h"
#include "game/battle/test_battle.h"
#include <gtest/gtest.h>

using namespace game;

TEST(BattleResume, GoesOnAsItWouldHave) {
    std::vector<Value::Member> device = {{"treasureDeviceId", 1001001}, {"skillId1", 1001001}, {"skillLv1", 3}};
    TestSetup setup{.party = {{100100, 5000, 900, device}, {100200, 9000, 900, device}, {100300, 9000, 900}, {100400}},
                    .enemies = {{{990100, 4000, 4000}, {990200, 9000, 4000}},
                                {{990300, 9000, 4000}, {990100, 4000}, {990200, 4000}, {990200, 3000}}},
                    .questId = 1000002,
                    .isSaved = true};
    auto row = TestBattle::row(setup);
    row.set("verifyMode", 1);

    // The player uses each skill as soon as it is ready.
    using Moment = std::array<int32_t, 4>; // wave, turn, skills that wait, stars
    auto act = [](SilentStage& stage) {
        Moment now{stage.data->wavecount, stage.data->turnCount, 0, stage.data->getTotalCriticalPoint()};
        Ref<BattleSkillInfoData> ready;
        for (auto& servant : stage.data->getFieldPlayerServantList()) {
            for (auto& skill : servant->getActiveSkillInfos()) {
                if (!skill->isChargeOK()) ++now[2];
                if (!ready && skill->isUseSkill && skill->isChargeOK()) ready = skill;
            }
        }
        if (ready)
            stage.logic->wantUseSkill(ready, ready->svtUniqueId, -1);
        else
            stage.logic->endSelectSkillFaze();
        return now;
    };
    std::vector<Moment> moments;
    std::string expected;
    {
        TestBattle battle(row, setup);
        battle.stage.tactics = [&](SilentStage& stage) { moments.push_back(act(stage)); };
        ASSERT_TRUE(battle.play());
        expected = battle.outcome();
    }
    ASSERT_GT(moments.size(), 8);
    for (size_t stop = 0; stop < moments.size(); ++stop) {
        {
            TestBattle battle(row, setup);
            size_t acts = 0;
            battle.stage.tactics = [&](SilentStage& stage) {
                if (acts++ < stop) act(stage);
            };
            while (acts <= stop && !battle.isOver()) world().frame(0.1);
        }
        TestBattle battle(row, setup);
        std::vector<Moment> rest;
        battle.stage.tactics = [&](SilentStage& stage) { rest.push_back(act(stage)); };
        ASSERT_TRUE(battle.play());
        EXPECT_EQ(rest, std::vector<Moment>(moments.begin() + ptrdiff_t(stop), moments.end())) << stop;
        EXPECT_EQ(battle.outcome(), expected) << "interrupted at " << stop;
    }
    takeLog();
}
