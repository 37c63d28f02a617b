/*
 * Runs tweens frame by frame, 0.1 seconds each, and compares the values and the log of what was
 * said. positions() gives x tenfold and rounded, so its string reads as the path taken. The steps
 * inside a test build on each other: a value or an unread log left by one is where the next
 * begins. The last two tests need no world and check the ease and curve functions by themselves.
 */
#include "engine/scene/test_parts.h"
#include "engine/scene/tween.h"
#include "engine/view/panel.h"

using namespace engine;

struct Listener : Component {
    void Ended() { say("Ended"); }
    COMPONENT(Listener)
};
FIELDS(Listener)
CALLABLE(Listener, Ended)

struct Tweens : CleanWorld {
    GameObject& o = world().addRoot(new GameObject("o"));
    std::string positions(int32_t count) {
        std::string all;
        while (count--) {
            frames(1);
            all += std::to_string(std::lround(o.localPosition().x * 10)) + " ";
        }
        return all;
    }
};

TEST_F(Tweens, RunsOnceFromThePresentValueAndTellsItsEnd) {
    o.localPosition({2, 0, 0});
    auto& tween = PositionTween::begin(o, 0.4f, {10, 0, 0});
    tween.onFinished.add([&] { say("end" + std::to_string(tween.isEnabled())); });
    tween.receiver = &o;
    tween.message = "Ended";
    o.add<Listener>();
    world().clock.scale = 0; // ignored
    EXPECT_EQ(positions(6), "40 60 80 100 100 100 ");
    EXPECT_EQ(took(), "end0 Ended ");

    // Re-aimed in the middle; the callbacks stay.
    PositionTween::begin(o, 0.4f, {});
    EXPECT_EQ(positions(2), "75 50 ");
    EXPECT_EQ(&PositionTween::begin(o, 0.2f, {9, 0, 0}), &tween);
    EXPECT_EQ(tween.to.x, 9);
    // Begun at 5, half way to 0: two steps of 2 lead to 9.
    EXPECT_EQ(positions(3), "70 90 90 ");
    // One end only: the run that was re-aimed on its way told none.
    EXPECT_EQ(took(), "end0 Ended ");

    // Game time, and a delay.
    PositionTween::begin(o, 0.1f, {}).ignoresTimeScale = false;
    // Set after begin(), which clears the delay.
    tween.delay = 0.15f;
    // With the scale still at 0 no game time passes, so not even the delay runs down.
    EXPECT_EQ(positions(2), "90 90 ");
    world().clock.scale = 1;
    // The delay of 0.15 ends inside the second step, and the 0.05 left over are half of the
    // duration.
    EXPECT_EQ(positions(3), "90 45 0 ");

    // Removed, and begun anew in the same frame.
    destroy(&tween);
    auto& next = PositionTween::begin(o, 0.1f, {9, 0, 0});
    EXPECT_NE(&next, &tween);
    next.onFinished.add([] { say("next"); });
    EXPECT_EQ(positions(2), "90 90 ");
    // The first two are from the run before, whose log wasn't read yet; the destroyed tween adds
    // nothing.
    EXPECT_EQ(took(), "end0 Ended next ");

    // Stopped: no end.
    took();
    PositionTween::begin(o, 0.3f, {3, 0, 0});
    positions(1);
    next.isEnabled(false);
    EXPECT_EQ(positions(3), "70 70 70 ");
    EXPECT_EQ(took(), "");
}

TEST_F(Tweens, WithoutTimeTheValueStandsAtOnceAndTheEndIsToldLater) {
    auto& widget = o.add<Widget>();
    AlphaTween::begin(o, 0, 0.25f).onFinished.add([&] {
        say("end");
        // set() replaces the callback that is running, so the second run says next and not end
        // again.
        AlphaTween::begin(o, 0.1f, 1).onFinished.set([] { say("next"); });
    });
    EXPECT_EQ(widget.alpha(), 0.25f);
    EXPECT_EQ(took(), "");
    widget.alpha(0.5f); // somebody sets it meanwhile, and it stays so
    frames(1);
    EXPECT_EQ(widget.alpha(), 0.5f);
    EXPECT_EQ(took(), "end ");
    frames(3);
    EXPECT_EQ(widget.alpha(), 1);
    EXPECT_EQ(took(), "next ");
}

TEST_F(Tweens, LoopsSwingsAndPlaysBackwards) {
    auto& tween = PositionTween::begin(o, 0.4f, {4, 0, 0});
    tween.style = Tween::Style::Loop;
    // The full way shows the start again, 0 and not 40.
    EXPECT_EQ(positions(6), "10 20 30 0 10 20 ");
    tween.style = Tween::Style::PingPong;
    EXPECT_EQ(positions(7), "30 40 30 20 10 0 10 ");
    tween.style = Tween::Style::Once;
    tween.play(false);
    EXPECT_EQ(positions(3), "0 0 0 ");
    tween.play();
    o.isActive(false);
    EXPECT_EQ(positions(3), "0 0 0 ");
    o.isActive(true);
    EXPECT_EQ(positions(5), "10 20 30 40 40 ");
}

