/*
 * Plays fingers, wheel and keys into the input and checks who hears of them. The listeners that
 * box() sets up write into one shared string, and took() returns and empties it, so a check sees
 * just what came since the last one; some tests call it merely to throw earlier words away.
 * Touches gives each test a scene and a finger and tidies the world afterwards, and Scrolling adds
 * a list of rows to it. Places are in units from the middle of the screen, and frames() lets time
 * pass.
 */
#include "engine/core/test_log.h"
#include "engine/scene/layout.h"
#include "engine/scene/tween.h"
#include "engine/view/bars.h"
#include "engine/view/button.h"
#include "engine/view/camera.h"
#include "engine/view/panel.h"
#include "engine/view/pointer.h"
#include "engine/view/popup_list.h"
#include "engine/view/screen.h"
#include "engine/view/scroll_view.h"
#include "engine/view/spring.h"
#include "engine/view/sprite.h"
#include "engine/view/test_finger.h"
#include "engine/view/text_input.h"
#include <gtest/gtest.h>

using namespace engine;

static std::string heard;
static std::string took() { return std::exchange(heard, {}); }

struct Touches : testing::Test {
    GameObject& scene = world().addRoot(new GameObject("scene"));
    Finger finger;
    ~Touches() override {
        // Cancelling still tells the listeners, which write into heard, so it comes while they
        // exist and heard is emptied last. Otherwise the next test would begin with leftover
        // words.
        Pointer::cancelAll();
        world().clear();
        heard.clear();
    }
    GameObject& box(const std::string& name, Vec2 at, Vec2 size, int32_t depth = 0, GameObject* parent = nullptr) {
        auto& o = (parent ? *parent : scene).addChild(name);
        o.localPosition(Vec3(at, 0));
        o.size = size;
        auto& sprite = o.add<Sprite>();
        sprite.spriteName("white00");
        sprite.depth(depth);
        o.add<Collider>();
        auto& l = PointerListener::on(o);
        auto say = [name](const char* what) { return [=] { heard += name + what + " "; }; };
        auto sayBool = [name](const char* what) { return [=](bool on) { heard += name + what + (on ? "+ " : "- "); }; };
        l.onClick = say(".click");
        l.onDoubleClick = say(".double");
        l.onDragStart = say(".start");
        l.onDragOver = say(".over");
        l.onDragOut = say(".out");
        l.onDragEnd = say(".end");
        l.onPress = sayBool(".press");
        l.onSelect = sayBool(".select");
        l.onHover = sayBool(".hover");
        l.onDrag = [name](Vec2 by) { heard += name + ".drag" + std::to_string(int(by.x)) + " "; };
        l.onDrop = [name](GameObject* what) { heard += name + ".drop(" + what->name() + ") "; };
        return o;
    }
    void frames(int32_t n) {
        while (n--) Window::step(1.0 / 60);
    }
};

TEST_F(Touches, AClickNeedsThatTheFingerLiftsOverWhatItPressedAndDidNotDrag) {
    box("a", {-100, 0}, {80, 80});
    box("b", {100, 0}, {80, 80});
    finger.tap({-100, 0});
    EXPECT_EQ(took(), "a.press+ a.press- a.select+ a.click ");
    // The box is selected already, so no select+ comes. The second click makes a double one, but
    // the third, below, doesn't.
    finger.tap({-100, 0});
    EXPECT_EQ(took(), "a.press+ a.press- a.click a.double ");
    finger.press({-100, 0});
    finger.move({-97, 0}); // a shaky finger
    finger.lift();
    EXPECT_EQ(took(), "a.press+ a.press- a.click ");
    // 20 units begin a drag, where 3 above did not. The lift over the other box then ends in a
    // drop, not in a click.
    finger.press({-100, 0});
    finger.move({-80, 0});
    finger.move({100, 0});
    finger.lift();
    EXPECT_EQ(took(),
              "a.press+ a.start a.over a.drag20 a.hover- a.out b.over a.drag180 b.out a.end b.drop(a) a.press- ");
    finger.press({-100, 0});
    // Just inside the box, whose right edge is at -60. Coming back to the start doesn't turn the
    // drag into a click, and a box isn't dropped on itself.
    finger.move({-60.5f, 0});
    finger.move({-100, 0});
    finger.lift();
    EXPECT_EQ(took(), "a.press+ a.start a.over a.drag39 a.drag-39 a.out a.end a.press- ");
}

