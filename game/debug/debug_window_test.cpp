/*
 * Drives debug windows, the frame rate display and the memory notes through a simulated world. The
 * fixture's open() builds a window whose callback appends each row's index and text to told;
 * took() returns that record and empties it, so each check sees only what happened since the last
 * one. Time passes only through explicit steps, which makes held buttons and frame rates
 * repeatable.
 */
#include "engine/core/test_log.h"
#include "engine/view/test_finger.h"
#include "game/debug/debug_window.h"
#include "game/debug/fps_display.h"
#include "game/debug/memory_info.h"
#include <gtest/gtest.h>

using namespace game;
using Row = DebugWindowScrollItem::Type;
using Message = DebugWindowScrollItem::CallBackMessage;

struct DebugTools : testing::Test {
    GameObject& root = world().addRoot(new GameObject("root"));
    std::string told;
    DebugWindow& open(const char* info, const std::vector<DebugWindow::ItemInfo>& items) {
        auto window = BaseMonoBehaviour::createObject("Debug/DebugWindow", &root)->get<DebugWindow>();
        window->Setup(info, items, [this](DebugWindowScrollItem& row, Message message) {
            // UPDATE comes every frame and would drown the messages under test.
            if (message != Message::UPDATE) told += std::to_string(row.Idx()) + "=" + row.Str() + " ";
        });
        Window::step(0.1);
        return *window;
    }
    std::string took() { return std::exchange(told, {}); }
    // The world is shared by the tests, so each one clears it behind itself.
    ~DebugTools() override { world().clear(); }
};

TEST_F(DebugTools, RowsShowAndChangeTheirValues) {
    auto& sounds = open("Sounds", {});
    // Hidden as a child window is before its row opens it, so the later check proves that the
    // click showed it.
    sounds.gameObject().isActive(false);
    auto& window = open("Battle", {{"speed", Row::VAL_EDIT, 12},
                                   {"auto", Row::TOGGLE, true},
                                   {"place", {"town", "tower"}, nullptr, 1},
                                   {"turn", Row::DISP_ONLY, 3},
                                   {"about", Row::DISP_ONLY_LONG_TEXT, "a long text"},
                                   {sounds}});
    auto text = [&](int32_t row) { return window.GetItem(row)->mValLabel->text(); };
    EXPECT_EQ(text(1), "✓");
    EXPECT_EQ(text(2), "tower");
    EXPECT_EQ(text(4), "a long text");
    EXPECT_EQ(window.GetItem(5)->mItemLabel->text(), "Sounds >>");
    EXPECT_EQ(window.GetItem(-1), nullptr);
    EXPECT_EQ(window.GetItem(6), nullptr);
    window.GetItem(3)->Val(4);
    EXPECT_EQ(text(3), "4");
    // Text that is no number reads as 0, which a toggle shows as off.
    window.GetItem(1)->Str("no number");
    EXPECT_EQ(text(1), "□");

    Finger finger;
    auto plus = [&](int32_t row) -> GameObject& { return *window.GetItem(row)->mValPlusMinus->child("plus"); };
    finger.tap(plus(0));
    finger.tap(*window.GetItem(0)->mValPlusMinus->child("minus"));
    EXPECT_EQ(took(), "0=13 0=12 ");
    finger.press(Finger::placeOf(plus(0)));
    // 36 steps make 0.6 s. The press gives 13 at once, then repetitions from 0.5 s on, 0.025 s
    // apart, add four or five, depending on rounding at the last frame; hence 17 with a tolerance
    // of 1.
    for (int32_t i = 0; i < 36; ++i) Window::step(1.0 / 60); // 0.1 s after the first repetition
    finger.lift();
    EXPECT_NEAR(window.GetItem(0)->Val(), 17, 1);
    EXPECT_EQ(window.GetItem(0)->mValInput->value(), window.GetItem(0)->Str());
    finger.tap(plus(2));
    // Two words, index 1: (1 + 1 + 2) % 2 = 0, so plus wraps round to the first.
    EXPECT_EQ(text(2), "town");
    took();
    finger.tap(window.GetItem(1)->gameObject());
    // The text "no number" counted as off, so the click sets 1; it is told once as EDIT and once
    // as ON_CLICK.
    EXPECT_EQ(took(), "1=1 1=1 ");

    finger.tap(window.GetItem(5)->gameObject());
    EXPECT_TRUE(sounds.gameObject().isActive());
    EXPECT_FALSE(window.gameObject().isActive());
    sounds.OnClickClose();
    EXPECT_TRUE(window.gameObject().isActive());
    EXPECT_EQ(takeLog(), "");
}

TEST_F(DebugTools, TheRateHasAColour) {
    auto& display = root.add<FpsDisplay>();
    struct {
        double frame;
        const char* text;
        Colour colour;
    } const cases[] = {{1 / 60.0, "60", display.DefaultColor},
                       {1 / 20.0, "20", display.SlowCautionColor},
                       {1 / 10.0, "10", display.HeavyCautionColor}};
    for (auto& c : cases) {
        // Runs 2.5 s at each rate, so that frames of the previous case have left the last second
        // before the checks.
        for (double t = 0; t < 2.5; t += c.frame) world().frame(c.frame);
        EXPECT_EQ(display.FpsLabel->text(), c.text);
        EXPECT_EQ(display.FpsLabel->colour(), c.colour);
        EXPECT_FLOAT_EQ(display.MaxFrameTimeOfLastSecond, float(c.frame));
    }
}

TEST_F(DebugTools, MemoryIsNoted) {
    MemoryInfo::RegistCurrentMemory("boot");
    EXPECT_GT(MemoryInfo::stackMemoryInfoList.back().usedMemory, 1);
    EXPECT_EQ((MemoryInfo::stackMemoryInfo{"boot", 123.5f}).ToString(), "boot=123.5");
}