TEST_F(Tweens, EachKindMovesItsValue) {
    auto& panel = o.add<Panel>();
    auto& widget = o.add<Widget>();
    o.localEulerAngles({0, 0, 350});
    // The panel was added first, so this fades the panel and leaves the widget's alpha to the
    // ColourTween.
    AlphaTween::begin(o, 0.2f, 0);
    ColourTween::begin(o, 0.2f, {0, 1, 0, 1});
    ScaleTween::begin(o, 0.2f, Vec3(3));
    RotationTween::begin(o, 0.2f, {0, 0, 30});
    frames(1);
    EXPECT_FLOAT_EQ(panel.alpha(), 0.5f);
    EXPECT_EQ(widget.colour(), Colour(0.5f, 1, 0.5f, 1));
    EXPECT_EQ(o.localScale(), Vec3(2));
    // Half way from 350 to 30 through 0; the long way would be at 190.
    EXPECT_NEAR(o.localEulerAngles().z, 10, 0.01f); // the short way
    AlphaTween::begin(o.addChild("nothing to fade"), 0.1f, 0).onFinished.add([] { say("end"); });
    frames(2);
    EXPECT_EQ(took(), "end ");
}

TEST_F(Tweens, ThoseOfALayoutPlayByThemselvesWhenTheyHaveAWay) {
    auto& top =
        world().addRoot(&buildTree(readLayout("top\n"
                                              "  moves PositionTween to=10,0 duration=0.2\n"
                                              "  waits PositionTween to=10,0 duration=0.2 playsAutomatically=false\n"
                                              "  fades Widget AlphaTween\n",
                                              "top"),
                                   "top"));
    auto& waits = *top.child("waits")->get<PositionTween>();
    auto& fades = *top.child("fades")->get<Widget>();
    // An AlphaTween starts with `from` and `to` both 1, so it has no way to go and must leave this
    // value alone.
    fades.alpha(0.5f);
    frames(2);
    EXPECT_EQ(top.child("moves")->localPosition().x, 10);
    EXPECT_EQ(waits.gameObject().localPosition().x, 0);
    EXPECT_EQ(fades.alpha(), 0.5f);
    waits.isEnabled(true);
    frames(2);
    EXPECT_EQ(waits.gameObject().localPosition().x, 10);
}

TEST(Eases, StartAndEndWhereTheyShould) {
    // Goes by number up to Spring: a kind placed after it would not be reached.
    for (int32_t i = 0; i <= int32_t(Ease::Spring); ++i) {
        EXPECT_NEAR(eased(Ease(i), 0), 0, 0.001f) << i;
        EXPECT_NEAR(eased(Ease(i), 1), 1, 0.001f) << i;
    }
    struct {
        const char* name;
        // For the quad eases, in is 0.25 * 0.25 = 0.0625 and out is 1 - 0.75 * 0.75 = 0.4375.
        // easeInBack goes below 0 first.
        float atAQuarter;
    } cases[] = {{"linear", 0.25f},         {"easeInQuad", 0.0625f},   {"EASEOUTQUAD", 0.4375f},
                 {"easeInOutQuad", 0.125f}, {"easeInQuart", 0.0039f},  {"easeOutCirc", 0.6614f},
                 {"easeInBack", -0.0641f},  {"easeOutBack", 0.8174f},  {"easeOutExpo", 0.8232f},
                 {"OutSine", 0.3827f},      {"easeInBounce", 0.0273f}, {"easeInOutSine", 0.1464f}};
    for (auto& [name, value] : cases) {
        Ease ease;
        ASSERT_TRUE(easeNamed(name, ease)) << name;
        EXPECT_NEAR(eased(ease, 0.25f), value, 0.0005f) << name;
    }
    Ease ease;
    for (auto name : {"", "ease", "easeIn", "easeOutWhat", "quad"}) EXPECT_FALSE(easeNamed(name, ease)) << name;
}

TEST(Curves, GoThroughTheirPointsAndNotBeyond) {
    Curve c;
    ASSERT_TRUE(curve("1,1/0,0/0.2,1", c));
    // The points were given out of order and come back sorted by time.
    EXPECT_EQ(curveText(c), "0,0/0.2,1/1,1");
    EXPECT_EQ(c.endTime(), 1);
    for (float t = -1; t < 2; t += 0.01f) {
        EXPECT_GE(c.at(t), -0.0001f);
        EXPECT_LE(c.at(t), 1.0001f);
    }
    EXPECT_EQ(c.at(0.2f), 1);
    // A point has two or four numbers, and each must be finite.
    for (auto text : {"1", "1,2,3", "1,2,3,4,5", "a,b", "0,nan"}) EXPECT_FALSE(curve(text, c)) << text;
    ASSERT_TRUE(curve("0,0,2,2/1,0,0,0", c));
    // Half way, the slope of 2 at the start weighs 0.125, which gives 0.25.
    EXPECT_FLOAT_EQ(c.at(0.5f), 0.25f); // steep at its start
}
