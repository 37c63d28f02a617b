// The small components that effects, models and pictures carry.
#include "game/effect/fixed_steps.h"
#include "game/effect/followers.h"
#include "game/effect/particle_disconnector.h"
#include "game/effect/send_event_to_fsm.h"
#include "game/effect/shader_animators.h"
#include "game/effect/weapon_trail.h"
#include <gtest/gtest.h>

using namespace game;

struct EffectHelpers : testing::Test {
    ~EffectHelpers() override { world().clear(); }
    GameObject& scene = world().addRoot(new GameObject("scene"));
    static void frames(int32_t n, double seconds = 0.1) {
        while (n-- > 0) world().frame(seconds);
    }
    MeshRenderer& picture(const std::string& name) {
        auto& renderer = scene.addChild(name).add<MeshRenderer>();
        renderer.sharedMaterial(Material::create(Shader::find("Particles/Additive")));
        return renderer;
    }
};

TEST_F(EffectHelpers, OnlyAQuickBladeLeavesLight) {
    auto& camera = scene.addChild("camera").add<Camera>();
    auto& blade = scene.addChild("blade");
    auto& trail = blade.add<WeaponTrail>();
    // Corners may be there and yet be transparent, so only an alpha above 0 counts as light.
    auto isSeen = [&] {
        Triangles out;
        trail.shape(out, camera);
        return std::ranges::any_of(out.vertices, [](auto& corner) { return corner.colour.a > 0; });
    };
    // Five frames of 1/30 s each: a way of 0.05 is 1.5 units a second, 0.6 is 18. The last move
    // stands still, and the light must be gone within those five frames.
    auto move = [&](float way) {
        for (int32_t i = 0; i < 5; ++i) {
            blade.localPosition(blade.localPosition() + Vec3(way, 0, 0));
            frames(1, 1.0 / 30);
        }
    };
    move(0.05f);
    EXPECT_FALSE(isSeen());
    move(0.6f);
    EXPECT_TRUE(isSeen());
    move(0);
    EXPECT_FALSE(isSeen());
}

TEST_F(EffectHelpers, WhatClipsChangeReachesTheMaterial) {
    auto &ring = picture("ring"), &other = picture("other");
    // Both pictures start with one material, so a value written into the shared one would show on
    // the other picture too.
    other.sharedMaterial(ring.sharedMaterial());
    auto& part = ring.gameObject().add<VDR_param1anim>();
    auto& drift = ring.gameObject().add<VDR_param3anim>();
    ring.gameObject().add<VDR_uv0anim>().m_Offset = {0.5f, 0.25f};
    part.one_value = 0.3f;
    drift.three_value = {1, 2, 3};
    frames(2);
    auto material = ring.material();
    EXPECT_TRUE(material->hasKeyword("_oneValue"));
    EXPECT_FLOAT_EQ(material->number("_oneValue"), 0.3f);
    EXPECT_FLOAT_EQ(material->number("_threeValue2"), 3);
    EXPECT_EQ(material->textureOffset("_MainTex"), Vec2(0.5f, 0.25f));
    EXPECT_FALSE(other.sharedMaterial()->hasKeyword("_oneValue")); // it belongs to the ring alone

    auto& sheet = picture("sheet");
    sheet.gameObject().add<VDREffectSheetAnimation>();
    // The frame of 0.05 s brings the clock to 1.25. A scale of 0.5 by 0.25 means two columns and
    // four rows; counted row by row from the top, the fifth picture is the left one of the third
    // row, at offset (0, 0.25).
    world().clock.time = 1.2;
    frames(1, 0.05);
    EXPECT_EQ(sheet.material()->textureOffset("_MainTex"), Vec2(0, 0.25f)); // the fifth of eight
    EXPECT_EQ(sheet.material()->textureScale("_MainTex"), Vec2(0.5f, 0.25f));

    auto& fading = picture("fading");
    // Fading in quarters goes through 0 and stops one step later, at -0.25. So 0 itself does not
    // end it, and the frames left of the ten change nothing more.
    fading.gameObject().add<FadeOutScript>().alpha = {0, 0, 0, 0.25f};
    frames(10);
    EXPECT_FLOAT_EQ(fading.material()->colour().a, -0.25f); // once below nothing it stays
}

