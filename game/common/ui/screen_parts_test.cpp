// The small components that many screens place on their objects.
#include "engine/view/label.h"
#include "engine/view/panel.h"
#include "engine/view/sprite.h"
#include "game/common/ui/blinking_component.h"
#include "game/common/ui/move_label_text_control.h"
#include "game/common/ui/notice_number_component.h"
#include "game/common/ui/scroll_arrow_component.h"
#include "game/common/ui/tween_position_sync.h"
#include "game/common/ui/ui_scale_same.h"
#include <gtest/gtest.h>

using namespace game;

// Gives each test one root object in the shared world and empties that world afterwards. Time
// passes only through frames(), a quarter of a second per frame unless told otherwise.
struct ScreenParts : testing::Test {
    GameObject& object = world().addRoot(new GameObject("object"));
    ~ScreenParts() override { world().clear(); }
    static void frames(int32_t n, double seconds = 0.25) {
        while (n--) world().frame(seconds);
    }
};

TEST_F(ScreenParts, ABadgeShowsItsNumber) {
    object.add<Sprite>();
    auto& badge = object.add<NoticeNumberComponent>();
    struct {
        int32_t number;
        bool isShown;
        const char* text;
    } const cases[] = {{7, true, "7"}, {0, false, "0"}, {999, true, "999"}, {1000, true, "999+"}, {-1, false, "-1"}};
    for (auto& c : cases) {
        badge.SetNumber(c.number);
        EXPECT_EQ(object.isActive(), c.isShown);
        EXPECT_EQ(badge.GetNumberLabel()->text(), c.text);
        EXPECT_EQ(badge.GetNumber(), c.number);
    }
    // The last case, -1, left the object inactive; a positive number brings it back for the fade.
    badge.SetNumber(1);
    badge.SetDisp(false);
    frames(1);
    // One step from 1 towards 0 at a rate of 0.4: 1 - 0.4 = 0.6.
    EXPECT_FLOAT_EQ(badge.GetNumberBg()->alpha(), 0.6f);
    frames(30);
    // Each frame leaves 0.6 of the alpha, about 0.0013 after 13 frames. That is below 0.002, so
    // the next step sets exactly 0.
    EXPECT_EQ(badge.GetNumberBg()->alpha(), 0); // and not a little more
    badge.SetDispForce(true);
    EXPECT_EQ(badge.GetNumberBg()->alpha(), 1);
}

TEST_F(ScreenParts, ArrowsBobTogether) {
    object.localPosition({100, 0, 0});
    auto& first = object.add<ScrollArrowComponent>();
    frames(8);
    // Eight frames are 2 of the 2.5 seconds of one way, so 16 of the 20 units to the left: x is
    // 84.
    EXPECT_NEAR(object.localPosition().x, 100 - 20 * 2 / 2.5f, 0.01f);
    auto& later = world().addRoot(new GameObject("later"));
    auto& second = later.attach(ScrollArrowComponent::staticType());
    static_cast<ScrollArrowComponent&>(second).directionType = ScrollArrowComponent::DirectionType::Top;
    later.isActive(false);
    // Going off and on again runs enable(), which takes the first arrow's phase.
    later.isActive(true);
    frames(6); // past the turning point
    // One starts at x 100 and goes left, the other at y 0 and goes up, so equal distances mean
    // that they are in step, on the way back too.
    EXPECT_NEAR(later.localPosition().y, 100 - object.localPosition().x, 0.01f);
    EXPECT_LT(first.get<PositionTween>()->factor(), 1);

    object.add<Sprite>().alpha(0.5f);
    frames(1);
    // SetDisp() wasn't called yet, so there is no target and update() leaves the alpha alone.
    EXPECT_EQ(object.get<Sprite>()->alpha(), 0.5f);
    first.SetDisp(true, true);
    EXPECT_EQ(object.get<Sprite>()->alpha(), 1);
}

