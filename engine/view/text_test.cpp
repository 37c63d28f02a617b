/*
 * Checks layout, wrapping and the label with real fonts, mostly through widths: a Chinese letter
 * is as wide as the font size, so expected numbers follow from counting letters. Most cases use
 * size 20, where four letters make 80.
 */
#include "engine/core/world.h"
#include "engine/view/label.h"
#include <ctime>
#include <gtest/gtest.h>

using namespace engine;

// Without a width the text has no limit to break at, and Grow keeps it from being shrunk or cut.
static TextStyle styleOf(float size, float width = 0, Overflow overflow = Overflow::Grow) {
    TextStyle style;
    style.size = size;
    style.width = width;
    style.overflow = overflow;
    return style;
}

TEST(Text, WidthGrowsWithTheSizeAndMarkupTakesNone) {
    float one = layOutText("強化確認", styleOf(20)).width;
    EXPECT_NEAR(one, 80, 1); // a Chinese letter is as wide as its size
    EXPECT_NEAR(layOutText("強化確認", styleOf(40)).width, one * 2, 0.01);
    EXPECT_NEAR(layOutText("[FF8800]強化[-]確認", styleOf(20)).width, one, 0.01);
    // The r is not six hexadecimal digits, so the brackets count as text.
    EXPECT_GT(layOutText("[r]強化確認", styleOf(20)).width, one); // no markup of ours: it is printed
}

TEST(Text, NoGapStandsBetweenABracketAndTheMarkAfterIt) {
    // A bracket and the mark after it share half a letter's width: four signs take 70 instead of
    // 80, five take 90. Markup between them must not bring the gap back.
    for (auto text : {"「星」。", "「[FF8800]星」[-]，", "『「星』」"}) // three letters and a half
        EXPECT_NEAR(layOutText(text, styleOf(20)).width, std::string_view(text).starts_with("『") ? 90 : 70, 1) << text;
    // The counterpart: before an ordinary letter the bracket keeps its full width.
    EXPECT_NEAR(layOutText("「星」光", styleOf(20)).width, 80, 1);
}

TEST(Text, BreaksWhereReadersExpectIt) {
    struct {
        const char *text, *wrapped;
    } cases[] = {
        {"一二三四五六", "一二三四\n五六"},
        {"一二三四。五六", "一二三\n四。五六"}, // no line begins with a full stop
        {"ab cdefgh", "ab \ncdefgh"},
        {"一二\n三四五六七", "一二\n三四五六\n七"},
        {"一[FF0000]二三四五[-]六", "一[FF0000]二三四\n五[-]六"},
        {"一二三四·五", "一二三\n四·五"},
        {"一二三四％五", "一二三\n四％五"},
        {"一二三四×10", "一二三\n四×10"},
        {"一二三——四", "一二三\n——四"},
        {"一二三「四五」", "一二三\n「四五」"}, // nor ends with an opening bracket
        {"abcd cafés", "abcd \ncafés"},
        {"一二 don’t", "一二 \ndon’t"},
    };
    // 81 holds four Chinese letters with one unit to spare for rounding. Where the fifth sign may
    // not begin a line, the fourth moves down with it. Spaces stay at the end of their line, as
    // wrapping only adds breaks.
    for (auto& c : cases) EXPECT_EQ(wrapText(c.text, styleOf(20, 81)), c.wrapped);
}

TEST(Text, AnyNumberOfMarksIsRead) {
    std::string text;
    for (int32_t i = 0; i < 40000; ++i) text += "[FF0000][url=a]字[/url][-]";
    auto layout = layOutText(text, styleOf(20, 2000));
    EXPECT_EQ(layout.glyphs.size(), 40000u);
    // Colour indices are 16 bits wide and end at 32767, fewer than the 40000 marks here. The cast
    // turns a negative index into a huge number, so an overflow fails too.
    for (auto& glyph : layout.glyphs) ASSERT_LT(size_t(glyph.colour), layout.colours.size());
    EXPECT_FALSE(layout.links.empty());
}

TEST(Text, ALetterWithThousandsOfAccentsHoldsNobodyUp) {
    auto secondsFor = [](size_t accents) {
        std::string text = "e";
        for (size_t i = 0; i < accents; ++i) text += "\xCC\x81";
        auto begin = std::clock();
        // One glyph in a hundred may be missing, which leaves room for accents that merge with
        // their letter.
        EXPECT_GT(layOutText(text, styleOf(20, 2000)).glyphs.size(), accents * 99 / 100);
        return double(std::clock() - begin) / CLOCKS_PER_SEC;
    };
    secondsFor(1); // the fonts are read
    // Time in proportion to length gives a ratio near 10, quadratic time one near 100; 30 lies
    // between them and tolerates a noisy machine.
    EXPECT_LT(secondsFor(100000), 30 * secondsFor(10000)) << "shaped as one, ten times as many take a hundred times";
    EXPECT_FALSE(layOutText(std::string(5000, '\x81'), styleOf(20, 2000)).glyphs.empty()); // no character at all
}

TEST(Text, TooLargeTextShrinksIsCutOrGrows) {
    auto long_ = "這是一段很長的說明文字，需要好幾行才能完整顯示出來。";
    auto style = styleOf(24, 120, Overflow::Shrink);
    style.height = 60;
    auto shrunk = layOutText(long_, style);
    EXPECT_LT(shrunk.size, 24);
    EXPECT_LE(shrunk.height, 60.5f);
    EXPECT_TRUE(shrunk.fits);
    style.overflow = Overflow::Cut;
    auto cut = layOutText(long_, style);
    EXPECT_EQ(cut.lines, 2);
    EXPECT_FALSE(cut.fits);
    style.overflow = Overflow::Grow;
    EXPECT_GT(layOutText(long_, style).height, 60);
    style.overflow = Overflow::Free;
    // Free ignores the box, so its width breaks no line.
    EXPECT_EQ(layOutText(long_, style).lines, 1);
}

TEST(Text, LettersThatTheFontLacksComeFromAnother) {
    auto mixed = layOutText("勇者 ♞ \xD8\xA8", styleOf(20)); // a chess piece, an Arabic letter
    // Glyph 0 is what a font gives for a letter it lacks.
    for (auto& glyph : mixed.glyphs) EXPECT_TRUE(glyph.glyph) << "at " << glyph.x;
}

TEST(Text, ALabelKnowsItsSizeInTheSameCallAndItsLinks) {
    GameObject o("label");
    auto& label = static_cast<Label&>(o.attach(Label::type_));
    label.fontSize(20);
    label.overflow(Overflow::Free);
    label.text("四個大字");
    EXPECT_NEAR(label.printedSize().x, 80, 1);
    EXPECT_EQ(label.width(), 80);
    label.text("請看[url=http://a/b]這裡[/url]吧");
    // The five letters without markup take 100, from -50 to 50, and the link covers -10 to 30. So
    // 10 hits it and -40 lies on the first letter.
    EXPECT_EQ(label.linkAt({10, 0, 0}), "http://a/b"); // centred: the link lies right of the first two letters
    EXPECT_EQ(label.linkAt({-40, 0, 0}), "");
    label.overflow(Overflow::Shrink);
    label.size({40, 30});
    EXPECT_LE(label.printedSize().x, 40.5f);
    EXPECT_LT(label.printedFontSize(), 20);
    // At size 20 a line of 40 holds two letters. Five need three lines, too tall for 30, while two
    // just fit.
    EXPECT_FALSE(label.fits("五個字不行", 20));
    EXPECT_TRUE(label.fits("可以", 20));
}
