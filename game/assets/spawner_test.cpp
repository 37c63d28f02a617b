/*
 * Drives a Spawner in a small scene and checks which copies it hands out, in what state, and which
 * messages they get. Each template made by seed() carries a component that logs its name on
 * OnSpawn and OnDespawn, and the tests compare that log through took(). Filling happens inside
 * HasCached(), so a test calls it after Precache() and before it relies on pooled copies.
 */
#include "engine/scene/clip_player.h"
#include "engine/scene/test_parts.h"
#include "game/assets/spawner.h"

using namespace game;

struct Spark : Component {
    void OnSpawn() { say("+" + gameObject().name()); }
    void OnDespawn() { say("-" + gameObject().name()); }
    COMPONENT(Spark)
};
FIELDS(Spark)
CALLABLE(Spark, OnSpawn, OnDespawn)

struct Pool : CleanWorld {
    // These members depend on each other from top to bottom, and C++ initialises them in the order
    // of declaration, so that order must stay.
    GameObject& scene = world().addRoot(new GameObject("battle"));
    GameObject& home = scene.addChild("pool");
    Spawner& spawner = home.add<Spawner>();
    GameObject& seed(const char* name) {
        auto& made = scene.addChild(name);
        made.add<Spark>();
        // A place other than zero, so that a copy which keeps its template's place can be told
        // from one that was merely reset.
        made.localPosition({1, 2, 3});
        return made;
    }
};

// The second request for a adds nothing: 20 + 20 + 5 = 45, not 75 or more. The first HasCached()
// stops at 40 and says false, the second makes the last five, so the calls and the counts must
// stay in this order.
TEST_F(Pool, FillsItselfOverSeveralFrames) {
    auto &a = seed("a"), &b = seed("b"), &c = seed("c");
    spawner.Precache(&a, 20);
    spawner.Precache(&a, 50);
    spawner.Precache(&b, 20);
    spawner.Precache(&c, 5);
    EXPECT_FALSE(spawner.HasCached());
    EXPECT_EQ(home.children().size(), 40);
    EXPECT_TRUE(spawner.HasCached());
    EXPECT_EQ(home.children().size(), 45);
    EXPECT_FALSE(home.children()[0]->isActive());
}

TEST_F(Pool, ThingsComeOutAsNewAndGoBack) {
    auto& spark = seed("spark");
    spawner.Precache(&spark, 2);
    ASSERT_TRUE(spawner.HasCached());
    Ptr<GameObject> first = spawner.Spawn(&spark), second = spawner.Spawn(&spark, {7, 8, 9}, {1, 0, 0, 0});
    EXPECT_EQ(first->localPosition(), Vec3(1, 2, 3));
    EXPECT_EQ(second->position(), Vec3(7, 8, 9));
    EXPECT_EQ(first->parent(), &scene);
    Ptr<GameObject> further = spawner.Spawn(&spark); // none is left
    EXPECT_EQ(took(), "+spark(1) +spark(2) +spark(3) ");

    // What came from the pool survives below what goes; the rest goes with it.
    first->parent(second);
    second->parent(further);
    first->localScale({5, 5, 5});
    spawner.Despawn(further, true);
    // The repeated call, and the one for first below, must not log a second "-": each copy is told
    // once, parents before children.
    spawner.Despawn(further, true);
    spawner.Despawn(first, true);
    EXPECT_EQ(took(), "-spark(3) -spark(2) -spark(1) ");
    frames(1);
    EXPECT_FALSE(further);
    ASSERT_TRUE(first && second);
    EXPECT_EQ(first->parent(), &home);
    EXPECT_FALSE(first->isActive());
    EXPECT_EQ(spawner.Spawn(&spark), first);
    EXPECT_EQ(first->localScale(), Vec3(1, 1, 1));
    // With false no OnDespawn is sent, so the log holds only the "+" of the Spawn above.
    spawner.Despawn(first, false);
    EXPECT_EQ(took(), "+spark(1) ");
}

TEST_F(Pool, AFullOneMayTakeBackWhatIsInUse) {
    auto& spark = seed("spark");
    spawner.Precache(&spark, 2, SpawnerOverflowPolicy::Recycle);
    ASSERT_TRUE(spawner.HasCached());
    auto first = spawner.Spawn(&spark), second = spawner.Spawn(&spark);
    // Drops the two "+" entries, so that the next check sees only what recycling logs.
    took();
    EXPECT_EQ(spawner.Spawn(&spark), second);
    EXPECT_EQ(took(), "-spark(2) +spark(2) ");
    EXPECT_EQ(spawner.Spawn(&spark), first);
    destroy(first); // by mistake: its place is filled again
    frames(1);
    EXPECT_NE(spawner.Spawn(&spark), nullptr);
}

TEST_F(Pool, BuiltInTemplatesByPath) {
    layoutText = [](const std::string& path) { return path == "effect/hit" ? "Spark" : ""; };
    spawner.Precache("effect/hit", 1);
    // This path has an empty layout and so no template: it adds no child, doesn't keep HasCached()
    // from being true, and spawns nothing.
    spawner.Precache("effect/none", 1);
    EXPECT_TRUE(spawner.HasCached());
    EXPECT_EQ(home.children().size(), 1);
    EXPECT_EQ(spawner.Spawn("effect/none"), nullptr);
    auto hit = spawner.Spawn("effect/hit");
    ASSERT_NE(hit, nullptr);
    EXPECT_EQ(took(), "+" + hit->name() + " ");
}

// A battle's numbers go back in the very moment in which their clip ends, or just before.
TEST_F(Pool, AClipThatWasNearlyOverBeginsAnew) {
    auto& number = seed("number");
    auto& player = number.add<ClipPlayer>();
    player.clip(Clip::read(textLines("show 1\n  . x 0 0 1 100"), "test")[0]);
    spawner.Precache(&number, 1);
    ASSERT_TRUE(spawner.HasCached());
    auto shown = spawner.Spawn(&number);
    // Ten steps of 0.099 make 0.99 of a clip that lasts 1, so x is close to 100. After the respawn
    // one step of 0.1 must give a small x; a clip that went on from its old time would be at 1.09,
    // past its end.
    for (int32_t i = 0; i < 10; ++i) world().frame(0.099);
    EXPECT_GT(shown->localPosition().x, 80);
    spawner.Despawn(shown, true);
    ASSERT_EQ(spawner.Spawn(&number), shown);
    world().frame(0.1);
    EXPECT_LT(shown->localPosition().x, 20);
}