TEST_F(Touches, TheForemostTakesTheTouchUnlessItIsClearOrSwitchedOff) {
    auto& back = scene.addChild("back").add<Panel>();
    auto& front = scene.addChild("front").add<Panel>();
    back.depth(1);
    front.depth(2);
    // The order of the panels counts before that of the widgets: depth 50 in the rear panel loses
    // to depth 1 in the front one.
    auto& low = box("low", {}, {100, 100}, 50, &back.gameObject());
    auto& high = box("high", {}, {50, 50}, 1, &front.gameObject());
    auto at = [](Vec2 units) {
        auto o = Pointer::objectAt(Finger::pixels(units));
        return o ? o->name() : std::string();
    };
    EXPECT_EQ(at({}), "high");
    EXPECT_EQ(at({40, 0}), "low");
    EXPECT_EQ(at({60, 0}), "");
    EXPECT_FALSE(Pointer::isReachable(low)); // its middle is covered
    high.get<Widget>()->alpha(0);
    EXPECT_EQ(at({}), "low");
    high.get<Widget>()->alpha(1);
    front.alpha(0);
    EXPECT_EQ(at({}), "low");
    front.alpha(1);
    // Without width or height nothing is left to hit; a z of 0, below, does no harm.
    for (Vec3 gone : {Vec3(0), Vec3(0, 1, 1), Vec3(1, 0, 1)}) {
        high.localScale(gone);
        EXPECT_EQ(at({}), "low");
        EXPECT_EQ(at({60, 0}), "");
    }
    high.localScale({1, 1, 0});
    EXPECT_EQ(at({}), "high"); // flat things are seen and touched
    high.localScale(Vec3(1));
    high.get<Collider>()->isEnabled(false); // at once, in the middle of a frame
    EXPECT_EQ(at({}), "low");

    auto& mask = front.gameObject().addChild("mask"); // no widget: it blocks also when all around is clear
    mask.add<Collider>().size({400, 400, 0});
    front.alpha(0);
    EXPECT_EQ(at({}), "mask");
    mask.isActive(false);
    back.clipping(Panel::Clipping::SoftClip);
    // The region is 60 wide around the middle, so it ends at 30: 40 lies beyond it and 20 within.
    back.baseClipRegion({0, 0, 60, 60});
    EXPECT_EQ(at({40, 0}), ""); // cut away
    EXPECT_EQ(at({20, 0}), "low");
}

TEST_F(Touches, ARowOfAListTakesNoneBeforeItIsSeen) {
    auto& list = scene.addChild("list").add<Panel>();
    list.clipping(Panel::Clipping::SoftClip);
    list.clipSoftness({0, 6});
    list.baseClipRegion({0, 0, 200, 200});
    auto& row = list.gameObject().addChild("row");
    row.add<Collider>().size({200, 108, 0});
    auto& plate = row.addChild("plate");
    plate.size = {200, 98};
    plate.add<Sprite>().spriteName("white00");
    // With a reach of 6 the touch area ends at -94 and the plate, 5 units lower, at -99, within
    // the soft edge that goes from -100 to -94. The finger at -98 is over the touch area, yet
    // there is hardly anything to see. With 20 the plate reaches -85 and the row answers.
    for (auto [reach, isTouched] : {std::pair(6, false), {20, true}}) { // so far its touch area comes in from below
        row.localPosition({0, float(reach) - 154, 0});
        EXPECT_EQ(Pointer::objectAt(Finger::pixels({0, -98})) == &row, isTouched) << reach;
    }
}

TEST_F(Touches, AButtonThatGivesUnderTheFingerIsTappedAtItsEdgeToo) {
    // The finger is 5 units from the edge of a box that reaches 300. Once the button is scaled
    // below 295 / 300 the finger is outside it, and the tap is expected to count all the same.
    box("a", {}, {600, 80}).add<ButtonScale>();
    finger.press({-295, 0});
    frames(12);
    finger.lift();
    EXPECT_EQ(took(), "a.press+ a.press- a.select+ a.click ");
}

TEST_F(Touches, ACancelledTouchGivesBackWhatItHeld) {
    box("a", {}, {80, 80});
    finger.press({});
    finger.move({20, 0});
    took();
    // Out, end and release are told as if the finger had lifted, but no drop or click; later moves
    // and the lift of this finger are ignored.
    Pointer::cancel(finger.number);
    EXPECT_EQ(took(), "a.out a.end a.press- a.hover- ");
    finger.move({30, 0});
    finger.lift();
    EXPECT_EQ(took(), "");
}

TEST_F(Touches, OneThatTheWindowLostChoosesNothing) {
    box("a", {}, {80, 80});
    finger.press({});
    Input::releaseAll();
    frames(1);
    EXPECT_EQ(took(), "a.press+ a.press- a.hover- ");
    finger.tap({});
    EXPECT_EQ(took(), "a.press+ a.press- a.select+ a.click ");
}

