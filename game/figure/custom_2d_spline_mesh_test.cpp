/*
 * Checks how a road made of Bezier curves turns into points and triangles. Three cases work on the
 * fixture's road, which starts from Reset() and is flattened along y; drawn() builds its mesh anew
 * at each call, so a changed field shows in the next count or bounds. Steps within a case build on
 * each other, so their order matters. The other two read a road from layout text.
 */
#include "engine/core/world.h"
#include "game/figure/custom_2d_spline_mesh.h"
#include <gtest/gtest.h>

using namespace game;

struct Spline : testing::Test {
    // The road hangs in the shared world, so it has to go before the next test starts.
    ~Spline() override { world().clear(); }
    Custom2dSplineMesh& path = world().addRoot(new GameObject("road")).add<Custom2dSplineMesh>();
    Spline() {
        path.Reset();
        path.flattenAxis = Custom2dSplineMesh::FlattenAxis::Y;
    }
    Mesh& drawn() {
        path.GenMesh();
        return *path.get<MeshFilter>()->sharedMesh();
    }
    std::pair<size_t, size_t> count() {
        auto& mesh = drawn();
        return {mesh.vertices.size(), mesh.triangles().size()};
    }
};
using Count = std::pair<size_t, size_t>;

TEST_F(Spline, AStraightRoadIsOneQuad) {
    EXPECT_EQ(count(), Count(4, 6));
    auto bounds = drawn().bounds();
    EXPECT_EQ(bounds.min, Vec3(1, 0, -3));
    EXPECT_EQ(bounds.max, Vec3(4, 0, 3));
    path.SetPathRate(0.5f);
    // The road runs from x 1 to 4, so half of it ends at 1 + 0.5 * 3 = 2.5.
    EXPECT_EQ(drawn().bounds().max.x, 2.5f);
    EXPECT_EQ(path.GetPointAsWorldFlatten(0.5f), Vec3(2.5f, 0, 0));
    path.SetPathRate(0);
    EXPECT_EQ(count(), Count(0, 0));
    path.DrawCap = true;
    EXPECT_EQ(count(), Count(8, 12)); // both ends at the start
    path.PathRate = 1;
    path.complexity = 0;
    EXPECT_EQ(count(), Count(12, 18));
    path.StrictUVmode = true;
    // Each row gives the corners of a cap, then the vertices and indices expected. The inner loop
    // catches an index that points past the vertices.
    for (auto [corners, expected] : {std::pair(1, Count(10, 12)), {2, Count(12, 18)}, {4, Count(18, 36)}}) {
        path.CapComplexity = corners;
        EXPECT_EQ(count(), expected) << corners;
        for (auto corner : drawn().triangles()) EXPECT_LT(size_t(corner), expected.first);
    }
}

TEST_F(Spline, CurvesGetCornersWhereTheyBend) {
    path.points = {{0, 0, 0}, {0, 0, 10}, {10, 0, 20}, {20, 0, 20}};
    auto bent = count().first;
    EXPECT_GT(bent, 10u);
    EXPECT_LT(bent, 40u); // of 80 steps
    path.createVertsEveryStep = true;
    // 80 steps have 81 cross-sections of two vertices each.
    EXPECT_EQ(count().first, 162u);
}

TEST_F(Spline, RoadsOfSeveralCurves) {
    EXPECT_EQ(path.AddCurve(-1), 6);
    EXPECT_EQ(path.points.back(), Vec3(7, 0, 0));
    EXPECT_EQ(path.GetPoint(0.5f), Vec3(4, 0, 0));
    path.ChangeWeight(0, 3); // the first curve takes three quarters
    EXPECT_EQ(path.GetPoint(0.75f), Vec3(4, 0, 0));
    EXPECT_EQ(path.GetPoint(7), Vec3(7, 0, 0));
    path.DrawCap = path.CutOnFreePoint = true;
    EXPECT_EQ(count(), Count(26, 42)); // two pieces, each with both ends

    path.SetControlPoint(3, {4, 0, 2}); // a joint takes its handles along
    EXPECT_EQ(path.points[2], Vec3(3, 0, 2));
    path.SetControlPointMode(3, BezierControlPointMode::Mirrored);
    path.SetControlPoint(2, {3, 0, 0});
    // The opposite handle is mirrored through the joint: 2 * (4, 0, 2) - (3, 0, 0) = (5, 0, 4).
    EXPECT_EQ(path.points[4], Vec3(5, 0, 4));
    EXPECT_EQ(path.AddCurve(1), 3); // in the middle of the first
    EXPECT_EQ(path.CurveCount(), 3);
    path.DeletePoint(3);
    EXPECT_EQ(path.CurveCount(), 2);
    EXPECT_EQ(path.modes.size(), 3u);
    EXPECT_EQ(path.GetTotalWeight(), 4);
}

TEST(SplineLayout, ReadsItsPathAndGivesItToCopies) {
    auto& original = world().addRoot(new GameObject("road"));
    auto& path = original.add<Custom2dSplineMesh>();
    path.path = "0,0,0 1,0,0 2,0,0 3,0,0 4,0,0 5,0,0 6,0,0";
    EXPECT_EQ(path.GetPoint(1), Vec3(6, 0, 0));
    path.SetControlPoint(6, {8, 0, 0});
    // The copy has to end at the moved point, x 8, and not at the 6 that the layout gave.
    EXPECT_EQ(copy(original, nullptr).get<Custom2dSplineMesh>()->GetPoint(1), Vec3(8, 0, 0));
    world().clear();
}

TEST_F(Spline, ALayoutSaysHowMuchOfTheRoadACurveTakes) {
    auto& road = world().addRoot(new GameObject("long")).add<Custom2dSplineMesh>();
    road.path = "0,0,0 1,0,0 2,0,0 3,0,0 4,0,0 5,0,0 6,0,0";
    road.weights = "1 3";
    EXPECT_EQ(road.GetPoint(0.25f).x, 3);
    // Weights 1 and 3 put the joint at 0.25. 0.625 lies halfway through the remaining 0.75, so
    // halfway from x 3 to 6.
    EXPECT_EQ(road.GetPoint(0.625f).x, 4.5f);
}
