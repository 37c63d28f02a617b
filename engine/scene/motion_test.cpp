/*
 * Plays motions on a child object and compares its place, scale or heard calls after each frame.
 * Frames last a tenth of a second, which all the expected numbers rest on. Hearer sits on the
 * moving object and notes each operation called on it, and took() hands over what was noted since
 * it was last asked.
 */
#include "engine/scene/motion.h"
#include "engine/scene/test_parts.h"
#include "engine/view/widget.h"

using namespace engine;

struct Hearer : Component {
    std::function<void()> inDone;
    void Start() { say("start"); }
    void Done() {
        say("done");
        // The function is taken out before it runs, so the Done of a motion it starts does not run
        // it again.
        if (inDone) std::exchange(inDone, nullptr)();
    }
    void DoneWith(int32_t n) { say("done" + std::to_string(n)); }
    void Whole(int32_t n) { say(std::to_string(n)); }
    void Part(float f) { say(std::to_string(std::lround(f * 100)) + "%"); }
    COMPONENT(Hearer)
};
FIELDS(Hearer)
CALLABLE(Hearer, Start, Done, DoneWith, Whole, Part)

struct Motions : CleanWorld {
    // The order of these members matters, as each is made from the one before it.
    GameObject& parent = world().addRoot(new GameObject("parent"));
    GameObject& o = parent.addChild("o");
    Hearer& hearer = o.add<Hearer>();
    // Gives the local place after each frame, rounded, so even moves in world space are read in
    // the parent's space.
    std::string places(int32_t count) {
        std::string all;
        while (count--) {
            frames(1);
            all += std::to_string(std::lround(o.localPosition().x)) + "," +
                   std::to_string(std::lround(o.localPosition().y)) + " ";
        }
        return all;
    }
};

TEST_F(Motions, MoveInTheParentsSpaceOrTheWorlds) {
    parent.localPosition({100, 0, 0});
    o.localPosition({10, 5, 0});
    Motion::moveTo(o, {{"POSITION", Vec3(50, 5, 0)},
                       {"isLocal", true},
                       {"time", 0.4},
                       {"easetype", "linear"},
                       {"oncomplete", "DoneWith"},
                       {"oncompleteparams", 7},
                       {"delay", 0.1},
                       {"onstart", "Start"}});
    // The first frame is used up by the delay and shows the start. The remaining 40 units take 0.4
    // seconds, 10 a frame, and the last frame shows that it stays there.
    EXPECT_EQ(places(6), "10,5 20,5 30,5 40,5 50,5 50,5 ");
    EXPECT_EQ(took(), "start done7 ");
    // From y 5 to 25 at a speed of 100 takes two frames. The x that is left out stays as it was.
    Motion::moveTo(o, {{"y", 25}, {"speed", 100}, {"easetype", "linear"}});
    EXPECT_EQ(places(3), "50,15 50,25 50,25 ");
    o.localEulerAngles({0, 0, 90});
    // The axis leaves (10, 0, 0), which the object's quarter turn makes (0, 10, 0), so y grows and
    // not x.
    Motion::moveBy(o, {{"amount", Vec3(10, 10, 0)}, {"time", 0}, {"axis", "x"}});
    EXPECT_EQ(places(1), "50,35 ");
    Motion::moveBy(o, {{"amount", Vec3(10, 0, 0)}, {"time", 0}, {"space", "world"}});
    EXPECT_EQ(places(1), "60,35 ");
    // The parent's own position is 0,0 in its own space.
    Motion::moveTo(o, {{"position", &parent}, {"time", 0}});
    EXPECT_EQ(places(1), "0,0 ");
    Motion::moveTo(o, {{"path", List<Arg>{Vec3(10, 10, 0), Vec3(20, 0, 0)}},
                       {"islocal", true},
                       {"time", 0.2},
                       {"easetype", "linear"},
                       {"orienttopath", true}});
    // The start makes three points with the two listed, so half the time ends exactly on the
    // middle one.
    EXPECT_EQ(places(2), "10,10 20,0 ");
    EXPECT_GT((o.rotation() * Vec3(0, 0, 1)).x, 0.5f);
}

