/*
 * Calls the pointer's callbacks directly, as a finger would, and counts the active effects below
 * effectParent. The fixture builds the layout and lets some frames pass, since start makes the
 * effects and hooks up the callbacks.
 */
#include "engine/view/pointer.h"
#include "game/effect/touch_effect_manager.h"
#include "game/ui/common/test_hub.h"

using namespace game;

struct Touches : HubTest {
    TouchEffectManager& touches =
        *world()
             .addRoot(&buildTree(readLayout("UIRoot\n  Touches like=Effect/TouchEffect\n", "Touches"), "Touches"))
             .getBelow<TouchEffectManager>();
    Touches() { frames(0.1); }
    int64_t shown() {
        auto& all = touches.effectParent->children();
        return std::ranges::count_if(all, [](auto object) { return object->isActive(); });
    }
};

TEST_F(Touches, FollowTheFingerInSteps) {
    Pointer::onPress({100, 100});
    EXPECT_EQ(shown(), 1);
    for (int32_t step = 0; step < 10; ++step) Pointer::onDrag({10, 0});
    EXPECT_EQ(shown(), 1) << "just as far as the next one";
    Pointer::onDrag({10, 0});
    EXPECT_EQ(shown(), 2);
    Pointer::onRelease();
    // After the release dragCount is below 0, so even this long move is ignored.
    Pointer::onDrag({500, 0});
    EXPECT_EQ(shown(), 2);
    frames(2);
    EXPECT_EQ(shown(), 0);
    // Eight presses share five effects, so the last three restart some already in use.
    for (int32_t press = 0; press < 8; ++press) Pointer::onPress({100, 100});
    EXPECT_EQ(shown(), TouchEffectManager::CREATE_EFFECT_MAX);
}
TEST_F(Touches, AreBlockedUntilTheLastBlockEnds) {
    Pointer::onPress({100, 100});
    TouchEffectManager::SetBlock(true);
    TouchEffectManager::SetBlock(true);
    EXPECT_EQ(shown(), 0);
    TouchEffectManager::SetBlock(false);
    Pointer::onPress({100, 100});
    EXPECT_EQ(shown(), 0);
    TouchEffectManager::SetBlock(false);
    // One end more than there were blocks: the count stays at 0.
    TouchEffectManager::SetBlock(false);
    Pointer::onPress({100, 100});
    EXPECT_EQ(shown(), 1);
}
