/*
 * Plays fingers frame by frame and checks what CTouch answers. TouchReader stands for a screen and
 * writes down one letter per frame, while SingleTouch notes the press and release events. CTouch
 * is static and outlives each test, so the fixture starts it anew and takes its listeners off
 * again.
 */
#include "engine/view/test_finger.h"
#include "game/common/ui/touch.h"
#include <gtest/gtest.h>

using namespace game;

struct TouchReader : Component {
    std::string states; // a letter for each frame
    void update() override {
        CTouch::process();
        // Must change nothing: a second evaluation in the same frame would turn PUSH into KEEP.
        CTouch::process();
        // The letters stand in the order of TCH_STATE.
        states += "-PKR"[int32_t(CTouch::getTouchState())];
    }
    COMPONENT(TouchReader)
};
FIELDS(TouchReader)

struct SingleTouch : testing::Test {
    TouchReader& reader = world().addRoot(new GameObject("scene")).add<TouchReader>();
    Finger finger, second{2};
    std::string events;
    int32_t subscriptions[2] = {CTouch::OnTouchPressEvent.add([this] { events += '+'; }),
                                CTouch::OnTouchReleaseEvent.add([this] { events += '-'; })};
    SingleTouch() {
        CTouch::reboot();
        CTouch::init();
        CTouch::setScreenCamera(&Camera::of(0));
        Window::step(1.0 / 60);
        // Drops the letter of the frame just stepped, which had no finger.
        reader.states.clear();
    }
    ~SingleTouch() override {
        // The listeners hold `this` and must not outlive the fixture.
        CTouch::OnTouchPressEvent.clear();
        CTouch::OnTouchReleaseEvent.clear();
        world().clear();
    }
};

TEST_F(SingleTouch, FollowsADragAndAFlick) {
    finger.press({100, 50});
    EXPECT_LT(glm::distance(CTouch::getScreenPosition(), Vec2(100, 50)), 0.001f);
    // 10 units from the press, short of the 15 that start a drag; the next move reaches exactly
    // 15, which is enough.
    finger.move({110, 50});
    EXPECT_FALSE(CTouch::isDrag());
    EXPECT_NEAR(CTouch::getScrPosDelta().x, 10, 0.001f);
    finger.move({115, 50});
    EXPECT_TRUE(CTouch::isDrag());
    EXPECT_EQ(CTouch::getDragFrameCnt(), 0);
    finger.move({100, 50});
    EXPECT_EQ(CTouch::getDragFrameCnt(), 1);
    // Moves in the same frame in which it lifts: from 100 to 95 is 5 units, just a flick at the
    // default length and none at 5.1.
    finger.at = {95, 50};
    finger.lift();
    EXPECT_TRUE(CTouch::isFlick());
    EXPECT_FALSE(CTouch::isFlick(5.1f));
    EXPECT_EQ(CTouch::getFlickDirX(), -1);
    EXPECT_EQ(CTouch::getFlickDirY(), 0);
    Window::step(1.0 / 60);
    EXPECT_EQ(reader.states, "PKKKR-");
    EXPECT_EQ(events, "+-");
    EXPECT_EQ(CTouch::getScrPosDelta(), Vec2(0));

    finger.press({0, 0});
    // The length is about 12, so x has a share of 0.5 and y of 0.87; only y passes 0.75.
    finger.at = {6, 10.4f}; // 60 degrees
    finger.lift();
    EXPECT_EQ(CTouch::getFlickDirX(), 0);
    EXPECT_EQ(CTouch::getFlickDirY(), 1);
}
TEST_F(SingleTouch, ASecondFingerInterrupts) {
    finger.press({0, 0});
    second.press({200, 0});
    // The lifting finger is still in the list in this frame, which therefore gives a second '-';
    // KEEP returns one frame later.
    second.lift();
    Window::step(1.0 / 60);
    EXPECT_EQ(CTouch::getScrPosDelta(), Vec2(0)); // nothing jumps
    finger.lift();
    EXPECT_EQ(reader.states, "P--KR");
    EXPECT_EQ(events, "+-");
}
TEST_F(SingleTouch, OneFingerAloneCountsFromTheNextTouchOn) {
    finger.press({0, 0});
    CTouch::SetMultiTouchEnabled(false);
    Window::step(1.0 / 60);
    EXPECT_TRUE(Input::hasMultiTouch());
    finger.lift();
    // One more frame is needed: while the lifting finger is still listed, the switch waits.
    Window::step(1.0 / 60);
    EXPECT_FALSE(Input::hasMultiTouch());
    CTouch::SetMultiTouchEnabled(true);
    Window::step(1.0 / 60);
    EXPECT_TRUE(Input::hasMultiTouch());
}
TEST_F(SingleTouch, TheOuterFrameDoesNotCount) {
    auto& frame = reader.gameObject().add<OuterFrameController>();
    Window::step(1.0 / 60);
    reader.states.clear();
    // Goes down without a step of the window, so that the reader doesn't see it before the frame
    // reports it. Its place is the middle of the game, so only OnPressOuterFrame() can have it
    // ignored.
    Input::press(second.number, {0, 0});
    Input::nextFrame();
    frame.OnPressOuterFrame();
    second.move({5, 0});
    finger.press({0, 0});
    finger.lift();
    second.lift();
    Window::step(1.0 / 60);
    // One letter for each of the five steps since; the press of `finger` goes through as if it
    // were alone.
    EXPECT_EQ(reader.states, "-PR--");
    EXPECT_TRUE(CTouch::GetIgnoreFingerIDList().empty());

    Screen::size(1280, 576); // 128 units wide on either side
    reader.states.clear();
    // 560 is beyond the 512 units that belong to the game on this side, 500 is within. Here
    // update() finds the finger by its place, without a call.
    second.press({-560, 0});
    finger.press({-500, 0});
    finger.lift();
    second.lift();
    EXPECT_EQ(reader.states, "-PR-");
    Screen::size(1024, 576);

    finger.press({0, 0});
    CTouch::SetClassEnabled(false);
    finger.lift();
    // The lift went unseen, so the answer of the press stays. init() in the next fixture switches
    // the class on again.
    EXPECT_TRUE(CTouch::isTouchPush());
}
