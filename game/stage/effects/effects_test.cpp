#include "engine/core/test_log.h"
#include "engine/scene/layout.h"
#include "game/stage/effects/battle_move_object.h"
#include "game/stage/effects/battle_se_manager.h"
#include "game/stage/effects/battle_ui_range_label.h"
#include <gtest/gtest.h>

using namespace game;

struct StageEffects : testing::Test {
    ~StageEffects() override { world().clear(); }
    static GameObject& build(const std::string& layout) {
        return world().addRoot(&buildTree(readLayout(layout, "test"), "scene"));
    }
};

TEST_F(StageEffects, AStarFallsToItsFloorAndFliesToItsCounterOnce) {
    auto& scene = build("scene\n  star BattleMoveObject\n");
    auto& star = *scene.getBelow<BattleMoveObject>();
    auto height = [&] { return star.gameObject().position().y; };
    star.gameObject().position({0, 2, 0});
    star.setAction({0, 1, 0});
    star.velocity = {0, 2, 0};
    world().frame(0.1);
    EXPECT_GT(height(), 2); // still rising
    for (int32_t i = 0; i < 20; ++i) world().frame(0.1);
    EXPECT_GE(height(), 1.09f);
    EXPECT_LE(height(), 1.12f);

    int32_t arrivals = 0;
    star.SetEasingType(BattleMoveObject::EASING::EASEINBACK);
    star.StartNotTweenMove({0, 0, 0}, {10, 0, 0}, 1, 0, [&](auto&) { ++arrivals; });
    for (int32_t i = 0; i < 6; ++i) world().frame(0.1);
    EXPECT_EQ(star.gameObject().localPosition(), Vec3(0, 0, 0)); // it waits, then leaps
    for (int32_t i = 0; i < 6; ++i) world().frame(0.1);
    EXPECT_EQ(star.gameObject().localPosition(), Vec3(10, 0, 0));
    EXPECT_EQ(arrivals, 1);
}

TEST_F(StageEffects, AnArchiveOfSoundsThatIsMissingAnswersOnce) {
    auto& sounds = *build("scene\n  sounds BattleSeManager\n").getBelow<BattleSeManager>();
    int32_t answers = 0;
    sounds.LoadSoundAsset("Nowhere", [&](auto& archive) { answers += archive ? 100 : 1; });
    for (int32_t i = 0; i < 5; ++i) world().frame(0.1);
    EXPECT_EQ(answers, 1);
}
TEST_F(StageEffects, AWordStepsAsideForTheNumberOfItsMoment) {
    auto& scene = build("scene\n  word BattleUIRangeLabel 100x20\n    textLabel \"x\" 100x20\n");
    auto& label = *scene.getBelow<BattleUIRangeLabel>();
    struct Case {
        BattleServantData::Adjustment adjustment;
        bool recovery;
        Vec3 shift;
    };
    for (auto& [adjustment, recovery, shift] :
         {Case{{}, false, {5, -35, 0}}, Case{{.isCritical = true}, true, {-9, -68, 0}},
          Case{{.isNoDamage = true}, true, {0, -25, 0}}}) {
        for (int32_t again = 0; again < 2; ++again)
            label.SetAdjustLabelOffset("word",
                                       {.adjustment = &adjustment, .recovery = recovery, .ispopAdjustment = true});
        EXPECT_EQ(label.textLabel->gameObject().localPosition(), shift);
    }
}