TEST_F(ScreenParts, BlinksInRealTime) {
    object.localScale(Vec3(2));
    world().clock.scale = 0;
    auto& blinking = object.add<BlinkingComponent>();
    std::string seen;
    auto watch = [&](int32_t n) {
        while (n--) {
            frames(1);
            seen += object.localScale() == Vec3(2) ? '#' : '.';
        }
        // Hands over the marks and empties the string, so each call returns its own frames.
        return std::exchange(seen, {});
    };
    // With the clock's scale at 0 it still blinks: two frames shown, three hidden, then shown
    // again.
    EXPECT_EQ(watch(7), "##...##");
    blinking.Stop();
    // Stopping hides it, though it was shown in the frame before.
    EXPECT_EQ(watch(4), "....");
    blinking.Play();
    // Play() begins the rhythm anew with the shown part.
    EXPECT_EQ(watch(3), "##.");
    world().clock.scale = 1;
}

TEST_F(ScreenParts, TweensFollowTheClock) {
    world().clock = {};
    auto& tween = object.add<TweenPositionSync>();
    tween.to = {100, 0, 0};
    tween.duration = 2;
    tween.style = Tween::Style::PingPong;
    tween.play();
    frames(1, 0.5);
    // 0.5 of 2 seconds is a quarter of the way.
    EXPECT_FLOAT_EQ(object.localPosition().x, 25);
    frames(1, 2);
    // At 2.5 seconds the way out is over and a quarter of the way back is done.
    EXPECT_FLOAT_EQ(object.localPosition().x, 75); // on its way back
    tween.style = Tween::Style::Once;
    frames(1, 2);
    // 4.5 seconds are two full rounds of 2 and a quarter of the third.
    EXPECT_FLOAT_EQ(object.localPosition().x, 25); // begins again
    world().clock.scale = 0;
    tween.ignoresTimeScale = false;
    frames(1, 0.5);
    EXPECT_FLOAT_EQ(object.localPosition().x, 0);
    world().clock.scale = 1;
}

TEST_F(ScreenParts, KeepsItsSizeOnAMap) {
    auto& camera = object.add<Camera>();
    camera.isStraight(true);
    camera.straightSize(576); // two screens
    auto& name = object.addChild("name");
    name.localScale({1, 1, 3});
    name.add<UIScaleSame>().SetCamera(&camera);
    frames(1);
    // x and y double with the view; z keeps its 3.
    EXPECT_EQ(name.localScale(), Vec3(2, 2, 3));
}

TEST_F(ScreenParts, AWideTextRunsThroughItsPanel) {
    auto& panel = object.add<Panel>();
    panel.clipping(Panel::Clipping::SoftClip);
    panel.baseClipRegion({0, 0, 100, 30});
    auto& text = object.addChild("text");
    text.localPosition({5, 0, 0});
    auto& label = text.add<Label>();
    auto& mover = object.add<MoveLabelTextControl>();
    auto x = [&] { return text.localPosition().x; };

    label.text("短");
    mover.setMoveTextOver(&panel, &label);
    frames(20);
    // 5 seconds are well past the wait of 2, so a text that fits doesn't move at all.
    EXPECT_EQ(x(), 5);

    label.text("一二三四五六七八九十");
    auto width = label.textWidth(label.text());
    mover.setMoveTextOver(&panel, &label);
    frames(8); // it can be read first
    EXPECT_EQ(x(), 5);
    frames(20);
    // 5 seconds into a round of 10: half the width is behind it.
    EXPECT_NEAR(x(), 5 - width / 2, width / 20);
    frames(24); // a round is over, the next one begins
    // 6 more seconds pass the end of the round, so the label is near its start again.
    EXPECT_GT(x(), 5 - width / 4);
    frames(12);
    mover.setMoveTextOver(&panel, &label); // once more, on its way
    // The place is restored before it is read again, without a frame in between.
    EXPECT_EQ(x(), 5);
    label.text("短");
    mover.setMoveTextOver(&panel, &label);
    frames(20);
    // The running move is stopped, and the short text starts no new one.
    EXPECT_EQ(x(), 5);
}
