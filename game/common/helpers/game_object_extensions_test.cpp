/*
 * Tests the object helpers on a small tree with one hidden branch: searching, changing parents,
 * moving, turning and lifting widgets. The fixture builds the tree anew for each test and clears
 * the world afterwards, so renamed or moved objects don't reach the next one. Places and
 * directions are compared with a small tolerance.
 */
#include "engine/core/world.h"
#include "engine/view/widget.h"
#include "game/common/helpers/game_object_extensions.h"
#include <gtest/gtest.h>

using namespace game;

static std::string names(const std::vector<GameObject*>& objects) {
    std::string all;
    for (auto o : objects) all += o->name() + " ";
    return all;
}
static void expectNear(Vec3 a, Vec3 b) { EXPECT_LT(glm::length(a - b), 1e-4f) << a.x << " " << a.y << " " << a.z; }

struct GameObjectExtensions : testing::Test { // root > (A > A1), (B hidden > A1)
    // Members are made in the order written here, so each parent must stand before its children.
    GameObject& root = world().addRoot(new GameObject("root"));
    GameObject& a = root.addChild("A");
    GameObject& a1 = a.addChild("A1");
    GameObject& b = root.addChild("B");
    GameObject& hiddenA1 = b.addChild("A1");
    GameObjectExtensions() { b.isActive(false); }
    ~GameObjectExtensions() override { world().clear(); }
};

TEST_F(GameObjectExtensions, SearchesInTheTreesOrder) {
    EXPECT_EQ(names(GetChildren(root, true)), "A A1 B A1 ");
    EXPECT_EQ(names(GetChildren(root, false)), "A A1 ");
    EXPECT_EQ(FindDeep(root, "A1"), &a1);
    EXPECT_EQ(FindDeep(b, "A1"), nullptr);
    EXPECT_EQ(FindDeep(b, "A1", true), &hiddenA1);
    // Now the start and an object below it share a name, and the start must win.
    a1.name("root");
    EXPECT_EQ(FindDeep(root, "root"), &root);
    EXPECT_EQ(Find(root, "B/A1"), &hiddenA1);
    // A path begins at the direct children, and A1 is one level further down.
    EXPECT_EQ(Find(root, "A1"), nullptr);

    root.add<Widget>(), root.add<Widget>();
    auto& below = a1.add<Widget>();
    hiddenA1.add<Widget>();
    EXPECT_EQ(GetComponentsInChildrenWithoutSelf<Widget>(root), std::vector{&below});
    // The shown A1 was renamed above, so the only object still called A1 is the hidden one.
    EXPECT_EQ(FindComponent<Widget>(root, "A1"), nullptr);
    // The first call adds the widget, the second must find the same one.
    EXPECT_EQ(&SafeGetComponent<Widget>(a), &SafeGetComponent<Widget>(a));
    EXPECT_EQ(a.components().size(), 1u);
    RemoveComponents<Widget>(root);
    world().frame(0.1);
    EXPECT_FALSE(HasComponent<Widget>(root));
    EXPECT_TRUE(HasComponent<Widget>(a1));

    EXPECT_TRUE(IsNullOrInactive(&hiddenA1));
    EXPECT_TRUE(IsNullOrInactive(nullptr));
    EXPECT_TRUE(IsNotNullOrInactive(&a1));
    // The root has two children, so 2 is the first index too many.
    EXPECT_THROW(GetChild(root, 2), MissingThing);
    // The empty pointer already fails while it is made into an ObjectRef, before the setter runs.
    EXPECT_THROW(SetLocalPositionX(Ptr<GameObject>(), 1), MissingThing);
}

TEST_F(GameObjectExtensions, ANewParentMayKeepEitherPlace) {
    SetLocalPosition(a, 100, 0);
    SetLocalScale(a, 2);
    a.layer(5);
    SetLocalPosition(b, 1, 2, 3);
    // The local place stays (1, 2, 3), so in the world b jumps: with the parent at 100 and scaled
    // by 2, it now lies at (102, 4, 6).
    SafeSetParent(b, a);
    expectNear(b.localPosition(), {1, 2, 3});
    EXPECT_EQ(b.layer(), 5);
    EXPECT_EQ(hiddenA1.layer(), 0);

    auto place = hiddenA1.position();
    // This form does the opposite: the world place stays and the local one is worked out anew.
    SetParent(hiddenA1, root);
    expectNear(hiddenA1.position(), place);
    EXPECT_EQ(GetParent(hiddenA1), &root);
}

TEST_F(GameObjectExtensions, MovesScalesAndTurnsByAxis) {
    SetLocalPosition(a, 1, 2, 3);
    SetLocalPositionY(a, 5);
    expectNear(a.localPosition(), {1, 5, 3});
    // z is still 3 from before, and the 1 added next makes it 4.
    SetLocalPosition(a, 7, 8);
    AddLocalPositionZ(a, 1);
    expectNear(a.localPosition(), {7, 8, 4});
    // The root lies at the origin, so a's place in the world and below its parent are the same
    // numbers.
    AddPosition(a, Vec2(1, 1));
    expectNear(GetPosition(a), {8, 9, 4});
    AddLocalScale(a, 0.5f);
    expectNear(a.localScale(), Vec3(1.5f));

    SetLocalEulerAngle(a, {90, 0, 0}); // its y axis now points along the world's z
    AddEulerAngleY(a, 90);
    expectNear(a.rotation() * Vec3(0, 1, 0), {1, 0, 0});
    // The same start again, but now the turn goes about the object's own y axis, which therefore
    // stays where it is.
    SetLocalEulerAngle(a, {90, 0, 0});
    AddLocalEulerAngleY(a, 90);
    expectNear(a.rotation() * Vec3(0, 1, 0), {0, 0, 1});

    ResetTransform(a);
    // The second target lies straight up while the object's own y axis points up too, so LookAt
    // has to fall back on its z axis, by then (1, 0, 0).
    for (auto target : {Vec3(5, 0, 0), Vec3(0, 3, 0), Vec3(0, 0, -2), Vec3(1, 1, 1)}) {
        LookAt(a, target);
        expectNear(a.rotation() * Vec3(0, 0, 1), glm::normalize(target));
    }
}

TEST_F(GameObjectExtensions, LiftsWidgets) {
    for (auto o : {&root, &a, &a1}) o->add<Widget>().depth(1);
    // Only A gets the 10, but A and A1 get the 100: 1 + 10 + 100 is 111 and 1 + 100 is 101. The
    // root's own widget keeps its 1.
    addNguiDepth(root, 10, false);
    addNguiDepth(root, 100, true);
    EXPECT_EQ(root.get<Widget>()->depth(), 1);
    EXPECT_EQ(a.get<Widget>()->depth(), 111);
    EXPECT_EQ(a1.get<Widget>()->depth(), 101);
}
