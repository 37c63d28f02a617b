/*
 * Runs real texts through a label of known size. The first test compares the broken lines at a
 * fixed size, the second lets textAdjust() look for the size and checks the ends of its range:
 * empty text, no label, no room.
 */
#include "engine/core/test_log.h"
#include "engine/core/world.h"
#include "engine/view/label.h"
#include "game/common/wrap_control_text.h"
#include <gtest/gtest.h>

using namespace engine;
namespace game {
struct Wrapping : testing::Test {
    Label& label = world().addRoot(new GameObject("label")).add<Label>();
    Wrapping() { label.size({100, 60}); } // five wide characters of size 20
    ~Wrapping() override { world().clear(); }
    std::string wrapped(const std::string& text) { return WrapControlText::wrapText(label, text, 20); }
};

TEST_F(Wrapping, FollowsTheRulesOfTheLanguage) {
    // Five letters fill the 100 units exactly, which still fits; the sixth would make 120.
    EXPECT_EQ(wrapped("一二三四五六七"), "一二三四五\n六七");
    // The full stop is the sixth letter and takes "五" along to the next line.
    EXPECT_EQ(wrapped("一二三四五。六"), "一二三四\n五。六") << "no line begins with a full stop";
    EXPECT_EQ(wrapped("一二三四「五六"), "一二三四\n「五六") << "none ends with an opening bracket";
    EXPECT_EQ(wrapped("一二三 abcdefg"), "一二三 \nabcdefg") << "words stay whole";
    // The closing markup stays with the letter after it.
    EXPECT_EQ(wrapped("一[FF0000]二三四五六[-]七"), "一[FF0000]二三四五\n六[-]七") << "markup has no width";
    EXPECT_EQ(wrapped("一二\n三"), "一二\n三");
}
TEST_F(Wrapping, TakesTheLargestSizeThatFits) {
    WrapControlText::textAdjust(&label, "一二三四五六七八九十一二三四五六七八九十", 30);
    // At 20, three lines of five hold only 15 of the 20 characters. At 14 seven fit across, so
    // three lines are enough.
    EXPECT_LT(label.printedFontSize(), 20);
    EXPECT_GE(label.printedFontSize(), 14);
    WrapControlText::textAdjust(&label, "一", label.fontSize());
    EXPECT_EQ(label.printedFontSize(), 22) << "the long text before it has left nothing behind";
    WrapControlText::textAdjust(&label, "", 30);
    EXPECT_EQ(label.text(), "");
    WrapControlText::textAdjust(nullptr, "x", 30);
    // No size fits into one unit, so the text is shown unbroken. The log below holds this one
    // line, so the call without a label has logged nothing.
    label.size({1, 1});
    WrapControlText::textAdjust(&label, "too much", 30);
    EXPECT_EQ(label.text(), "too much");
    EXPECT_EQ(takeLog(), "WrapControlText textAdjust error: too much\n");
}
}