// What appears under a finger that has just tapped is refused for a moment: 0.3 seconds are too
// soon and 0.5 are enough. It is allowed at once when he taps elsewhere, or when the same thing
// was only covered or built anew.
TEST_F(Touches, WhatHasOnlyJustComeToTheFingerTakesNoTapYet) {
    const Vec2 here{-100, 0}, there{100, 0};
    // He taps `here`, something happens, he taps again: who takes it?
    auto answer = [&](double pause, Vec2 at, const std::function<void(GameObject & first)>& happens,
                      int32_t lasts = 0) {
        auto& first = box("first", here, {80, 80});
        PointerListener::on(first).onClick = [&, isOver = false]() mutable {
            if (std::exchange(isOver, true))
                heard += "first.click ";
            else
                happens(first);
        };
        finger.tap(here);
        frames(lasts);
        if (auto cover = scene.child("cover")) destroy(cover);
        frames(1 + int32_t(pause * 60));
        took();
        finger.tap(at);
        auto all = took();
        for (auto child : scene.children()) destroy(child);
        frames(200);
        for (std::string name : {"first", "window", "beside"})
            if (all.find(name + ".click") != all.npos) return name;
        return std::string();
    };
    auto nothing = [](GameObject&) {};
    auto window = [&](GameObject&) { box("window", {}, {400, 400}, 5); };
    auto beside = [&](GameObject&) { box("beside", there, {80, 80}, 5); };
    auto cover = [&](GameObject&) { box("cover", {}, {400, 400}, 5); };
    auto rebuilt = [&](GameObject& first) {
        destroy(&first);
        box("first", here, {80, 80});
    };
    auto asksAnew = [&](GameObject& first) { Pointer::isNew(first); };
    EXPECT_EQ(answer(0, here, nothing), "first");
    for (double early : {0.0, 0.1, 0.3}) EXPECT_EQ(answer(early, here, window), "") << early;
    EXPECT_EQ(answer(0.3, here + Vec2(15, -15), window), ""); // nobody taps the very same place twice
    EXPECT_EQ(answer(0.5, here, window), "window");
    EXPECT_EQ(answer(0, there, window), "window"); // he has gone there
    EXPECT_EQ(answer(0, there, beside), "beside");
    EXPECT_EQ(answer(0, here, rebuilt), "first");
    EXPECT_EQ(answer(0, here, cover, 10), "first"); // which was only covered, as by a request
    EXPECT_EQ(answer(0.3, here, asksAnew), "");
    EXPECT_EQ(answer(0.5, here, asksAnew), "first");
}

TEST_F(Touches, WhoGoesOnWithTapsAnywhereIsNotHeldUpUnlessSomethingIsAsked) {
    auto takes = [&](const char* name, bool isQuestion) {
        auto& ground = box(name, {}, {1024, 576}, int32_t(scene.children().size()));
        if (isQuestion) Pointer::isNew(ground);
        frames(1);
        took();
        finger.tap({});
        return took().find("click") != std::string::npos;
    };
    EXPECT_TRUE(takes("story", false));
    EXPECT_TRUE(takes("fade", false));
    EXPECT_FALSE(takes("question", true));
    frames(30);
    EXPECT_FALSE(takes("notice", true));
    frames(30);
    finger.tap({}); // he closes that, and taps on
    scene.child("notice")->isActive(false);
    frames(1);
    // Six taps with 10 frames after each take a second, twice the pause that is otherwise enough,
    // and still none counts, so tapping on renews the wait. Only the 30 frames of rest after the
    // last one end it.
    for (int32_t tap = 0; tap < 6; ++tap) {
        took();
        finger.tap({});
        EXPECT_EQ(took().find("click"), std::string::npos) << tap;
        frames(10);
    }
    frames(20);
    finger.tap({}); // he has looked
    EXPECT_NE(took().find("question.click"), std::string::npos);
}

TEST_F(Touches, WhatAsksAnewUnderTheFingerIsNotAnsweredWhenItLifts) {
    auto& question = box("question", {}, {80, 80});
    finger.press({});
    // The press was made before the question asked anew, so its release is told, but neither a
    // select nor a click.
    Pointer::isNew(question);
    finger.lift();
    EXPECT_EQ(took(), "question.press+ question.press- ");
}

TEST_F(Touches, AListenerMayDestroyWhatIsTouched) {
    auto& o = box("a", {}, {80, 80});
    // This takes the place of the listener that box() set, so presses aren't written; a select or
    // a click on the destroyed object would be.
    PointerListener::on(o).onPress = [&](bool isPressed) {
        if (isPressed) destroy(&o);
    };
    finger.tap({}); // gone before the finger lifts
    EXPECT_EQ(took(), "");
}

TEST_F(Touches, SwipesAreTold) {
    auto& o = box("a", {}, {400, 80});
    std::string seen;
    int32_t listener = Gestures::listen([&](auto& gesture) {
        // Written as the direction's number and the object where the swipe began: 0 for the one to
        // the left, 2 for the one upwards, which ends outside the box.
        seen += std::to_string(int32_t(gesture->direction)) + gesture->startObject->name() + " ";
    });
    finger.press({});
    finger.move({-150, 10}, 5);
    finger.lift();
    finger.press({});
    finger.move({0, 100}, 5);
    finger.lift();
    finger.press({});
    finger.move({150, 0}, 120); // slow: no swipe
    finger.lift();
    Gestures::unlisten(listener);
    EXPECT_EQ(seen, "0a 2a ");
    destroy(&o);
}

