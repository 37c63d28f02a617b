/*
 * Puts a mesh under a panel and follows the copy of its material through soft clipping, texture
 * clipping and none. The original must keep its shader throughout and outlive the object, while
 * the copy goes with it.
 */
#include "engine/core/world.h"
#include "engine/view/camera.h"
#include "game/figure/ui_unity_renderer_enable_clip.h"
#include <gtest/gtest.h>

using namespace game;

TEST(RendererClip, MaterialsFollowTheirPanel) {
    auto& top = world().addRoot(new GameObject("panel"));
    auto& panel = top.add<Panel>();
    auto& o = top.addChild("sparks");
    auto& renderer = o.add<MeshRenderer>();
    auto shared = Material::create(Shader::find("Particles/Additive"));
    // The empty second place shows that copying keeps the places.
    renderer.sharedMaterials({shared, nullptr});
    auto& clip = o.add<UIUnityRendererEnableClip>();
    auto& eye = world().addRoot(new GameObject("eye")).add<Camera>();
    // start() has to run first, as it makes the copies and hangs in the hook that draw() calls.
    world().frame(0.1);
    auto draw = [&] {
        for (auto& call : renderer.beforeDraw) call(eye);
    };
    auto copy = renderer.sharedMaterial();
    EXPECT_EQ(copy->name(), "Particles/Additive (Copy)");
    EXPECT_EQ(clip.material(), copy);
    EXPECT_EQ(renderer.sharedMaterial(1), nullptr);
    EXPECT_THROW(clip.material(shared), std::logic_error);

    panel.clipping(Panel::Clipping::SoftClip);
    // Half sizes are 200 and 100, hence scales of 1/200 and 1/100 and offsets of -100/200 and
    // -50/100.
    panel.baseClipRegion({100, 50, 400, 200});
    panel.clipSoftness({4, 0});
    draw();
    EXPECT_EQ(copy->shader()->name(), "Particles/Additive (SoftClip)");
    EXPECT_EQ(copy->vector("_PanelReplace"), glm::vec4(0.005f, 0.01f, -0.5f, -0.5f));
    EXPECT_EQ(copy->vector("_ClipSharpness"), glm::vec4(50, 1000, 0, 0));
    panel.clipping(Panel::Clipping::TextureMask);
    draw();
    EXPECT_EQ(copy->shader()->name(), "Particles/Additive (TextureClip)");
    panel.clipping(Panel::Clipping::None);
    draw();
    EXPECT_EQ(copy->shader()->name(), "Particles/Additive"); // whole again
    EXPECT_EQ(shared->shader()->name(), "Particles/Additive");
    // Ptr doesn't keep its object alive, so it turns empty once the copy is destroyed.
    Ptr<Material> left = copy;
    destroy(&o);
    world().frame(0.1);
    EXPECT_FALSE(left);
    EXPECT_TRUE(shared);
    world().clear();
}
