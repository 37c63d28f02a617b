/*
 * Checks three kinds of labels in a small scene: numbers with an icon, rolling drums, and texts
 * squeezed into a width. Each test gets its own root object from the fixture, puts boxes or
 * components into it, sets values and reads back text, colour, scale and position. Only the drums
 * need time, which the test hands out frame by frame.
 */
#include "engine/core/test_log.h"
#include "engine/core/world.h"
#include "engine/view/sprite.h"
#include "game/masterdata/localization_manager.h"
#include "game/ui/parts/drum_roll_label.h"
#include "game/ui/parts/range_labels.h"
#include "game/ui/parts/ui_icon_label.h"
#include <gtest/gtest.h>

using namespace game;

struct Labels : testing::Test {
    Labels() { LocalizationManager::Initialize(); }
    // The world is shared and outlives a test, so it is emptied here before the next one adds its
    // root.
    ~Labels() override { world().clear(); }
    GameObject& scene = world().addRoot(new GameObject("scene"));
    GameObject& box(float width, float height) {
        auto& o = scene.addChild("box");
        o.size = {width, height};
        return o;
    }
    // Runs n steps of a sixtieth of a second: 60 make one second, whatever the real time.
    static void frames(int32_t n) {
        while (n--) world().frame(1.0 / 60);
    }
};

TEST_F(Labels, NumbersShowByTheirKind) {
    auto& label = box(200, 30).add<UIIconLabel>();
    const Colour white(1), yellow(1, 235 / 255.0f, 4 / 255.0f, 1), grey(0.5f, 0.5f, 0.5f, 1), red(1, 0, 0, 1),
        cyan(0, 1, 1, 1);
    struct Case {
        IconLabelInfo info;
        std::string text;
        Colour colour;
        std::string icon;
    };
    for (auto& [info, text, colour, icon] : std::vector<Case>{
             {{IconKind::LEVEL, 12, 90}, "12/90", white, "img_list_lv"},
             {{IconKind::LEVEL, 12, 90, 0, false, true}, "12", white, "img_list_lv"},
             {{IconKind::LEVEL, 12, 90, 0, true},
              "??"
              "/??",
              white,
              "img_list_lv"},
             {{IconKind::LEVEL, 12, 0, 0, true}, "??", white, "img_list_lv"},
             {{IconKind::LEVEL, 0}, "", white, ""},
             {{IconKind::HP, 12000, 1, 500}, "12,500", yellow, "img_list_hp"},
             {{IconKind::HP, 12000, 1, 500, true}, "???", yellow, "img_list_hp"},
             {{IconKind::COST, 12, 0, 3}, "12+3", white, "img_list_cost"},
             {{IconKind::EVENT_ITEM, 1200, 30}, "1,200", grey, ""},
             {{IconKind::EVENT_ITEM, 1200, -1}, "1,200", white, ""},
             {{IconKind::DIFFER_ATK, 0}, "(+0)", white, ""},
             {{IconKind::DIFFER_ATK, -1200}, "(-1,200)", red, ""},
             {{IconKind::DIFFER_ATK, 5, 2}, "(+5)", cyan, ""},
             {{IconKind::ADD_HP, 0}, "", white, ""},
             {{IconKind::ADD_HP, 1500}, "+1,500", yellow, ""},
             {{IconKind::NP_LEVEL, 2, 5}, "2/5", white, "img_nplv"},
             {{IconKind::RARITY, 5}, "", white, "rarity5_0"},
             {{IconKind::HAVE_COSTUME, 1, 3}, "1/3", white, "img_list_release_num"},
         }) {
        // The rows don't set this flag; it is derived here, so 1500 gets it and 0 doesn't. It has
        // to be set before the info is handed to the label.
        if (info.iconKind == IconKind::ADD_HP) info.adjustData = info.data > 0;
        label.Set(make<IconLabelInfo>(info));
        EXPECT_EQ(label.textLabel->text(), text);
        EXPECT_EQ(label.textLabel->colour(), colour) << text;
        EXPECT_EQ(label.iconSprite->spriteName(), icon) << text;
    }
    // The sign ends where the text begins.
    label.textLabel->alignment(Align::Right);
    label.Set(IconKind::ID, 40);
    float width = label.textLabel->printedSize().x;
    // The box is 200 wide around its middle, so its right edge is at 100. The text ends there, and
    // the icon stands 2 to the left of where it begins.
    EXPECT_NEAR(label.iconSprite->gameObject().localPosition().x, 100 - width - 2, 0.01f);
    label.Set(IconKind::EVENT_ITEM, 0, 0, 0, 0, true);
    EXPECT_EQ(label.textLabel->text(), "?");
    EXPECT_EQ(label.iconSprite->spriteName(), "");
}

