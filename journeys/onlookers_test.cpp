// Whoever looks on in journeys sees what he is there for: each fault is planted once.
#include "engine/device/web_request.h"
#include "engine/scene/layout.h"
#include "engine/view/input.h"
#include "journeys/taps.h"
#include <gtest/gtest-spi.h>

namespace journeys {
// Plants faults in small screens written as text and expects the watches of the journeys to report
// them. show() builds such a screen into the world that the tests share, look() runs eight frames
// and lets a watch look after each, and the destructor empties the world again. Near a fault
// stands a harmless case that resembles it, where a report would fail the test. The last test
// plants its fault in the running game.
struct Onlookers : testing::Test {
    GameObject& show(const char* screen) { return world().addRoot(&buildTree(readLayout(screen, ""), "Screen")); }
    ~Onlookers() override { world().clear(); }
    static void look(const std::function<void()>& watch) {
        for (int32_t i = 0; i < 8; ++i) world().frame(1.0 / 30), watch();
    }
};

TEST_F(Onlookers, TellWhatIsDrawnOverAButton) {
    auto& screen = show("Screen\n"
                        "  window Panel depth=1\n"
                        "    button Sprite Button 200x60 spriteName=white00\n"
                        "  paper Panel depth=2\n"
                        "    sheet Sprite 400x200 spriteName=white00\n");
    CoversWatch covers;
    auto tap = [&] {
        Input::press(1, Vec2(Screen::width(), Screen::height()) / 2.0f);
        look([&] { covers.look(); });
        Input::lift(1, Vec2(Screen::width(), Screen::height()) / 2.0f);
        look([&] { covers.look(); });
    };
    auto& sheet = *screen.child("paper/sheet");
    // At 0.2 the button still shows through and the tap has to pass. At 0.6 the sheet is reported,
    // but only once the clock is no longer held.
    sheet.get<Widget>()->alpha(0.2f);
    tap();
    sheet.get<Widget>()->alpha(0.6f);
    world().isStepped = true;
    world().clock.hold();
    tap(); // it may be fading
    world().clock.release();
    // The macro wants exactly one failure, so the watch may not repeat itself in the sixteen
    // frames of a tap.
    EXPECT_NONFATAL_FAILURE(tap(), "seen behind Screen/paper/sheet");
}
TEST_F(Onlookers, TellWhoWaitsInSilence) {
    auto& screen = show("Screen\n"
                        "  window Panel depth=1\n"
                        "    button Sprite Button 200x60 spriteName=white00\n"
                        "    markLabel Label 0,100 200x40 fontSize=30 \"LOADING\" off\n"
                        "  cover Panel depth=2 off\n"
                        "    mask Sprite Collider 1024x576 spriteName=clear00\n");
    world().isStepped = true;
    WebRequest::lateness = 0.8;
    auto ask = [] {
        // Each question gets a new watch, so that nothing is carried over from the one before.
        WaitWatch waits;
        WebRequest request({.url = "http://127.0.0.1:1/"}); // where nobody answers
        while (!request.isDone()) look([&] { waits.look(); });
    };
    ask(); // he can go on meanwhile
    // The mask now takes the taps meant for the button, and nothing on the screen says that the
    // game is busy.
    screen.child("cover")->isActive(true);
    EXPECT_NONFATAL_FAILURE(ask(), "waits in silence");
    screen.child("window/markLabel")->isActive(true);
    ask();
}
TEST_F(Onlookers, ReadWordsAgainThatHaveMoved) {
    auto& screen = show("Screen Panel\n"
                        "  one Label 0,0 200x40 fontSize=30 \"燈火\"\n"
                        "  other Label 200,0 200x40 fontSize=30 \"星光\"\n");
    // One watch sees both states. The labels are 200 wide and 200 apart, so at first they only
    // touch. Once moved they cover each other, which a watch that kept the first places would
    // miss.
    WordsWatch words;
    look([&] { words.look(); });
    screen.child("other")->localPosition({0, 0, 0});
    EXPECT_NONFATAL_FAILURE(look([&] { words.look(); }), "lies over");
}
TEST_F(Onlookers, FindThePlateThatTakesAButtonsTaps) {
    auto& screen = show("Screen\n"
                        "  window Panel depth=1\n"
                        "    button Sprite Button 200x60 spriteName=white00\n"
                        "  plate Panel depth=2\n"
                        "    unseen Sprite Collider 300x90 spriteName=clear00\n");
    look([] {});
    EXPECT_NE(Taps::covered(), "");
    screen.child("plate/unseen")->get<Sprite>()->spriteName("white00"); // a window lies there
    EXPECT_EQ(Taps::covered(), "");
    EXPECT_TRUE(Taps::mayBeDead("Room/indicator1/back"));
    // This only begins like the name above: indicator10 must not pass for indicator1.
    EXPECT_FALSE(Taps::mayBeDead("Room/indicator10/back"));
}
TEST_F(Onlookers, TakeNoShutButtonForAnOpenOne) {
    auto& screen = show("Screen Panel\n"
                        "  ground Sprite Collider 400x200 spriteName=white00\n"
                        "    button Sprite Button 200x60 spriteName=white00 depth=1\n");
    auto& button = *screen.child("ground/button");
    EXPECT_TRUE(Journey::isOpen(button));
    // The button is still drawn, and the ground under it keeps its Collider; only its own is off.
    button.get<Collider>()->isEnabled(false);
    EXPECT_FALSE(Journey::isOpen(button));
}
TEST_F(Journey, TellsInTheHubWhatAScreenHasLeftOn) {
    enterHub();
    world().clock.scale = 2;
    EXPECT_NONFATAL_FAILURE(tap("menuButton"), "another speed");
}
}