TEST_F(EffectHelpers, AnEffectHidesWithItsBoneAndDoesNotFlicker) {
    auto& bone = scene.addChild("bone");
    auto& effect = scene.addChild("effect");
    auto& light = effect.addChild("light");
    effect.add<ObjectScaleEnabler>().visibleCheckTarget = &bone;
    // The order of the sizes matters, as hiding and showing have different limits. At 0.5 a
    // visible effect stays, but once hidden at 0.001 it is not back at 0.9, only at 1. A bone that
    // wavers around one size therefore can't make it blink.
    for (auto [size, isShown] : {std::pair(1.0f, true), {0.5f, true}, {0.001f, false}, {0.9f, false}, {1.0f, true}}) {
        bone.localScale(Vec3(size));
        frames(1);
        EXPECT_EQ(light.isActive(), isShown) << size;
    }
}

TEST_F(EffectHelpers, ParticlesOutliveTheirOwnerAndThenGo) {
    auto& model = scene.addChild("model");
    auto& sparks = model.addChild("sparks").add<ParticleSystem>();
    sparks.burst = 5;
    sparks.lifetimeLeast = sparks.lifetimeMost = 0.5f;
    // A particle system that is switched off must not keep the rest alive or stay behind in the
    // scene.
    model.addChild("hidden").isActive(false);
    model.child("hidden")->add<ParticleSystem>();
    frames(2);
    // The particles have to be taken out before the model is destroyed, or they would go with it.
    Ptr<ParticleDisconnector> rest = &ParticleDisconnector::DisconnectParticles(scene, model);
    destroy(&model);
    Ptr<ParticleSystem> living = &sparks;
    // The particles live 0.5 s. Two frames before the parting and two after it make 0.4 s, so some
    // are left; six more frames bring them past their end, and the holder must go as well.
    frames(2);
    ASSERT_TRUE(living);
    EXPECT_GT(living->particleCount(), 0);
    frames(6);
    EXPECT_FALSE(living);
    EXPECT_FALSE(rest);
    EXPECT_TRUE(scene.children().empty());
}

TEST_F(EffectHelpers, FollowersKeepTheirOwnParents) {
    auto& mirrored = scene.addChild("mirrored");
    // The mirrored parent doubles and turns round the x axis: a local x of 1 is -2 in the world,
    // and 2 is -4. The followers have other parents, so they must take over the world position and
    // not the local one.
    mirrored.localScale({-2, 2, 2});
    auto& target = mirrored.addChild("target");
    target.localPosition({1, 0, 0});
    auto& effect = scene.addChild("home").addChild("effect");
    effect.add<FlipEffectUpdater>().ConnectTarget = &target;
    auto& led = scene.addChild("led");
    auto& leader = target.add<SyncTransformComponent>();
    leader.setChild(&led);
    // No frame has run yet: setChild itself puts the follower in place.
    EXPECT_FLOAT_EQ(led.position().x, -2);
    target.localPosition({2, 0, 0});
    frames(1);
    EXPECT_FLOAT_EQ(effect.position().x, -4);
    EXPECT_EQ(effect.parent()->name(), "home");
    EXPECT_FLOAT_EQ(led.position().x, -4);
    destroy(&led);
    frames(2);
    // With its follower gone, the leader switches itself off.
    EXPECT_FALSE(leader.isEnable);
}

TEST_F(EffectHelpers, AMachineHearsTheTouchItWaitsFor) {
    auto& machine = scene.addChild("machine").add<StateMachine>();
    // UP leads to Released from any state, so the machine's state alone tells whether the event
    // was sent.
    machine.graph(Graph::read("any: UP > Released\nWaits: wait 0\nReleased: wait 0\n", "graph"));
    auto& button = scene.addChild("button").add<SendEventToFsm>();
    button.targetFSM = &machine;
    button.sendEvent = "UP";
    button.trigger = SendEventToFsm::Trigger::OnRelease;
    frames(1);
    // Pressing must send nothing, because the trigger is the release; only the false below is one.
    button.gameObject().send("OnPress", {true});
    frames(1);
    EXPECT_EQ(machine.state(), "Waits");
    button.gameObject().send("OnPress", {false});
    frames(1);
    EXPECT_EQ(machine.state(), "Released");
}

TEST(FixedSteps, AreAsManyAtEveryFrameRate) {
    // Ten seconds must give 500 steps, one for each 0.02 s, however they fall on the frames: at 24
    // frames a second each has two or three, at 144 many have none.
    for (double rate : {24, 30, 50, 60, 144}) {
        Clock clock;
        int32_t steps = 0;
        for (int32_t i = 0; i < int32_t(10 * rate); ++i) {
            clock.advance(1 / rate);
            steps += fixedSteps(clock);
        }
        EXPECT_EQ(steps, 500) << rate;
        // A clock that is held still yields no steps, though real time goes on.
        clock.scale = 0;
        clock.advance(1);
        EXPECT_EQ(fixedSteps(clock), 0);
    }
}
