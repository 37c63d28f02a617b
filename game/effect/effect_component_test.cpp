/*
 * Steps the world clock by hand over a small scene and looks at what the effects have left there.
 * The fixture owns the scene root and clears the world after each test, and run() moves time on.
 * The tests cover the end of built-in effects, the way back to a pool, the messages to an actor
 * about its buff, and the choice between weighted sets.
 */
#include "engine/core/test_log.h"
#include "engine/scene/resources.h"
#include "game/assets/spawner.h"
#include "game/effect/effect_component.h"
#include "game/effect/effect_parts.h"
#include <gtest/gtest.h>

using namespace game;

struct BattleEffects : testing::Test {
    ~BattleEffects() override { world().clear(); }
    GameObject& scene = world().addRoot(new GameObject("scene"));
    static void run(double seconds) {
        // Time moves in whole frames of 0.05 s, so a span that is no multiple is rounded up: 0.06
        // takes two frames.
        for (; seconds > 0; seconds -= 0.05) world().frame(0.05);
    }
};

TEST_F(BattleEffects, EveryBuiltInEffectShowsSomethingAndEnds) {
    auto names = Resources::names("effect");
    ASSERT_GT(names.size(), 60u);
    for (auto& name : names) {
        SCOPED_TRACE(name);
        Ptr<GameObject> effect = createObject(Resources::object(name), &scene);
        EXPECT_FALSE(effect->allBelow<Renderer>().empty() && effect->allBelow<Widget>().empty());
        auto component = effect->get<EffectComponent>();
        // An effect that loops, or has no EffectComponent, must still be there after its time.
        bool ends = component && !component->loop;
        float whole = component ? component->endtime + component->losttime : 1;
        // The 0.06 is more than one frame, so rounding up can't reach the end: of 10 s, 9.94
        // become 9.95. The next 0.2 s pass it.
        run(whole - 0.06);
        EXPECT_TRUE(effect);
        run(0.2);
        EXPECT_EQ(bool(effect), !ends);
        if (effect) destroy(effect);
    }
    EXPECT_EQ(takeLog(), "");
}

TEST_F(BattleEffects, AnEffectOfThePoolGoesBackAndLivesAgain) {
    auto& pool = scene.addChild("pool").add<Spawner>();
    auto seed = Resources::object("effect/ef_hit01");
    pool.Precache(seed, 1);
    while (!pool.HasCached()) {
    }
    // The second round starts after the first copy was put away, so time or particles left over
    // from it would show.
    for (int32_t round = 0; round < 2; ++round) {
        Ptr<GameObject> effect = pool.Spawn(seed);
        run(0.1);
        EXPECT_TRUE(effect->isShown());
        EXPECT_GT(effect->find("sparks")->get<ParticleSystem>()->particleCount(), 0);
        run(0.8);
        ASSERT_TRUE(effect);
        EXPECT_FALSE(effect->isShown());
    }
}

struct EffectActor : Component { // what the battle's actors answer
    std::vector<int32_t> reserved, shown;
    void AddReservedEffectBuffIconId(int32_t id) { reserved.push_back(id); }
    void ActiveReservedBuffEffect(int32_t id) { shown.push_back(id); }
    COMPONENT(EffectActor)
};
FIELDS(EffectActor)
CALLABLE(EffectActor, AddReservedEffectBuffIconId, ActiveReservedBuffEffect)

TEST_F(BattleEffects, ALastingBuffIsShownOnceTheEffectBeforeItEnds) {
    auto& actor = scene.addChild("actor").add<EffectActor>();
    auto& effect = scene.addChild("effect").add<EffectComponent>();
    effect.endtime = effect.losttime = 0.5f;
    effect.SetBattleActor(actor.gameObject(), 302);
    run(0.4);
    EXPECT_EQ(actor.reserved, std::vector{302});
    EXPECT_TRUE(actor.shown.empty());
    run(1);
    EXPECT_EQ(actor.shown, std::vector{302});
}

TEST_F(BattleEffects, OneOfSeveralSetsIsDrawnByItsWeight) {
    auto& choice = scene.addChild("choice");
    // Switched off while it is built, so that the draw waits until both sets have their pictures.
    // Weight 0 has no share in it, which makes the outcome certain.
    choice.isActive(false);
    for (int32_t weight : {0, 5}) {
        auto& set = choice.addChild("set" + std::to_string(weight));
        set.add<BattleSwitchData>().weight = weight;
        set.addChild("picture");
    }
    choice.add<BattleRandomSwitchObj>();
    choice.isActive(true);
    EXPECT_FALSE(choice.find("set0")->child("picture")->isActive());
    EXPECT_TRUE(choice.find("set5")->child("picture")->isActive());
}
