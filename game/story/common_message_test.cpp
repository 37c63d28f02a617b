/*
 * Plays short blocks in a real window tree and counts callbacks, to show that a block calls back
 * once whatever cuts it short. The fixture's tell starts a block and runs about a second of
 * frames, and tap runs another, so that the checks behind them see the state in which the window
 * has settled.
 */
#include "engine/scene/layout.h"
#include "game/story/common_message_manager.h"
#include "game/story/script_line_message.h"
#include <gtest/gtest.h>

using namespace game;

struct TalkBlock : testing::Test {
    GameObject& scene = world().addRoot(
        &buildTree(readLayout("UIRoot\n  window CommonMessageManager like=Story/Window\n", "talk"), "talk"));
    // Comes after scene, since members are initialised in this order and the window is looked up
    // in that tree.
    CommonMessageManager& window = *scene.getBelow<CommonMessageManager>();
    int32_t ends = 0;
    ~TalkBlock() override { world().clear(); }
    void tell(const std::string& block) {
        window.Init();
        window.SetMessageBlock(block, [this] { ++ends; });
        frames(1);
    }
    void frames(double seconds) {
        for (; seconds > 0; seconds -= 1.0 / 30) world().frame(1.0 / 30);
    }
    void tap() {
        window.OnClickWindow();
        frames(1);
    }
};

TEST_F(TalkBlock, IsToldTapByTap) {
    int32_t touches = 0;
    window.SetTouchCallback([&] { ++touches; });
    tell("// 註解\n◆店主\n恭喜你！[k][page]\n還要再試一次嗎？[s][wt 0.1][se x]");
    EXPECT_EQ(window.GetTalkName(), "店主");
    EXPECT_TRUE(window.IsWaitTouch());
    tap();
    EXPECT_EQ(touches, 1);
    EXPECT_FALSE(window.IsWaitTouch()) << "the tap turned the page, too";
    frames(1);
    EXPECT_EQ(ends, 1);
}
TEST_F(TalkBlock, AlwaysEndsOnce) {
    tell("一[k]");
    window.SetMessageBlock("", [this] { ends += 10; }); // takes its place
    // The waiting block gives 1 and the empty one that replaces it 10, both before another frame
    // runs.
    EXPECT_EQ(ends, 11);
    tell("[fontSize large ][wait nonsense][k 1]二[end]三[k]");
    tap();
    EXPECT_EQ(ends, 12);
    tell("四[k]");
    window.gameObject().isActive(false);
    EXPECT_EQ(ends, 13);
    window.SetMessageBlock("五[k]", [this] { ++ends; });
    EXPECT_EQ(ends, 14) << "nobody sees it";
}