TEST_F(Touches, FingersComeAndGoInOrder) {
    // Four events come before a single frame has passed. Each nextFrame() lets one phase through,
    // so a quick tap isn't lost between two frames, and the second press under the same number
    // waits until the first has ended.
    Input::press(3, {10, 10});
    Input::move(3, {20, 10});
    Input::lift(3, {30, 10});
    Input::press(3, {50, 10});
    Input::nextFrame();
    EXPECT_TRUE(Input::wentDown());
    EXPECT_EQ(Input::position(), Vec2(10, 10));
    Input::nextFrame();
    EXPECT_EQ(Input::touches()[0].phase, Input::Phase::Moved);
    Input::nextFrame();
    EXPECT_EQ(Input::touches()[0].phase, Input::Phase::Ended);
    Input::nextFrame();
    EXPECT_TRUE(Input::wentDown());
    Input::lift(3, {50, 10});
    Input::nextFrame();
    Input::nextFrame();
    EXPECT_EQ(Input::touchCount(), 0);
}

TEST_F(Touches, ButtonsRunTheirCallbacksUnlessDisabled) {
    auto& o = box("a", {}, {80, 80});
    auto& button = o.add<Button>();
    int32_t taps = 0;
    button.onClick.add([&] {
        ++taps;
        EXPECT_EQ(Button::current(), &button);
    });
    finger.press({});
    frames(10);
    EXPECT_LT(o.get<Widget>()->colour().r, 0.8f);
    finger.lift();
    frames(10);
    EXPECT_EQ(o.get<Widget>()->colour(), Colour(1));
    EXPECT_EQ(taps, 1);
    button.isEnabled(false);
    finger.tap({});
    EXPECT_EQ(taps, 1);
}

struct Scrolling : Touches {
    ScrollView* view = nullptr;
    GameObject* content = nullptr;
    // The first row's middle is at 100 and its top at 150, the upper edge of a view 300 high, so
    // three rows fill the window. Rows are 100 wide in a view of 200, which leaves bare strips at
    // both sides.
    void build(ScrollView::Movement movement, int32_t count) {
        auto& o = scene.addChild("view");
        o.size = {200, 300};
        view = &o.add<ScrollView>();
        view->movement = movement;
        view->panel()->clipSoftness({0, 0});
        content = &o.addChild("content");
        bool across = movement == ScrollView::Movement::Horizontal;
        for (int32_t i = 0; i < count; ++i) {
            auto& row =
                box(std::to_string(i), across ? Vec2(i * 100, 0) : Vec2(0, 100 - i * 100), {100, 100}, 0, content);
            row.add<DragScrollView>();
        }
        view->resetPosition();
        frames(1);
    }
    // Scrolling moves the view's own object, so its place tells how far the list has gone; upwards
    // is towards the later rows.
    float y() const { return view->gameObject().localPosition().y; }
};

TEST_F(Scrolling, TheWindowStandsStillWhileTheContentMoves) {
    build(ScrollView::Movement::Vertical, 10);
    auto corners = view->panel()->worldCorners();
    float start = y();
    finger.press({0, 0});
    finger.move({30, 100}, 10);
    EXPECT_NEAR(y() - start, 100, 0.5);
    EXPECT_EQ(view->gameObject().localPosition().x, 0);
    EXPECT_NEAR(view->panel()->clipOffset().y, start - y(), 0.01);
    for (size_t i = 0; i < 4; ++i) EXPECT_NEAR(glm::distance(view->panel()->worldCorners()[i], corners[i]), 0, 0.01);
    finger.lift();
    float released = y();
    frames(60);
    EXPECT_GT(y(), released + 5); // it runs on
    EXPECT_EQ(took().find("click"), std::string::npos);
}

TEST_F(Scrolling, ContentComesBackInsideAndItsEndIsTold) {
    build(ScrollView::Movement::Vertical, 10);
    float start = y();
    std::string told;
    view->onDragStarted.add([&] { told += "start "; });
    view->onDragFinished.add([&] { told += "finish "; });
    view->onStoppedMoving.add([&] { told += "stop "; });
    finger.press({0, 0});
    finger.move({0, -140}, 10); // beyond the first row: half as fast
    EXPECT_LT(start - y(), 100);
    EXPECT_GT(start - y(), 40);
    finger.lift();
    frames(200);
    EXPECT_NEAR(y(), start, 1);
    EXPECT_EQ(told, "start finish stop ");
    view->setDragAmount(0, 1);
    EXPECT_NEAR(y() - start, 700, 1); // ten rows of 100 in a window of 300
    // Already at the end, there is nothing to put right and the answer is false; 500 further it is
    // true, and the list is back at once, without a frame between.
    EXPECT_FALSE(view->restrictWithinBounds(true));
    view->moveRelative({0, 500, 0});
    EXPECT_TRUE(view->restrictWithinBounds(true));
    EXPECT_NEAR(y() - start, 700, 1);
}