TEST_F(Motions, AWindowPopsUpAndCloses) {
    Motion::scaleFrom(o,
                      {{"scale", Vec3(0.5f, 0.5f, 0)}, {"time", 0.2}, {"easetype", "linear"}, {"oncomplete", "Done"}});
    // The starting scale shows at once, before a frame has run.
    EXPECT_EQ(o.localScale(), Vec3(0.5f, 0.5f, 0));
    frames(1);
    EXPECT_EQ(o.localScale(), Vec3(0.75f, 0.75f, 0.5f));
    Motion::stop(o); // no end call
    frames(3);
    EXPECT_EQ(took(), "");
    // Starts a second motion from within the end call of the first. It counts from the next frame,
    // so three frames are enough for both.
    hearer.inDone = [&] { Motion::scaleTo(o, {{"scale", Vec3(2)}, {"time", 0.1}, {"oncomplete", "Done"}}); };
    Motion::scaleTo(o, {{"scale", Vec3(1)}, {"time", 0.1}, {"oncomplete", "Done"}});
    frames(3);
    EXPECT_EQ(took(), "done done ");
    EXPECT_EQ(o.localScale(), Vec3(2));
    EXPECT_FALSE(Motion::isRunning(o));
    // The Hearer and a single Motion, which served all three scalings.
    EXPECT_EQ(o.components().size(), 2u); // one that is through serves again
}

TEST_F(Motions, ValuesRunSideBySide) {
    // Numbers this large would lose their last digits as floats. Falling by 7 in three frames, the
    // first gives 1000000004.67, cut to 1000000004.
    Motion::value(o, {{"from", 1000000007},
                      {"to", 1000000000},
                      {"time", 0.3},
                      {"easetype", "linear"},
                      {"onupdate", "Whole"},
                      {"oncomplete", "Done"},
                      {"name", "hp"}});
    Motion::value(o, {{"from", 0.0},
                      {"to", 1.0},
                      {"time", 0.2},
                      {"easetype", "linear"},
                      {"onupdate", "Part"},
                      {"looptype", "pingPong"},
                      {"ignoretimescale", true}});
    frames(1);
    EXPECT_EQ(took(), "1000000004 50% ");
    world().clock.scale = 0;
    frames(2);
    // With time at a standstill the first value is still reported but does not move, while the
    // second runs on to its end and halfway back.
    EXPECT_EQ(took(), "1000000004 100% 1000000004 50% ");
    world().clock.scale = 1;
    frames(2);
    EXPECT_EQ(took(), "1000000002 0% 1000000000 done 50% ");
    Motion::value(o, {{"from", 0}, {"to", 9}, {"onupdate", "Whole"}, {"name", "hp"}});
    Motion::stop(o, "hp");
    // The name ended only the new count; the nameless back-and-forth one still runs.
    EXPECT_TRUE(Motion::isRunning(o, Motion::Kind::Value));
    Motion::stop(o, Motion::Kind::Value);
    frames(2);
    EXPECT_EQ(took(), "");
}

TEST_F(Motions, TurnAndFollow) {
    o.localEulerAngles({0, 0, 350});
    Motion::rotateBy(o, {{"amount", Vec3(0, 0, 20)}, {"time", 0.2}, {"easetype", "linear"}});
    frames(1);
    // Halfway is 360 degrees, which may read as just above 0 or just below 360; the remainder
    // folds both to about 0.
    EXPECT_LT(std::abs(std::remainder(o.localEulerAngles().z, 360.0f)), 0.01f);
    frames(1);
    // Each step leaves exp(-2) of the gap, so after ten of them far less than the allowed 0.01 is
    // left of 100.
    for (int32_t i = 0; i < 10; ++i) {
        frames(1);
        Motion::follow(o, {{"position", Vec3(100, 0, 0)}, {"time", 1}});
    }
    EXPECT_NEAR(o.position().x, 100, 0.01f);
}
