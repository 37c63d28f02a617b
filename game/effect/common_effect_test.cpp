// Effects from their start to their end, and what is known of those below an object.
#include "engine/core/test_log.h"
#include "engine/scene/layout.h"
#include "engine/view/widget.h"
#include "game/assets/test_storage.h"
#include "game/effect/common_effect_manager.h"
#include "game/effect/touch_effect_manager.h"

using namespace game;

namespace {
// Gives each test a layer to put effects below and a string that collects what callbacks report.
// The world is cleared at the end, so no object of one test is left for the next.
struct Effects : testing::Test {
    GameObject& layer = world().addRoot(new GameObject("layer"));
    std::string told;

    ~Effects() override { world().clear(); }
    auto say(std::string what) {
        return [this, what] { told += what; };
    }
    // Runs the world in steps of 0.05 seconds, so 0.5 makes ten frames. Repeated subtraction
    // leaves a tiny remainder, and the 1e-6 keeps that from adding another frame.
    static void frames(double seconds) {
        for (; seconds > 1e-6; seconds -= 0.05) world().frame(0.05);
    }
    // Builds a template below an inactive seed and has the manager copy it below the layer. The
    // clips give each stage its own x: the start moves from 0 to 10 within a second, the loop
    // stands at 20 and the end at 30. So place() tells which stage is playing.
    CommonEffectComponent& effect(const std::string& fields, bool isSkip = false, bool hasClips = true) {
        auto layout = "CommonEffectComponent " + fields +
                      (hasClips ? R"( ClipPlayer
  clips
    glow_start 1
      . x 0 0  1 10
    glow_loop 1
      . x 0 20  1 20
    glow_end 1
      . x 0 30  1 30
)"
                                : "\n");
        auto& seed = world().addRoot(&buildTree(readLayout("seed\n", "seed"), "seed"));
        seed.isActive(false);
        auto& made = buildTree(readLayout(layout, "glow"), "glow");
        made.parent(&seed);
        auto created = CommonEffectManager::Create(&layer, "Talk/glow", &made, {.isSkip = isSkip});
        EXPECT_TRUE(created);
        return *created;
    }
    // Looks at the first child only. Without one it gives -1, an x that none of the clips reaches.
    float place() { return layer.children().empty() ? -1 : layer.children()[0]->localPosition().x; }
};
}

TEST_F(Effects, PlaysItsStagesUntilItIsStopped) {
    auto& glow = effect("loop=true losttime=2");
    // A copy of a template is busy from the start but has nothing to load, so IsStart holds at
    // once.
    EXPECT_TRUE(CommonEffectManager::IsBusy(&layer, "Talk/glow") && CommonEffectManager::IsStart(&layer));
    EXPECT_FALSE(CommonEffectManager::IsBusy(&layer, "Talk/other"));
    frames(0.5);
    EXPECT_LT(place(), 10);
    frames(5);
    // After 5.5 seconds the one-second start is long over, and 20 shows that the loop goes on
    // until somebody stops it.
    EXPECT_EQ(place(), 20);
    glow.Stop(true, say("over"));
    // The end clip lasts one second, yet after 1.5 the object still stands at 30, because losttime
    // keeps it for a while. The callback is looked for only after 4.5 seconds in all.
    frames(1.5);
    EXPECT_EQ(place(), 30);
    frames(3);
    EXPECT_EQ(told, "over");
    EXPECT_FALSE(CommonEffectManager::IsBusy(&layer));
}
TEST_F(Effects, WithoutClipsItTakesItsTimes) {
    // Without clips the stages take their length from the fields. One second of endtime and one of
    // losttime make two, so the checks at 1.8 and 2.3 seconds lie on either side of the end.
    effect("endtime=1 losttime=1", false, false).Stop(true, say("over"));
    frames(1.8);
    EXPECT_TRUE(CommonEffectManager::IsBusy(&layer));
    frames(0.5);
    EXPECT_EQ(told, "over");
    EXPECT_FALSE(CommonEffectManager::IsBusy(&layer));
}
TEST_F(Effects, SkippedOnesAreNotShownUnlessTheyLoop) {
    effect("", true);
    effect("loop=true", true);
    frames(0.2);
    // Of the two skipped effects only the looping one is left. Its x of 20 belongs to the loop
    // clip, so it has passed over the start, which reaches no more than 10.
    EXPECT_EQ(CommonEffectManager::Get(&layer).size(), 1u);
    EXPECT_EQ(place(), 20);
    // Here true is isSkip, which ends the effect without its end stage. The answer is true since
    // nothing is being loaded, and a short run of frames is enough for it to be gone.
    EXPECT_TRUE(CommonEffectManager::Stop(&layer, true));
    frames(0.1);
    EXPECT_FALSE(CommonEffectManager::IsBusy(&layer));
}
TEST_F(Effects, APausedOneIsNeitherSeenNorPlayedBeforeItsTime) {
    auto clips = "CommonEffectComponent ClipPlayer\n  clips\n    glow_start 1\n      . x 0 5  1 10\n";
    auto& object = buildTree(readLayout(clips, "glow"), "glow");
    object.parent(&layer);
    auto& glow = *object.get<CommonEffectComponent>();
    // The last argument pauses it. The clip would put x at 5 from its first moment, so a place of
    // 0 shows that it hasn't been applied at all.
    glow.Init("Talk/glow", false, true);
    frames(2);
    EXPECT_FALSE(object.isActive());
    EXPECT_EQ(place(), 0);
    // A paused effect counts as busy, though not as one that is being loaded.
    EXPECT_TRUE(CommonEffectManager::IsBusy(&layer) && CommonEffectManager::IsStart(&layer));
    glow.Resume(false);
    frames(0.5);
    EXPECT_TRUE(object.isActive());
    // Half a second into the clip x is about 7.5 on its way from 5 to 10, so time spent in the
    // pause didn't count.
    EXPECT_GT(place(), 5);
}
// It may be drawn before its first update. What its clip calls is called then, and once.
TEST_F(Effects, StandsAtOnceAsItBegins) {
    // Each row holds a way to begin, the x expected before any frame has run, and how often the
    // clip's action has been called half a second later.
    struct {
        std::string how;
        std::function<void(CommonEffectComponent&)> begin;
        float place;
        int32_t calls;
    } ways[] = {{"with its start", [](auto& glow) { glow.Init(); }, 5, 1},
                {"after a pause", [](auto& glow) { glow.Init(false, true), glow.Resume(false); }, 5, 1},
                {"in its loop", [](auto& glow) { glow.ForceLoop(); }, 10, 0},
                {"in its loop after all", [](auto& glow) { glow.Init(), glow.ForceLoop(); }, 10, 0}};
    for (auto& way : ways) {
        // The loop clip moves only y. An x of 10 in the loop therefore comes from the end of the
        // start clip, which has to be applied even when that stage is passed over.
        auto& object = buildTree(readLayout(R"(CommonEffectComponent loop=true CommonEffectActionComponent ClipPlayer
  clips
    glow_start 1
      . x 0 5  1 10
      0 CallStartAction
    glow_loop 1
      . y 0 20  1 20
)",
                                            "glow"),
                                 "glow");
        object.parent(&layer);
        int32_t calls = 0;
        object.get<CommonEffectActionComponent>()->SetStartAction([&] { ++calls; });
        way.begin(*object.get<CommonEffectComponent>());
        EXPECT_EQ(object.localPosition().x, way.place) << way.how;
        // Placing the object must not call the clip's action yet. If the loop is forced before the
        // first update, the action at second 0 of the start is never called.
        EXPECT_EQ(calls, 0) << way.how;
        frames(0.5);
        EXPECT_EQ(calls, way.calls) << way.how;
        // The start action refers to this round's counter, so the object has to go before the
        // round ends.
        destroyNow(&object);
    }
}
TEST_F(Effects, OneThatDoesNotExistIsToldAndLeavesNothing) {
    CommonEffectManager::Create(&layer, "Talk/nowhere", {},
                                [this](auto effect) { told += effect ? "there" : "missing"; });
    frames(0.1);
    EXPECT_EQ(told, "missing");
    EXPECT_FALSE(CommonEffectManager::IsBusy(&layer));
    takeLog();
}