TEST_F(Scrolling, ADragMayBeginBesideTheRowsUnlessAllOfThemFit) {
    box("behind", {}, {400, 400}, -1);
    for (int32_t count : {2, 10}) {
        build(ScrollView::Movement::Vertical, count);
        float start = y();
        // -80 is outside the rows, which end at -50, but inside the view, which ends at -100. Two
        // rows, 200 units, fit into 300, so the touch goes to the box behind; ten don't, and the
        // list takes it.
        finger.press({-80, 0});
        finger.move({-80, 100}, 10);
        finger.lift();
        EXPECT_EQ(y() > start + 90, count == 10);
        EXPECT_EQ(took().find("behind") == std::string::npos, count == 10);
        destroy(&view->gameObject());
        frames(1);
    }
}
TEST_F(Scrolling, ATapLeavesTheListWhereItStands) {
    build(ScrollView::Movement::Vertical, 10);
    // The scaled row changes the extent of the content while it is pressed; a list that refitted
    // itself to that would move.
    content->children()[0]->add<ButtonScale>();
    float before = y();
    finger.press({0, 100});
    frames(12); // the first row gives under the finger
    finger.lift();
    frames(60);
    EXPECT_EQ(y(), before);
}

TEST_F(Scrolling, AFingerThatStopsAListChoosesNothingAndAClickAfterTheWheelCounts) {
    build(ScrollView::Movement::Vertical, 30);
    for (bool isWheel : {false, true}) {
        if (isWheel) {
            Input::hover(Finger::pixels({0, 0}));
            Input::scroll(-3);
        } else {
            finger.press({0, -100});
            finger.move({0, 100}, 4);
            finger.lift();
        }
        frames(6);
        float before = y();
        frames(1);
        // Makes sure that the list is still moving when the tap comes. After a throw that tap
        // chooses nothing; after the wheel it counts as a click.
        EXPECT_GT(std::abs(y() - before), 1) << isWheel;
        took();
        finger.tap({0, 0});
        EXPECT_EQ(took().find("click") != std::string::npos, isWheel);
        frames(60);
        finger.tap({0, 0});
        EXPECT_NE(took().find("click"), std::string::npos);
    }
}
TEST_F(Scrolling, APageThatIsWellOnItsWayIsNotChosenFrom) {
    build(ScrollView::Movement::Horizontal, 5);
    auto& center = content->add<CenterOnChild>();
    center.springStrength = 4;
    frames(120);
    finger.press({80, 0});
    finger.move({0, 0}, 4);
    finger.lift();
    auto aim = center.centeredObject();
    // The two early taps are refused and don't turn the page aside, as the same child is still the
    // aim afterwards. After 90 more frames it has arrived and the tap counts.
    for (bool isThere : {false, false, true}) { // who taps once more while it goes on doesn't either
        if (isThere) frames(90);
        took();
        finger.tap({0, 0});
        EXPECT_EQ(took().find("click") != std::string::npos, isThere);
    }
    EXPECT_EQ(center.centeredObject(), aim); // it went on
}
TEST_F(Scrolling, ANotchOfTheWheelMovesAListWellOnAndNoPage) {
    build(ScrollView::Movement::Vertical, 10);
    float start = y();
    view->scroll(-1);
    frames(120);
    EXPECT_NEAR(y() - start, 90, 10);
    auto& center = content->add<CenterOnChild>();
    frames(120);
    // Measured anew, since centring may have moved the list. With CenterOnChild enabled the wheel
    // does nothing at all; once that is switched off, the wheel works again.
    start = y();
    view->scroll(-1);
    frames(120);
    EXPECT_EQ(y(), start);
    center.isEnabled(false);
    view->scroll(-1);
    frames(120);
    EXPECT_NE(y(), start);
}

