/*
 * Checks padding, signs, grouping, fractions, and the braces that stay because they are doubled,
 * unclosed or lack an argument.
 */
#include "game/common/format_text.h"
#include <gtest/gtest.h>

using namespace game;

TEST(FormatText, Places) {
    EXPECT_EQ(formatText("{0}/{1:D2} {0}", 7, 5), "7/05 7");
    EXPECT_EQ(formatText("skill_{0:00000}", -12), "skill_-00012");
    EXPECT_EQ(formatText("{0:N0} {1}", -1234567, "x"), "-1,234,567 x");
    EXPECT_EQ(formatText("{2} {a} {{0}} {", 1), "{2} {a} {0} {");
    EXPECT_EQ(formatText("{0:D}", 3), "3");
    EXPECT_EQ(formatText("+{0} {1}", 1.1f, 1.1), "+1.1 1.1");
}
