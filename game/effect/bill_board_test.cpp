/*
 * Puts boards and a camera into a small world, runs whole frames and compares where the boards' z
 * axes point. Running frames rather than calling the methods also covers the order of update() and
 * lateUpdate() that groups depend on.
 */
#include "game/effect/bill_board.h"
#include <gtest/gtest.h>

using namespace game;

struct BillBoards : testing::Test {
    // The world outlives a test, so each one clears away its scene.
    ~BillBoards() override { world().clear(); }
    GameObject& scene = world().addRoot(new GameObject("scene"));
    Camera& camera = scene.addChild("eye").add<Camera>();
    template<class T> T& add(Vec3 place = {}) {
        auto& board = scene.addChild("board").add<T>();
        board.gameObject().localPosition(place);
        // Set by hand, so start() doesn't search for one.
        board.setCamera(&camera);
        return board;
    }
    static Vec3 ahead(Component& board) { return board.gameObject().rotation() * Vec3(0, 0, 1); }
    static void expectNear(Vec3 a, Vec3 b) {
        for (int32_t i = 0; i < 3; ++i) EXPECT_NEAR(a[i], b[i], 1e-4) << i;
    }
};

TEST_F(BillBoards, TurnUprightToTheCameraOrShowItTheirBack) {
    camera.gameObject().localPosition({3, 5, 4});
    auto& board = add<BillBoard>();
    world().frame(0.1);
    // The height of 5 is ignored: (3, 0, 4) has length 5, which gives 0.6 and 0.8.
    expectNear(ahead(board), {0.6f, 0, 0.8f});
    // Not initial, so ResetFlip() below goes back to false.
    board.setFlip(true, false);
    world().frame(0.1);
    expectNear(ahead(board), {-0.6f, 0, -0.8f});
    board.ResetFlip();
    board.enableRotationZ = true;
    board.gameObject().localEulerAngles({0, 0, 30});
    // Several frames show that the roll is kept and doesn't add up.
    for (int32_t i = 0; i < 5; ++i) world().frame(0.1);
    EXPECT_NEAR(board.gameObject().localEulerAngles().z, 30, 0.01);
    expectNear(ahead(board), {0.6f, 0, 0.8f});

    auto& variant = add<BillBoardVariant>();
    variant.enableRotationX = true;
    variant.enableRotationY = false;
    world().frame(0.1);
    // Sideways is off, so x stays 0 while height and depth count.
    expectNear(ahead(variant), glm::normalize(Vec3(0, 5, 4)));
}

TEST_F(BillBoards, AGroupLooksWhereThoseInTheMiddleLook) {
    scene.addChild("groups").add<BillBoardGroupManager>();
    camera.gameObject().localPosition({0, 0, -9});
    auto& middle = add<BillBoardGrouped>();
    // 30 aside at a distance of 9 is about 73 degrees off the axis, so its weight is 1e-5 and the
    // middle one decides.
    auto& side = add<BillBoardGrouped>({30, 0, 0}); // far out of sight
    auto& alone = add<BillBoardGrouped>({9, 0, 0});
    middle.grouping = side.grouping = 2;
    for (int32_t i = 0; i < 3; ++i) world().frame(0.1);
    expectNear(ahead(middle), ahead(side));
    EXPECT_NEAR(ahead(side).x, 0, 1e-3);
    // Its grouping is still -1, so it looks from (9, 0, 0) straight at the camera.
    expectNear(ahead(alone), glm::normalize(Vec3(-1, 0, -1)));
    side.grouping = 0;
    middle.grouping = 3; // without a camera it is on its own
    middle.setCamera(nullptr);
    world().frame(0.1);
    expectNear(ahead(side), {0, 0, -1});

    EXPECT_FLOAT_EQ(BillBoardGroupManager::GetMagnifier(0), 1);
    EXPECT_NEAR(BillBoardGroupManager::GetMagnifier(glm::radians(20.0f)), 0.7071, 1e-3);
    EXPECT_FLOAT_EQ(BillBoardGroupManager::GetMagnifier(glm::radians(41.0f)), 1e-5f);
}
