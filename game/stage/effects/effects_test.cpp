/*
 * Builds small scenes from layout text, moves the world on by hand and checks what can be seen of
 * them: places, materials, effects that still hang there, answers that came. Time passes where a
 * test calls world().frame(), so a check stands after a known number of steps of 0.1. Tests that
 * need fighters start a TestBattle and step the world until the last one is there, then hand its
 * data to actors built from a template. The world is shared, so the fixture empties it after each
 * test.
 */
#include "engine/core/test_log.h"
#include "engine/scene/layout.h"
#include "engine/view/renderer.h"
#include "game/battle/test_battle.h"
#include "game/effect/effect_component.h"
#include "game/stage/actors/actor_auras.h"
#include "game/stage/actors/battle_actor_control.h"
#include "game/stage/effects/battle_effect_utility.h"
#include "game/stage/effects/battle_move_object.h"
#include "game/stage/effects/battle_se_manager.h"
#include "game/stage/effects/battle_ui_range_label.h"
#include "game/stage/effects/effect_mesh.h"
#include <gtest/gtest.h>

using namespace game;

// build() hangs the new tree into the world as a root and returns it, so that frame() reaches its
// components. The reference holds until the destructor clears the world.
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
    // With the step before, 2.1 seconds have gone by. The star must have come down from above 2
    // and lie a little above the 1 given to setAction().
    for (int32_t i = 0; i < 20; ++i) world().frame(0.1);
    EXPECT_GE(height(), 1.09f);
    EXPECT_LE(height(), 1.12f);

    int32_t arrivals = 0;
    star.SetEasingType(BattleMoveObject::EASING::EASEINBACK);
    // Twelve steps follow, 1.2 seconds in all. After 0.6 the star must still be exactly at its
    // start, though it is already under way, and at the end exactly at its goal. The steps beyond
    // the arrival would show a callback that comes twice.
    star.StartNotTweenMove({0, 0, 0}, {10, 0, 0}, 1, 0, [&](auto&) { ++arrivals; });
    for (int32_t i = 0; i < 6; ++i) world().frame(0.1);
    EXPECT_EQ(star.gameObject().localPosition(), Vec3(0, 0, 0)); // it waits, then leaps
    for (int32_t i = 0; i < 6; ++i) world().frame(0.1);
    EXPECT_EQ(star.gameObject().localPosition(), Vec3(10, 0, 0));
    EXPECT_EQ(arrivals, 1);
}

