// A battle that is interrupted in any of its turns goes on as it would have.
#include "engine/core/test_log.h"
#include "game/battle/battle_action_log.h"
#include "game/battle/test_battle.h"
#include <gtest/gtest.h>

using namespace game;

static std::string outcome(TestBattle& battle) {
    std::ostringstream told;
    auto& data = battle.data;
    told << "won " << data.isResultWin() << ", wave " << data.wavecount << ", turns " << data.totalTurnCount
         << ", draws " << battle.logic.brandom->logicCount << "/" << battle.logic.brandom->gutsCount << ", stars "
         << data.criticalstars << "/" << data.totalCriticalStars << ", log ";
    auto bytes = data.actionLogManager->getDataRaw();
    auto& log = bytes.items();
    told << log.size() << "/" << std::hash<std::string_view>()({reinterpret_cast<const char*>(log.data()), log.size()});
    for (auto& one : data.getServantList())
        told << "; " << one->uniqueId << ": " << one->hp << " " << one->np << " " << one->nexttpturn << " "
             << one->BuffData()->getActiveListDebug().size();
    return told.str();
}

TEST(BattleResume, GoesOnAsItWouldHave) {
    std::vector<Value::Member> device = {{"treasureDeviceId", 1001001}, {"skillId1", 1001001}, {"skillLv1", 3}};
    TestSetup setup{.party = {{100100, 9000, 900, device}, {100200, 9000, 900, device}, {100300, 9000, 900}, {100400}},
                    .enemies = {{{990100, 4000, 300}, {990200, 3000, 300}}, {{990300, 9000, 900}}},
                    .questId = 1000002,
                    .isSaved = true};
    auto row = TestBattle::row(setup);
    row.set("verifyMode", 1);

    using Turn = std::pair<int32_t, int32_t>; // wave and turn
    std::vector<Turn> turns;
    auto now = [](SilentStage& stage) { return Turn(stage.data->wavecount, stage.data->turnCount); };
    std::string expected;
    {
        TestBattle battle(row, setup);
        battle.stage.tactics = [&](SilentStage& stage) {
            turns.push_back(now(stage));
            stage.logic->endSelectSkillFaze();
        };
        ASSERT_TRUE(battle.play());
        expected = outcome(battle);
    }
    ASSERT_GT(turns.size(), 3);
    for (auto& stop : turns) {
        {
            TestBattle battle(row, setup);
            battle.stage.tactics = [&](SilentStage& stage) {
                if (now(stage) != stop) stage.logic->endSelectSkillFaze();
            };
            ASSERT_TRUE(battle.play("Faze_Tactical"));
        }
        TestBattle battle(row, setup);
        std::optional<Turn> first;
        battle.stage.tactics = [&](SilentStage& stage) {
            auto here = now(stage);
            if (!first) first = here;
            stage.logic->endSelectSkillFaze();
        };
        ASSERT_TRUE(battle.play());
        EXPECT_EQ(first, stop) << "it did not begin again";
        EXPECT_EQ(outcome(battle), expected) << "interrupted in turn " << stop.second;
    }
    takeLog();
}