TEST_F(Scrolling, TheWheelLeadsToTheEndAndNoFurther) {
    for (int32_t count : {2, 10}) {
        build(ScrollView::Movement::Vertical, count);
        float start = y(), last = start;
        // Five notches, one a frame, then 15 frames to watch. In each frame the list may neither
        // sink by more than 0.1 nor rise by 20 or more, so a jerk at the end would be noticed.
        auto roll = [&](float steps) {
            for (int32_t i = 0; i < 20; ++i) {
                if (i < 5) view->scroll(steps);
                last = y();
                frames(1);
                EXPECT_GE(y(), last - 0.1f) << count;
                EXPECT_LT(y(), last + 20) << count;
            }
        };
        roll(1);
        finger.press({0, 100});
        finger.move({0, -100}, 10);
        finger.lift();
        frames(2);
        EXPECT_LT(y(), start - 40);
        roll(1); // it comes back as it would
        // Five half notches carry ten rows about 200 units on, while two rows, which fit, stay at
        // the start.
        roll(-0.5f);
        frames(120);
        EXPECT_NEAR(y() - start, count == 2 ? 0 : 200, 25);
        destroy(&view->gameObject());
        frames(1);
    }
}
TEST_F(Scrolling, TheWheelTurnsAListAlsoOverASliderInItAndOverItsBar) {
    build(ScrollView::Movement::Vertical, 10);
    auto add = [](Slider& slider) {
        slider.build();
        for (auto part : slider.gameObject().allBelow<Sprite>()) part->depth(5);
        return &slider.background->gameObject();
    };
    auto inside = add(content->children()[1]->addChild("slider").add<Slider>());
    auto& bar = scene.addChild("bar").add<ScrollBar>();
    bar.gameObject().localPosition({200, 0, 0});
    auto beside = add(bar);
    view->verticalScrollBar = &bar;
    view->start();
    frames(1);
    for (auto touch : {inside, beside}) {
        auto at = Finger::pixels(Vec2(touch->position()));
        EXPECT_EQ(Pointer::objectAt(at), touch);
        float before = y();
        // The wheel goes through the input here, not straight to the view's scroll(), so the way
        // from the touched part to the list is tested too.
        Input::hover(at);
        Input::scroll(-1);
        frames(30);
        EXPECT_GT(y(), before + 50);
    }
}

TEST_F(Scrolling, WhatMovesByItselfAtTheEdgeMovesNoList) {
    build(ScrollView::Movement::Vertical, 2);
    // Its top goes from 160 to 190 while the rows end at 150, and the other one grows up to 120
    // units, so the extent of the content keeps changing. The list must stay in exactly the same
    // place.
    auto& sign = box("sign", {0, 140}, {40, 40}, 1, content);
    auto& tween = sign.add<PositionTween>();
    tween.from = {0, 140, 0};
    tween.to = {0, 170, 0};
    tween.style = Tween::Style::PingPong;
    auto& beat = box("beat", {0, -40}, {40, 40}, 1, content).add<ScaleTween>();
    beat.to = Vec3(3);
    beat.style = Tween::Style::PingPong;
    frames(90);
    float start = y();
    for (int32_t i = 0; i < 6; ++i) {
        frames(20);
        EXPECT_EQ(y(), start);
    }
}

TEST_F(Scrolling, WhatFitsComesBackToWhereItBegins) {
    build(ScrollView::Movement::Vertical, 2);
    float start = y();
    finger.press({0, 100});
    finger.move({0, 0}, 10);
    EXPECT_LT(y(), start - 20);
    finger.lift();
    frames(200);
    EXPECT_NEAR(y(), start, 1);
}

TEST_F(Scrolling, AListThatIsFilledAnewUnderTheFingerStillTurns) {
    build(ScrollView::Movement::Vertical, 10);
    finger.press({0, 0});
    // The row that took the press is gone before the finger lifts. The wheel afterwards shows that
    // the list doesn't still think itself held.
    for (auto row : content->children()) destroy(row);
    frames(1);
    for (int32_t i = 0; i < 10; ++i) box("new", {0, 100 - i * 100}, {100, 100}, 0, content).add<DragScrollView>();
    finger.lift();
    frames(2);
    float start = y();
    view->scroll(-1);
    frames(60);
    EXPECT_GT(std::abs(y() - start), 5);
}

TEST_F(Scrolling, TheNearestChildComesToTheMiddleAndContentWithoutEndWraps) {
    build(ScrollView::Movement::Horizontal, 5);
    auto& center = content->add<CenterOnChild>();
    auto& wrap = content->add<WrapContent>();
    std::map<std::string, int32_t> shown;
    wrap.itemSize = 100;
    wrap.onInitializeItem = [&](GameObject& child, int32_t, int32_t index) { shown[child.name()] = index; };
    int32_t finished = 0;
    center.onFinished.add([&] { ++finished; });
    frames(2);
    center.centerOn(content->child("1"));
    frames(120);
    EXPECT_EQ(center.centeredObject()->name(), "1");
    EXPECT_NEAR(content->child("1")->position().x, 0, 0.5);
    EXPECT_EQ(finished, 1);
    for (int32_t i = 0; i < 3; ++i) {
        finger.press({50, 0});
        finger.move({-80, 0}, 30);
        frames(30);
        finger.lift();
        frames(120);
    }
    EXPECT_NEAR(center.centeredObject()->position().x, 0, 0.5);
    // Five children share the places, and the index is the place a child stands for at present.
    // The first one has moved round to 5 or beyond, and its index must still be a multiple of 5.
    EXPECT_GE(shown["0"], 5); // it has come round
    EXPECT_EQ((shown["0"] % 5 + 5) % 5, 0);
}