// The first of his kind who is meant: 1 is a shadow, 2 of chocolate, 3 as always.
TEST_F(StageEffects, WhatHasTheShapeOfAFighterIsAShadowOrOfChocolateLikeHim) {
    // The battle ids 1, 2 and 3 follow the order of the party. As the cases below expect it,
    // displayType 2 gives the dark figure, 3 the chocolate shader and 1 no change; the first two
    // fighters share one servant id, so that a choice between them can be tested.
    TestBattle battle({.party = {{100100, 900, 9, {{"displayType", 2}}},
                                 {100100, 900, 9, {{"displayType", 3}}},
                                 {100200, 900, 9, {{"displayType", 1}}}}});
    // Waits for the last of the three, but at most 100 steps, so that a battle that doesn't start
    // can't keep the loop running forever.
    for (int32_t i = 0; i < 100 && !battle[3]; ++i) world().frame(0.1);
    auto& scene = build("scene\n"
                        "  1 like=Battle/Actor\n  2 like=Battle/Actor\n  3 like=Battle/Actor\n"
                        "  effect BattleChangeSpecialShader targetRendererList=body,card\n"
                        "    body SkinnedMeshRenderer\n    card MeshRenderer\n");
    // The actors are named after their battle ids, so one number finds the node and the fighter
    // whose data it gets.
    for (int32_t id : {1, 2, 3}) {
        auto& actor = *scene.child(std::to_string(id))->get<BattleActorControl>();
        actor.setID(id);
        actor.setServantData(battle[id]);
    }
    auto& effect = *scene.getBelow<BattleChangeSpecialShader>();
    // The dark look keeps the usual shader, so the name alone wouldn't tell it: a red below 0.1
    // adds ", dark".
    auto lookOf = [&](const char* part) {
        auto material = effect.gameObject().child(part)->get<Renderer>()->material();
        return material->shader()->name() + (material->colour().r < 0.1f ? ", dark" : "");
    };
    constexpr auto Usual = "VDR_CH/AlphaBlendSingle", Chocolate = "Custom/SoftEdgeUnlitCutZ_Choco";
    struct Case {
        int32_t servant, target;
        bool isHeAlone;
        std::string look;
    };
    // Target 2 is the chocolate one when isCheckUniqueId is set. Without it the first fighter with
    // servant id 100100 counts, which is 1, and the look is dark. In the last case target 1 isn't
    // a 100200, so nobody fits and the material stays as it was.
    for (auto& [servant, target, isHeAlone, look] :
         {Case{100100, 1, true, std::string(Usual) + ", dark"}, Case{100100, 2, true, Chocolate},
          Case{100100, 2, false, std::string(Usual) + ", dark"}, Case{100200, 3, true, Usual},
          Case{100200, 1, true, Usual}}) {
        // Execute() changes what the renderers wear, so both get a fresh material before each
        // case; the look of the case before would otherwise be left on them.
        for (auto part : {"body", "card"})
            effect.gameObject().child(part)->get<Renderer>()->sharedMaterial(Material::create(Shader::find(Usual)));
        effect.sourceServantId = servant;
        effect.isCheckUniqueId = isHeAlone;
        effect.SetTargetId(target);
        effect.Execute();
        EXPECT_EQ(lookOf("body"), look) << servant << ", " << target;
        // The card is in targetRendererList too, but it is a MeshRenderer and not a skinned body,
        // so it keeps its look in all cases.
        EXPECT_EQ(lookOf("card"), Usual);
    }
}
TEST_F(StageEffects, LightsAroundAShadowShineOn) {
    auto& figure = build("scene\n  body SkinnedMeshRenderer\n  light ParticleSystem material=Particles/Additive\n");
    auto shade = [&](const char* part) { return figure.find(part)->get<Renderer>()->material()->colour().r; };
    figure.find("body")->get<Renderer>()->sharedMaterial(Material::create(Shader::find("VDR_CH/AlphaBlendSingle")));
    // The body must lose its colour, while the particle system with the additive material keeps
    // its full red of 1.
    BattleEffectUtility::ChangeServantView(&figure, true, false);
    EXPECT_LT(shade("body"), 0.1f);
    EXPECT_EQ(shade("light"), 1);
}
TEST_F(StageEffects, WhatABuffShowsLastsAsLongAsTheBuff) {
    constexpr int32_t INVINCIBLE = 114;
    TestBattle battle({.party = {{100100}}});
    for (int32_t i = 0; i < 100 && !battle[1]; ++i) world().frame(0.1);
    auto& actor = *build("scene\n  actor like=Battle/Actor\n").getBelow<BattleActorControl>();
    actor.setServantData(battle[1]);
    auto& auras = *actor.get<ActorAuras>();
    auto lasting = [&] { return actor.gameObject().allBelow<EffectComponent>().size(); };
    // The frame after the switch lets the effects react to it before they are counted.
    auto show = [&](bool isShown) {
        actor.gameObject().isActive(isShown);
        world().frame(0.1);
    };
    // The buff ends once while the actor is seen and once while he is already hidden. In both
    // rounds its effect must be gone when he is shown again, and the second round begins without
    // leftovers of the first.
    for (bool isHiddenBefore : {false, true}) {
        auto buff = make<BattleBuffData::BuffData>();
        buff->buffId = INVINCIBLE;
        buff->turn = -1;
        battle[1]->BuffData()->addBuff(buff, true);
        auras.updateBuffLoopEffect();
        EXPECT_EQ(lasting(), 1u);
        for (bool isPlay : {false, true}) { // around a treasure device
            auras.LoopEffectParticleSwitch(isPlay, true);
            // With false the search leaves out inactive objects. An empty list therefore means
            // that the particles are switched off, while the effect that holds them still counts
            // as lasting.
            EXPECT_EQ(actor.gameObject().allBelow<ParticleSystem>(false).empty(), !isPlay);
        }
        battle[1]->BuffData()->clearActiveBuff();
        if (isHiddenBefore) show(false);
        auras.updateBuffLoopEffect();
        show(false);
        show(true);
        EXPECT_EQ(lasting(), 0u) << isHiddenBefore;
    }
}
TEST_F(StageEffects, ASheetOfSoundsThatIsMissingAnswersOnce) {
    auto& sounds = *build("scene\n  sounds BattleSeManager\n").getBelow<BattleSeManager>();
    int32_t answers = 0;
    // Whoever loads a sheet waits for this answer, so it must come even when there is nothing to
    // load. Five frames leave room for a late or a second one.
    sounds.LoadSoundAsset("Nowhere", [&] { ++answers; });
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
    // A plain number, a critical one and one without damage each push the word to a place of its
    // own.
    for (auto& [adjustment, recovery, shift] :
         {Case{{}, false, {5, -35, 0}}, Case{{.isCritical = true}, true, {-9, -68, 0}},
          Case{{.isNoDamage = true}, true, {0, -25, 0}}}) {
        // Done twice, because the shift must be counted from a fixed place. If it were added to
        // the last one, the first case would end at {10, -70, 0} instead of {5, -35, 0}.
        for (int32_t again = 0; again < 2; ++again)
            label.SetAdjustLabelOffset("word",
                                       {.adjustment = &adjustment, .recovery = recovery, .ispopAdjustment = true});
        EXPECT_EQ(label.textLabel->gameObject().localPosition(), shift);
    }
}