struct MenuEffects : StorageTest {};
TEST_F(MenuEffects, StoriesPlayTheOneThatIsTried) {
    publish("Effect/Talk/new", bundleOf({{"glow.template.txt", "glow CommonEffectComponent loop=true\n"}}));
    setUp();
    auto& scene = world().addRoot(new GameObject("scene"));
    scene.add<CommonEffectManager>();
    // 1 is the place of "Talk/TestBackEffect" in testEffects, the name that is asked for next.
    CommonEffectManager::SetTestEffectPrefab(1, "Talk/new");
    CommonEffectManager::Create(&scene, "Talk/TestBackEffect");
    // Get leaves out effects that are still being loaded, so this waits for the real one.
    runUntil([&] { return !CommonEffectManager::Get(&scene).empty(); });
    EXPECT_EQ(CommonEffectManager::Get(&scene)[0]->EffectName(), "Effect/Talk/new");
    // The effect carries the name of the one that is tried, yet it is stopped by the name the
    // story uses. Both creating and finding have to translate that name.
    CommonEffectManager::Stop(&scene, "Talk/TestBackEffect", true);
    world().frame(0.1);
    EXPECT_FALSE(CommonEffectManager::IsBusy(&scene));
}
// Whoever shows one needn't know whether they are there.
TEST_F(MenuEffects, ComeWithTheFirstScreenThatHasThem) {
    publish("Effect/Skin/01", bundleOf({{"ef_snow.template.txt", "ef_snow Widget depth=5\n"}}));
    setUp();
    auto& scene = world().addRoot(&buildTree(readLayout("scene\n"
                                                        "  manager CommonEffectManager\n"
                                                        "  first UISkinnedEffectLoad skinEffects=ef_snow,ef_rain\n"
                                                        "  second UISkinnedEffectLoad skinEffects=ef_snow "
                                                        "SetDepthZero=true\n",
                                                        "test"),
                                             "scene"));
    // Gives nothing unless the screen has exactly one child. So ef_rain, which the bundle lacks,
    // must leave no object behind, and ef_snow must not come twice.
    auto effectOf = [&](const char* screen) {
        auto& all = scene.child(screen)->children();
        return all.size() == 1 ? all[0]->get<Widget>() : nullptr;
    };
    runUntil([&] { return effectOf("first") && effectOf("second"); });
    EXPECT_EQ(effectOf("first")->depth(), 5);
    // The template has a depth of 5, which only SetDepthZero replaces.
    EXPECT_EQ(effectOf("second")->depth(), 0);

    setUpAgain(); // the manager outlives it
    buildTree(readLayout("UISkinnedEffectLoad skinEffects=ef_snow\n", "test"), "third").parent(&scene);
    runUntil([&] { return effectOf("third"); });
}
