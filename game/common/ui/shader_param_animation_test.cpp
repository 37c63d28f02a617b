/*
 * Runs both components on an object with a mesh renderer and reads the results back from its
 * materials. Comparing the renderer's own material with the shared one shows which of them was
 * written.
 */
#include "engine/view/renderer.h"
#include "game/common/ui/shader_param_animation.h"
#include <gtest/gtest.h>

using namespace game;

struct ShaderParams : testing::Test {
    GameObject& object = world().addRoot(new GameObject("object"));
    Ptr<Material> shared = Material::create(Shader::find("Custom/CutoutDisplayProgress"));
    ShaderParams() {
        // Kept inactive so that a test can set the fields before shown() lets the components run.
        object.isActive(false);
        object.add<MeshRenderer>().sharedMaterial(shared);
    }
    ~ShaderParams() override { world().clear(); }
    Material& shown() {
        object.isActive(true);
        world().frame(0.1);
        return *object.get<Renderer>()->material();
    }
};

TEST_F(ShaderParams, WritesAsManyAsTheLayoutSays) {
    auto& animation = object.add<ShaderParamAnimation>();
    animation.FloatNameA = "_Volume";
    animation.FloatValueA = 0.5f;
    animation.FloatValueB = 2;
    animation.Vector2ValueA = {0.25f, 0};
    // Both counts are still 0, so nothing is written although the values are set.
    EXPECT_EQ(shown().number("_Volume"), 0);
    animation.FloatType = ShaderParamAnimation::FloatCountType::Float_1;
    animation.VectorType = ShaderParamAnimation::VectorCountType::Vector_1;
    EXPECT_EQ(shown().number("_Volume"), 0.5f);
    // A count of 1 stops after A: the 2 in FloatValueB doesn't arrive.
    EXPECT_EQ(shown().number("_twoValue0"), 0);
    EXPECT_EQ(shown().textureOffset("_MainTex"), Vec2(0.25f, 0));
    EXPECT_EQ(shared->number("_Volume"), 0); // the others keep theirs
}
TEST_F(ShaderParams, ACutoutFollowsItsProgress) {
    auto& cutout = object.add<ShaderCutoutDisplayProgress>();
    cutout.startPos = ShaderCutoutDisplayProgress::DisplayStartPosition::Bottom;
    cutout.transmissionRatioRange = 0;
    cutout.isSharedMaterial = true;
    shown();
    // Changed after waking, so it reaches the material through update().
    cutout.displayProgress = 0.75f;
    EXPECT_EQ(shown().whole("_IsVertical"), 1);
    EXPECT_EQ(shared->whole("_IsProportion"), 1);
    // A range of 0 takes the branch without the division.
    EXPECT_EQ(shared->number("_TransmissionCoefficient"), 0);
    EXPECT_EQ(shared->number("_DisplayProgress"), 0.75f);
    // Without a renderer there is no material; waking and updating must simply pass.
    object.addChild("without a renderer").add<ShaderCutoutDisplayProgress>();
    shown();
}