TEST_F(Scrolling, ABarAndItsViewFollowEachOther) {
    build(ScrollView::Movement::Vertical, 10);
    auto& o = scene.addChild("bar");
    o.localPosition({200, 0, 0});
    auto& bar = o.add<ScrollBar>();
    bar.fillDirection(ProgressBar::FillDirection::TopToBottom);
    view->verticalScrollBar = &bar;
    bar.onChange.add(view, "none");
    bar.onChange.set([&] { view->onScrollBar(); });
    view->updateScrollbars();
    // 300 of 1000 units are seen, which is 0.3. Of the 700 that can be scrolled, 350 are half, so
    // the bar then stands at 0.5.
    EXPECT_NEAR(bar.barSize(), 0.3, 0.01);
    EXPECT_NEAR(bar.value(), 0, 0.01);
    float start = y();
    view->moveRelative({0, 350, 0});
    EXPECT_NEAR(bar.value(), 0.5, 0.01);
    bar.value(1);
    EXPECT_NEAR(y() - start, 700, 1);
}

TEST_F(Touches, TypingGoesToTheSelectedInput) {
    auto& o = box("input", {}, {200, 40});
    auto& input = o.add<TextInput>();
    // Counts characters, not bytes: the four that fit below take 8 bytes in UTF-8. The line break
    // is dropped and cd finds no room.
    input.characterLimit = 4;
    int32_t changes = 0, submits = 0;
    input.onChange.add([&] { ++changes; });
    input.onSubmit.add([&] { ++submits; });
    input.defaultText("名字");
    Input::type("x"); // nobody listens
    frames(1);
    EXPECT_EQ(input.value(), "");
    EXPECT_EQ(input.label->text(), "名字");
    finger.tap({});
    Input::type("露娜ab\ncd");
    frames(1);
    EXPECT_EQ(input.value(), "露娜ab");
    Input::key(Key::Left);
    frames(1);
    Input::key(Key::Backspace);
    frames(1);
    EXPECT_EQ(input.value(), "露娜b");
    Input::key(Key::Enter);
    frames(1);
    EXPECT_EQ(submits, 1);
    EXPECT_EQ(changes, 2);
    finger.tap({});
    for (auto key : {Key::End, Key::Backspace, Key::Backspace}) Input::key(key);
    frames(1);
    EXPECT_EQ(input.value(), "露");
    // Text and keys must keep their order within the frame: 水 comes and is removed again, then 娜
    // is added and Enter submits. With all the text before the keys, 露水 would be left.
    Input::type("水"); // all of it within one long frame
    Input::key(Key::Backspace);
    Input::type("娜");
    Input::key(Key::Enter);
    frames(2);
    EXPECT_EQ(input.value(), "露娜");
    EXPECT_FALSE(input.isSelected());
}

TEST_F(Touches, APopUpListOffersItsItemsAndClosesBesideThem) {
    auto& o = scene.addChild("list");
    auto& list = o.add<PopupList>();
    list.items = {"一", "二", "三"};
    list.value("一");
    finger.tap(o);
    ASSERT_TRUE(list.isOpen());
    finger.tap(*scene.find("三"));
    frames(1);
    EXPECT_EQ(list.value(), "三");
    EXPECT_FALSE(list.isOpen());
    finger.tap(o);
    finger.tap({400, 200});
    EXPECT_FALSE(list.isOpen());
    EXPECT_EQ(list.index(), 2);
}

TEST_F(Touches, CallbacksMayChangeTheirOwnList) {
    EventList list;
    std::string order;
    int32_t second = 0;
    // A run goes through the callbacks as they stood when it began: the removed second one still
    // runs this time, and the added one waits for the next run. An exception is logged and doesn't
    // leave run().
    list.add([&] {
        order += "1";
        list.remove(second);
        list.add([&] { order += "3"; });
    });
    second = list.add([&] { order += "2"; });
    list.add([&] { throw std::runtime_error("oh"); }, true);
    list.run();
    EXPECT_EQ(order, "12");
    EXPECT_EQ(takeLog(), "a callback: oh\n");
    list.run();
    EXPECT_EQ(order, "1213");
}

struct ZoneTeller : Component {
    void OnTriggerEnter(TriggerZone* zone) { heard += gameObject().name() + ">" + zone->tag + " "; }
    COMPONENT(ZoneTeller)
};
FIELDS(ZoneTeller)
CALLABLE(ZoneTeller, OnTriggerEnter)

struct TapTeller : Component {
    // Not set by the test, which expects it to be the screen's camera, though the tree has none of
    // its own.
    Wired<Camera> camera;
    void OnClick() { heard += "own "; }
    void OnClickHelp() { heard += "help "; }
    COMPONENT(TapTeller)
};
FIELDS(TapTeller, camera)
CALLABLE(TapTeller, OnClick, OnClickHelp)

