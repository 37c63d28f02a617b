// Effects on a camera's picture, drawn for real in a window that nobody sees.
#include "engine/core/world.h"
#include "engine/view/renderer.h"
#include "engine/view/screen.h"
#include "engine/view/test_drawing.h"
#include "engine/view/texture_widget.h"
#include "engine/view/window.h"
#include "game/effect/colour_effect.h"
#include "game/effect/custom_post_process.h"
#include "game/effect/grab_pass.h"
#include "game/effect/renderer_scaler.h"
#include "game/effect/screen_effects.h"
#include <gtest/gtest.h>

using namespace game;

// One plain colour fills a window of 64 by 36, the same shape as the 1024 by 576 picture. Tests
// add effects to the camera and read back a single pixel.
struct CameraEffects : testing::Test {
    // Declared first, so it is made before the scene and goes last, after the window has closed.
    DrawsUnseen unseen;
    CameraEffects() {
        Window::open(64, 36, "test");
        camera.isStraight(true);
        auto& o = scene.addChild("picture");
        o.size = {1024, 576};
        picture = &o.add<TextureWidget>();
        show({200, 0, 0, 255});
    }
    ~CameraEffects() override {
        // The world goes while the window it draws in is still open.
        world().clear();
        Window::close();
        Screen::size(1024, 576);
    }
    // Made before the constructor's body, so before the window opens. It must stay above camera,
    // whose initialiser needs it.
    GameObject& scene = world().addRoot(new GameObject("scene"));
    Camera& camera = scene.addChild("camera").add<Camera>();
    TextureWidget* picture = nullptr;

    void show(std::vector<uint8_t> colour) { picture->mainTexture(Texture::fromPixels({1, 1, std::move(colour)})); }
    // Draws two frames before it reads, so some tests call it just to let frames pass and ignore
    // the result.
    static std::pair<int32_t, int32_t> redAndGreen() { // in the middle of the screen
        Window::step(1.0 / 60);
        Window::step(1.0 / 60);
        auto seen = graphics().read(nullptr);
        // Four bytes a pixel: with a width of 64, row 18 and column 32 begin at byte (18 * 64 +
        // 32) * 4 = 4736.
        auto at = &seen.rgba[size_t(18 * seen.width + 32) * 4];
        return {at[0], at[1]};
    }
};

TEST_F(CameraEffects, ATemplatesFiltersTakeTheColourAwayWhileTheyAreOn) {
    auto& pale = camera.gameObject().add<SaturationImageEffect>();
    EXPECT_NEAR(redAndGreen().first, 200, 3);
    // A filter hands its values over when it is switched, so they are changed while it is off; a
    // change while it is on would not be seen.
    pale.isEnabled(false);
    pale.saturation = 0;
    pale.isEnabled(true);
    auto [red, green] = redAndGreen();
    EXPECT_NEAR(red, green, 3);
    pale.isEnabled(false);
    EXPECT_NEAR(redAndGreen().first, 200, 3);
    auto& harsh = camera.gameObject().add<ContrastImageEffect>();
    harsh.isEnabled(false);
    harsh.contrast = 0.5f;
    harsh.isEnabled(true);
    EXPECT_LT(redAndGreen().first, 190);
}
TEST_F(CameraEffects, AStillStaysUntilItsBlurIsTakenAway) {
    auto& effect = camera.gameObject().add<ScreenEffectBlur>();
    EXPECT_FALSE(effect.isEnabled());
    EXPECT_NEAR(redAndGreen().first, 200, 3);
    effect.StartBlur(10);
    EXPECT_TRUE(effect.IsCaptureing());
    // The still is taken from a drawn frame, so the capture ends only after this.
    redAndGreen();
    EXPECT_FALSE(effect.IsCaptureing());
    show({0, 200, 0, 255});
    effect.UpdateFrame(10);
    auto [red, green] = redAndGreen();
    EXPECT_GT(red, 100);
    EXPECT_LT(green, 20); // the new picture waits
    EXPECT_TRUE(effect.Actived());
    effect.StopBlur(0); // one without a length ends at once
    redAndGreen();
    EXPECT_FALSE(effect.isEnabled());
    EXPECT_NEAR(redAndGreen().second, 200, 3);
}

