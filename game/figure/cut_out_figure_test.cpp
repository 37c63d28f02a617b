/*
 * Builds small bundles in memory, makes objects from their templates and checks where bones and
 * vertices end up. The first case poses a cut-out figure and measures its baked mesh; the others
 * move a parent and let the world run frames, in which a bent limb or a loose bone answers.
 * Objects made here are cleared from the shared world after each case.
 */
#include "engine/core/test_log.h"
#include "engine/core/world.h"
#include "engine/scene/clip_player.h"
#include "game/assets/asset_bundle.h"
#include "game/figure/bones.h"
#include "game/figure/cut_out_figure.h"
#include <gtest/gtest.h>

using namespace game;

struct CutOut : testing::Test {
    ~CutOut() override { world().clear(); }
    static AssetBundle bundle(const std::string& model) {
        auto part = [](const char* name, std::string content) {
            return AssetBundle::Part{name, std::make_shared<const std::string>(std::move(content)), {}, {}};
        };
        // 4 by 8 pixels of four bytes, 128 in all. At 4 pixels to the unit the body is 1 wide and
        // 2 high, from -0.5 to 0.5 and from 0 to 2.
        auto picture = writePicture({4, 8, std::vector<uint8_t>(128, 255)});
        return AssetBundle::read({part("chr.template.txt", model),
                                  part("cut.txt", "unit 4\n"
                                                  "body 0,0 4x8 -0.5,0 0 Lower Upper\n"
                                                  "cape 0,4 4x4 -0.5,0 -0.1 Lower\n"),
                                  part("parts.png", picture)},
                                 "Servants/1");
    }
    static Bounds seen(GameObject& model) {
        auto mesh = Mesh::create();
        auto& figure = *model.getBelow<CutOutFigure>();
        // The baked mesh holds the vertices as the bones pose them now, where the shared mesh
        // would give the pose of the template.
        figure.bake(*mesh);
        return mesh->bounds();
    }
};

TEST_F(CutOut, EachFigureOfABundleMovesByItself) {
    auto bundle = this->bundle("chr\n"
                               "  plane\n"
                               "    joint_all_Base\n"
                               "      Lower\n"
                               "        Upper 0,1\n"
                               "  body CutOutFigure picture=parts cut=cut show=body\n"
                               "  cape CutOutFigure picture=parts cut=cut show=cape\n"
                               "clips\n"
                               "  wait\n"
                               "    Upper rotation 0 0\n");
    auto seed = bundle.templates[0].get();
    auto first = createObject(seed, nullptr), second = createObject(seed, nullptr);
    auto figure = first->getBelow<SkinnedMeshRenderer>(), other = second->getBelow<SkinnedMeshRenderer>();
    EXPECT_EQ(figure->sharedMesh(), other->sharedMesh());
    // A material of its own lets one figure be tinted or widened without the other, though both
    // draw the same mesh.
    EXPECT_NE(figure->sharedMaterial(), other->sharedMaterial());
    EXPECT_EQ(figure->sharedMaterial()->mainTexture()->name(), "parts");
    // Body and cape of one object use the same picture, so dress() gives them one material.
    EXPECT_EQ(first->find("cape")->get<Renderer>()->sharedMaterial(), figure->sharedMaterial());

    // The joint is at height 1, in the middle of the body. A quarter turn takes the top, 1 above
    // it, to x 1, and the upper left corner to height 1.5.
    first->find("Upper")->localEulerAngles({0, 0, -90}); // bows forwards
    auto bowed = seen(*first), upright = seen(*second);
    EXPECT_NEAR(upright.max.y, 2, 1e-4);
    EXPECT_NEAR(upright.max.x, 0.5, 1e-4);
    EXPECT_NEAR(bowed.max.y, 1.5, 1e-4);
    EXPECT_NEAR(bowed.max.x, 1, 1e-4);
    EXPECT_NEAR(bowed.min.x, -0.5, 1e-4); // its lower half stays
}

TEST_F(CutOut, AFootStaysWhereItIsWhenTheHipsSink) {
    auto bundle = this->bundle("chr\n"
                               "  Foot 0.1,0\n"
                               "  Hips 0,1\n"
                               "    Thigh BentLimb shin=Shin sole=Sole foot=Foot\n"
                               "      Shin 0,-0.6\n"
                               "        Sole 0,-0.5\n");
    auto& leg = *createObject(bundle.templates[0].get(), nullptr);
    // Thigh and shin are 0.6 and 0.5 long, so they reach from 0.1 to 1.1. The hips are about 1.0,
    // 0.61 and 0.32 away from the foot, which each time can be reached.
    for (float height : {1.0f, 0.6f, 0.3f}) {
        leg.find("Hips")->localPosition({0, height, 0});
        world().frame(0.1);
        auto sole = leg.find("Sole")->position();
        EXPECT_NEAR(sole.x, 0.1, 1e-4);
        EXPECT_NEAR(sole.y, 0, 1e-4);
        EXPECT_GT(leg.find("Shin")->position().x, 0); // the knee bends forwards
    }
}

TEST_F(CutOut, LooseHairSwingsAfterTheHeadAndComesToRest) {
    auto& head = world().addRoot(new GameObject("head"));
    auto& hair = head.addChild("hair").add<LooseBone>();
    hair.wind = 0;
    // Brings the angle to between -180 and 180, so that 340 reads as -20 and can be compared with
    // 0.
    auto angle = [&] { return std::remainder(hair.gameObject().localEulerAngles().z, 360.0f); };
    // A first frame at rest, so that the move after it is seen as a movement.
    world().frame(0.02);
    EXPECT_NEAR(angle(), 0, 0.01);
    head.localPosition({0.3f, 0, 0});
    world().frame(0.02);
    EXPECT_LT(angle(), -20); // left behind
    // Four seconds in steps of 0.02.
    for (int32_t i = 0; i < 200; ++i) world().frame(0.02);
    EXPECT_NEAR(angle(), 0, 0.1);
    // So long a jump counts as a new place and not as a swing, so the hair hangs straight in the
    // very next frame.
    head.localPosition({50, 0, 0}); // set down elsewhere
    world().frame(0.02);
    EXPECT_NEAR(angle(), 0, 0.01);
}
