/*
 * Builds small models by hand and checks which part getNodeFromLvName picks from them, by stage,
 * owner, size and rule. The fixture gives each test a fresh model and empties the world when the
 * test ends.
 */
#include "game/common/helpers/transform_helper.h"
#include <gtest/gtest.h>

using namespace game;

struct TestActor : StagedActor {
    int32_t stage = 0;
    int32_t LimitImageIndex() const override { return stage; }
    COMPONENT(TestActor)
};
FIELDS(TestActor)

struct PartsOfModels : testing::Test {
    GameObject& model = world().addRoot(new GameObject("model"));
    ~PartsOfModels() override { world().clear(); }
    std::string part(const char* name, int32_t level, bool useNewRule = false) {
        return getNodeFromLvName(model, name, level, useNewRule).name();
    }
};

// Stages count from 0 and levels from 1, so stage 1 makes level -1 look for level 2. Level 4 has
// no part of its own and falls back to the plain "en_Head".
TEST_F(PartsOfModels, AStageHasItsOwn) {
    auto& actor = model.add<TestActor>();
    actor.stage = 1;
    for (auto name : {"en_Head_level_1_3", "en_Head_level_2 (1)", "en_Head"}) model.addChild(name);
    struct {
        int32_t level;
        const char* part;
    } const cases[] = {{1, "en_Head_level_1_3"},
                       {2, "en_Head_level_2 (1)"},
                       {3, "en_Head_level_1_3"},
                       {4, "en_Head"},
                       {-1, "en_Head_level_2 (1)"}};
    for (auto& c : cases) EXPECT_EQ(part("en_Head", c.level), c.part) << c.level;
    // An empty name and a name that no part has both give back the model itself.
    EXPECT_EQ(part("", 1), "model");
    EXPECT_EQ(part("en_Tail", 1), "model");

    model.child("en_Head_level_2 (1)")->isActive(false); // the plain one is seen, so it goes first
    EXPECT_EQ(part("en_Head", 2), "en_Head");
    // With both hidden, the stage's own part goes before the plain one again.
    model.child("en_Head")->isActive(false);
    EXPECT_EQ(part("en_Head", 2), "en_Head_level_2 (1)");
}
TEST_F(PartsOfModels, ActorsBelowKeepTheirs) {
    model.add<TestActor>();
    auto& rider = model.addChild("rider");
    rider.add<TestActor>();
    auto& riders = rider.addChild("en_Head");
    // Large parts go first, so the rider's head would win by size if the model could see it.
    riders.localScale(Vec3(5));
    auto& own = model.addChild("en_Head");
    EXPECT_EQ(&getNodeFromLvName(model, "en_Head", -1, false), &own);
    EXPECT_EQ(&getNodeFromLvName(rider, "en_Head", -1, false), &riders);
}
TEST_F(PartsOfModels, SizeDecidesThenTheRule) {
    struct {
        std::vector<std::pair<const char*, float>> parts;
        const char *byOldRule, *byNewRule;
    } const cases[] = {
        {{{"A", 0}, {"A (1)", 1}, {"AA", 0}}, "A (1)", "A (1)"},
        {{{"A", 1}, {"A (1)", 1}, {"AA", 1}}, "AA", "A (1)"},
        {{{"A (1)", 1}, {"A (3)", 1}, {"A (2)", 1}}, "A (1)", "A (2)"}, // compared with the first one's number
        {{{"A (3)", 1}, {"A (1)", 1}}, "A (3)", "A (3)"},
    };
    for (auto& c : cases) {
        // Parts of the row before would compete with the new ones, so they are destroyed and a
        // frame runs before the next are added.
        DestroyChildren(model);
        world().frame(0.1);
        for (auto& [name, scale] : c.parts) model.addChild(name).localScale({1, 1, scale});
        EXPECT_EQ(part("A", 1), c.byOldRule);
        EXPECT_EQ(part("A", 1, true), c.byNewRule);
    }
}