TEST_F(Labels, DrumsRollToTheirNumberAndTellIt) {
    auto& drum = scene.add<DrumRollLabel>();
    auto shown = [&] {
        std::string all;
        // Reads from the highest index down, since index 0 holds the last digit. Drums without a
        // digit give spaces.
        for (size_t i = 3; i--;) all += drum.diglabel[i].nextlabel->text();
        return all;
    };
    int32_t ends = 0;
    drum.ChangeParamNonAnimation(7, true);
    EXPECT_EQ(shown(), "  7");
    drum.setParam(5);
    drum.changeParam(25, false, [&] { ++ends; });
    frames(10);
    // Ten frames are a sixth of a second: the drum is still on its way, but getFinalCount already
    // tells the target.
    EXPECT_LT(drum.getCount(), 25);
    EXPECT_EQ(drum.getFinalCount(), 25);
    // Adding 10 instead of 1 shows which end was told: 10 means just this one, 11 would mean both.
    drum.changeParam(125, false, [&] { ends += 10; }); // the first end is never told
    frames(60);
    EXPECT_EQ(shown(), "125");
    EXPECT_EQ(ends, 10);
    for (size_t i = 0; i < 3; ++i) {
        EXPECT_EQ(drum.diglabel[i].nextlabel->alpha(), 1);
        EXPECT_EQ(drum.diglabel[i].nextlabel->gameObject().localPosition().y, 0);
        EXPECT_EQ(drum.diglabel[i].nowlabel->alpha(), 0);
    }
}

TEST_F(Labels, LongTextsAreSqueezedIntoTheirWidth) {
    auto& narrow = box(60, 30).add<UICrossNarrowLabel>();
    narrow.fontSize(20);
    narrow.SetCrossNarrowText("ab");
    EXPECT_EQ(narrow.gameObject().localScale().x, 1);
    narrow.SetCrossNarrowText("abcdefghijklmn");
    float width = narrow.printedSize().x;
    EXPECT_GT(width, 60);
    // printedSize gives the width before scaling, so 60 divided by it is the scale that fits: a
    // text 120 wide would get 0.5.
    EXPECT_FLOAT_EQ(narrow.gameObject().localScale().x, 60 / width);
    EXPECT_LT(narrow.gameObject().localScale().y, 1) << "or nobody could read it";

    auto& o = box(100, 30);
    // Nothing here hands this sprite to the range label, yet the checks below expect that label to
    // place it and switch it off.
    auto& icon = o.addChild("iconSprite").add<Sprite>();
    auto& range = o.add<UIRangeLabel>();
    range.textLabel->alignment(Align::Left);
    range.Set("abcdefghijklmnopqrstuvwxyz", "icon_stateup_on");
    width = range.textLabel->printedSize().x;
    // Stops the test if the text fits, as the checks that follow hold only for a squeezed one.
    ASSERT_GT(width, 100);
    float left = range.textLabel->gameObject().localPosition().x;
    EXPECT_EQ(left, -50);
    EXPECT_FLOAT_EQ(range.textLabel->gameObject().localScale().x, 100 / width);
    // The squeezed text fills the box from -50 to 50, and the icon follows 2 further on, at 52.
    EXPECT_EQ(icon.gameObject().localPosition().x, left + 102);
    range.Set("abcdefghijklmnopqrstuvwxyz", "icon_stateup_on", false, true);
    // With the last argument true, the icon is placed by the unsqueezed width: 150 would put it at
    // 102.
    EXPECT_FLOAT_EQ(icon.gameObject().localPosition().x, left + width + 2);
    range.Set("a");
    EXPECT_FALSE(icon.isEnabled());
}