TEST_F(Touches, ALayoutsTapsArriveOnceAndItsCameraIsTheOneThatShowsIt) {
    auto& tree = world().addRoot(
        &buildTree(readLayout("TapTeller 300x200\n  help 0,60 80x40 \"?\" -> OnClickHelp\n", ""), "screen"));
    finger.tap(*tree.child("help"));
    // Below help, which spans 40 to 80, but within the 200 units of the layout, so the tap is the
    // layout's own.
    finger.tap({0, -50});
    EXPECT_EQ(took(), "help own ");
    EXPECT_EQ(tree.get<TapTeller>()->camera.get(), &Camera::of(0));
    EXPECT_TRUE(tree.allBelow<Camera>().empty());
    auto& other = buildTree(readLayout("TapTeller 300x200\n  back Sprite Button 0,60 80x40 -> OnClick\n", ""), "row");
    tree.isActive(false);
    finger.tap(*world().addRoot(&other).child("back"));
    EXPECT_EQ(took(), "own "); // the screen's operation, not the button's own of the same name
}

TEST_F(Touches, AZoneTellsWhatComesIntoIt) {
    auto& zone = scene.addChild("zone");
    zone.localPosition({0, 200, 0});
    zone.size = {100, 20};
    zone.add<TriggerZone>().tag = "End";
    auto& line = box("line", {}, {50, 20});
    line.add<ZoneTeller>();
    frames(2);
    EXPECT_EQ(took(), "");
    for (int32_t i = 0; i < 3; ++i) {
        // A middle at 195 lies in the zone, which spans 190 to 210, and staying there for three
        // frames is told once. Only after leaving for 300 is coming in told again.
        line.localPosition({0, 195, 0});
        frames(1);
    }
    line.localPosition({0, 300, 0});
    frames(1);
    line.localPosition({0, 205, 0});
    frames(1);
    EXPECT_EQ(took(), "line>End line>End ");
}

TEST_F(Touches, WhatHasLeftTheScreenIsNotHitOnTheFrameBesideIt) {
    Screen::size(2400, 1080);
    // On 2400 by 1080 a unit is 1.875 pixels, so half the screen is 640 units wide, and 560, at
    // pixel 2250, is beyond the 512 of a picture of 1024 by 576. What lies wholly out there isn't
    // hit; a mask that reaches over from the picture is.
    auto atTheFrame = [] { return Pointer::objectAt(Vec2(1200 + 560 * 1080 / 576, 540)); };
    box("a window that slid out", {560, 0}, {44, 44});
    EXPECT_EQ(atTheFrame(), nullptr);
    auto& mask = box("mask", {}, {2048, 1152}, 1);
    EXPECT_EQ(atTheFrame(), &mask);
    // The size outlives the test, and the next ones count on the design's.
    Screen::size(Screen::DesignWidth, Screen::DesignHeight);
}

TEST_F(Touches, AMeshIsHitOnlyWhereItIs) {
    auto& o = scene.addChild("mesh");
    auto mesh = Mesh::create();
    mesh->vertices = {{0, 0, 0}, {10, 0, 0}, {0, 10, 0}};
    mesh->triangles() = {0, 1, 2};
    auto& collider = o.add<MeshCollider>();
    collider.sharedMesh(mesh);
    EXPECT_FLOAT_EQ(*collider.hit({{2, 2, -5}, {0, 0, 1}}), 5);
    EXPECT_FALSE(collider.hit({{8, 8, -5}, {0, 0, 1}})); // inside its box, outside the triangle
}

TEST_F(Touches, CamerasTurnPixelsIntoPlacesAndBack) {
    auto& o = scene.addChild("camera");
    auto& camera = o.add<Camera>();
    o.localPosition({10, 20, -100});
    o.localEulerAngles({10, 30, 0});
    for (bool isStraight : {true, false}) {
        camera.isStraight(isStraight);
        Vec3 world{40, 5, 60};
        auto seen = camera.worldToScreen(world);
        EXPECT_NEAR(glm::distance(camera.screenToWorld(seen), world), 0, 0.05) << isStraight;
        auto ray = camera.rayAt(Vec2(seen));
        // The place on the ray that is nearest to the point; if the ray goes through it, the two
        // are the same.
        float along = glm::dot(world - ray.origin, ray.direction);
        EXPECT_NEAR(glm::distance(ray.point(along), world), 0, 0.05) << isStraight;
    }
    Bounds box{{-1, -1, -1}, {1, 1, 1}};
    // From -5 to the near face at -1 are 4 units. The next ray passes above the box, and the last
    // one starts behind it and leads away.
    EXPECT_FLOAT_EQ(*box.hit({{0, 0, -5}, {0, 0, 1}}), 4);
    EXPECT_FALSE(box.hit({{0, 3, -5}, {0, 0, 1}}));
    EXPECT_FALSE(box.hit({{0, 0, 5}, {0, 0, 1}}));
}
