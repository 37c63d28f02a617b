// Blurs and distortion: where they begin, how often they run, and what is left when they are over.
#include "game/story/script_action_render_effect_controller.h"
#include <gtest/gtest.h>

using namespace game;

namespace {
// The controller works on the same material that strength() reads, so the tests see what would be
// drawn.
struct RenderEffects : testing::Test {
    Ptr<Material> material = Material::create(Shader::find("Custom/Sprite-ScriptActionRenderDistortion"));
    Ref<ScriptActionRenderEffectController> effects = make<ScriptActionRenderEffectController>(material);
    int32_t stopped = 0;

    float strength() { return material->number("_Strength"); }
    auto whenStopped() {
        return [this] { ++stopped; };
    }
};
}

TEST_F(RenderEffects, APulseRunsItsTimesAndLeavesNothing) {
    // Two seconds a pulse, three times. One second in, the strength is at its peak of 0.8, and
    // after two it is back at 0, so six seconds end it.
    effects->StartDistortion(2, 3, 0.5f, 0.5f, 0.8f, 0.2f, 50);
    for (int32_t pass = 0; pass < 3; ++pass) {
        effects->Update(1);
        EXPECT_FLOAT_EQ(strength(), 0.8f) << pass;
        EXPECT_TRUE(effects->IsBusy());
        effects->Update(1);
        EXPECT_FLOAT_EQ(strength(), 0) << pass;
    }
    EXPECT_FALSE(effects->IsBusy());
}
TEST_F(RenderEffects, AnEndlessOneEndsOnlyWhenItIsStopped) {
    effects->StartDistortion(2, -1, 0.5f, 0.5f, 0.8f, 0.2f, 50);
    // 101 seconds are 50 whole pulses of two and one second more, which is the peak again.
    effects->Update(101);
    EXPECT_FLOAT_EQ(strength(), 0.8f);
    effects->StopDistortion(1, whenStopped());
    // Half of the one second for fading out has passed, so half of 0.8 is left.
    effects->Update(0.5f);
    EXPECT_FLOAT_EQ(strength(), 0.4f) << "it goes on from what is seen";
    EXPECT_EQ(stopped, 0);
    effects->Skip();
    EXPECT_FLOAT_EQ(strength(), 0);
    EXPECT_EQ(stopped, 1);
    EXPECT_FALSE(effects->IsBusy());
}
TEST_F(RenderEffects, WithoutATimeItIsThereAtOnce) {
    effects->StartDistortion(0, 0, 0.5f, 0.5f, 0.8f, 0.2f, 50);
    EXPECT_FLOAT_EQ(strength(), 0.8f);
    EXPECT_FALSE(effects->IsBusy());
    effects->StopDistortion(0, whenStopped());
    EXPECT_FLOAT_EQ(strength(), 0);
    EXPECT_EQ(stopped, 1);
}
TEST_F(RenderEffects, TheWeightsOfABlurMakeOneWhole) {
    // `places` says how many samples share a weight, `reached` how many weights a range uses.
    // Range 2 uses four: 1 + 4 + 4 + 4 makes 13 samples.
    static constexpr int32_t places[] = {1, 4, 4, 4, 8, 4, 4, 8, 4}, reached[] = {0, 2, 4, 6, 9};
    for (int32_t range = 1; range <= 4; ++range) {
        for (float sigma : {0.0f, 0.01f, 1.0f, 5.0f}) {
            float lens = 0, motion = 0;
            auto factors = GaussianBlurParam::GetBlurFactors(range, sigma);
            for (int32_t i = 0; i < reached[range]; ++i) lens += factors[size_t(i)] * float(places[i]);
            factors = MotionBlurParam::GetBlurFactors(range, sigma);
            // The middle counts once, every other weight for both sides.
            for (int32_t i = 0; i <= range; ++i) motion += factors[size_t(i)] * (i ? 2.0f : 1.0f);
            EXPECT_NEAR(lens, 1, 1e-5) << range << " " << sigma;
            EXPECT_NEAR(motion, 1, 1e-5) << range << " " << sigma;
        }
    }
    // With sigma 1 a neighbour weighs exp(-0.5) = 0.60653 against 1 in the middle. The lens has
    // four neighbours: 1 / 3.42612 = 0.29188. The motion has two: 0.60653 / 2.21306 = 0.27407.
    EXPECT_NEAR(GaussianBlurParam::GetBlurFactors(1, 1)[0], 0.29188f, 1e-5);
    EXPECT_NEAR(MotionBlurParam::GetBlurFactors(1, 1)[1], 0.27407f, 1e-5);
    EXPECT_EQ(GaussianBlurParam::GetBlurFactors(0, 0), std::vector<float>{1});
}
