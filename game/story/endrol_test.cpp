/*
 * Lets 200 lines of height 8 rise and looks once a second whether one still reaches the lower
 * edge. 72 such lines fill the 576 of the screen, so thirty items are too few and place has to add
 * more.
 */
#include "game/assets/asset_data.h"
#include "game/story/endrol_effect_manager.h"
#include "game/story/endrol_root_component.h"
#include "game/story/test_story.h"

namespace game {
TEST_F(StoryTest, SmallCreditsComeFromBelowToo) {
    std::string text = "@scroll=100\n@bgm=NULL\n@default_font_size=8\n@default_clearance=0\n@start\n";
    for (int32_t i = 0; i < 200; ++i) text += "旅人\n";
    auto credits = make<AssetData>(AssetData::Type::ASSET_STORAGE, "credit.txt");
    ASSERT_TRUE(credits->SetData(text));
    auto layout =
        "Roll EndrolRootComponent Panel contentPref=Story/CreditLine\n  endrolContentParent\n  effectManager\n";
    auto& roll = *world().addRoot(&buildTree(readLayout(layout, "Roll"), "Roll")).get<EndrolRootComponent>();
    takeLog();
    roll.Open(credits, {});
    constexpr float Edge = -288, Line = 8;
    for (int32_t second = 0; second < 5; ++second) {
        frames(1);
        float lowest = 0;
        for (auto line : roll.endrolContentParent->children())
            lowest = std::min(lowest, roll.endrolContentParent->localPosition().y + line->localPosition().y);
        // The lowest middle must lie under -280; a line that just comes in has its middle at -292.
        EXPECT_LT(lowest, Edge + Line) << second;
    }
}
}