TEST_F(CameraEffects, TheOldPictureGivesWayToTheNewOne) {
    auto& effect = camera.gameObject().add<ScreenEffectCrossFade>();
    redAndGreen();
    effect.StartCrossFade(10);
    redAndGreen();
    show({0, 200, 0, 255});
    // Half of the length of 10: each picture should give about 100 of its 200, and 50 leaves room
    // for the shader's rounding and curve.
    effect.UpdateFrame(5);
    auto [red, green] = redAndGreen();
    EXPECT_GT(red, 50);
    EXPECT_GT(green, 50);
    // Now the length is used up; the frames drawn next let the effect switch itself off.
    effect.UpdateFrame(10);
    redAndGreen();
    EXPECT_FALSE(effect.isEnabled());
    EXPECT_LT(redAndGreen().first, 5);
}

TEST_F(CameraEffects, BloomBrightensAndBothOffCostNothing) {
    auto& effect = camera.gameObject().add<CustomPostProcess>();
    effect.DofEnabled(false);
    EXPECT_GT(redAndGreen().first, 210);
    effect.BloomBlurIterations = 1;
    EXPECT_GT(redAndGreen().first, 210);
    effect.BloomEnabled(false);
    EXPECT_FALSE(effect.isEnabled());
    // Being disabled must also empty the camera's list, as an entry left there would still cost a
    // picture.
    EXPECT_TRUE(camera.effects.empty());
    EXPECT_NEAR(redAndGreen().first, 200, 3);
    effect.DofEnabled(true);
    EXPECT_NEAR(redAndGreen().first, 200, 12);

    CustomPostProcessSetting setting;
    setting.DofFocusMaxSetting.intensity = 3;
    EXPECT_FLOAT_EQ(setting.at(1.75f).intensity, 2);
    // Far beyond the range the value stays at the maximum set above instead of growing on.
    EXPECT_FLOAT_EQ(setting.at(100).intensity, 3);
}

TEST_F(CameraEffects, ASmallerPictureFillsTheScreen) {
    // Set before the first frame, so it is taken up without a call of ChangeRenderSize.
    camera.gameObject().add<RendererScaler>().scale = RendererScaler::RenderScale::S50;
    EXPECT_NEAR(redAndGreen().first, 200, 3);
    ASSERT_TRUE(camera.target());
    // Half of the window's width of 64.
    EXPECT_EQ(camera.target()->width(), 32);
    auto& scaler = *camera.get<RendererScaler>();
    scaler.scale = RendererScaler::RenderScale::S100;
    scaler.ChangeRenderSize();
    // At full size the camera has no target of its own any more and draws straight to the screen.
    EXPECT_FALSE(camera.target());
    EXPECT_NEAR(redAndGreen().first, 200, 3);
}

TEST_F(CameraEffects, OnlyWaterTakesTheCamerasPicture) {
    auto& pass = camera.gameObject().add<GrabPass>();
    pass.isEnabled(false);
    auto& ground = scene.addChild("ground");
    EXPECT_FALSE(Pass::FindShader(&ground, GrabPass::ShaderName));
    auto& water = ground.addChild("water");
    // Inactive water must be found as well, so that the pass is ready when it appears.
    water.isActive(false);
    water.add<MeshRenderer>().sharedMaterial(Material::create(Shader::find(GrabPass::ShaderName)));
    EXPECT_TRUE(Pass::FindShader(&ground, GrabPass::ShaderName));
    pass.isEnabled(true);
    redAndGreen();
    // The picture is as wide as the window, not as the 1024 of the scene.
    EXPECT_EQ(Material::globals().texture(GrabPass::TextureName)->width(), 64);
    pass.isEnabled(false);
    // The shared texture must go with the pass, or materials would go on showing an old picture.
    EXPECT_FALSE(Material::globals().texture(GrabPass::TextureName));
}
