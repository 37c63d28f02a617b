/*
 * Checks the curves by their numbers and the timed changes by what their callbacks tell. The
 * fixture adds a dot for each step and an exclamation mark for each end, and frames of fixed
 * length move the clock, so a string such as "..!" shows how many calls came and in which order.
 * The last test runs a SlideFadeObject on the same clock.
 */
#include "game/common/ui/slide_fade_object.h"
#include <gtest/gtest.h>

using namespace game;
using TYPE = Easing::TYPE;

TEST(Easing, EveryCurveRunsFromEndToEnd) {
    // Walks the enum by number, which works because its values have no gaps.
    for (auto type = TYPE::LINER; type <= TYPE::CIRCULAR_IN_OUT; type = TYPE(int32_t(type) + 1)) {
        bool isExponential = type >= TYPE::EXPONENTIAL_IN && type <= TYPE::EXPONENTIAL_IN_OUT;
        // The comparisons below work both ways: curves that reach their ends must do so exactly,
        // and the exponential ones must miss them. The one for both directions misses both ends.
        bool startsLate = isExponential && type != TYPE::EXPONENTIAL_OUT;
        bool endsShort = isExponential && type != TYPE::EXPONENTIAL_IN;
        SCOPED_TRACE(int32_t(type));
        EXPECT_EQ(Easing::Func(2, 4, 0, type) != 2, startsLate);
        EXPECT_EQ(Easing::Func(2, 4, 1, type) != 4, endsShort);
    }
    struct {
        TYPE type;
        // For instance QUADRATIC_OUT at 0.25 is 1 - 0.75 squared = 0.4375, and CIRCULAR_OUT at 0.4
        // is the root of 1 - 0.36 = 0.8. The last two types lie just outside the enum and give the
        // start.
        float at, is;
    } const cases[] = {{TYPE::QUADRATIC_OUT, 0.25f, 0.4375f},
                       {TYPE::QUADRATIC_IN_OUT, 0.5f, 0.5f},
                       {TYPE::CUBIC_IN_OUT, 0.25f, 0.0625f},
                       {TYPE::QUARTIC_OUT, 0.5f, 0.9375f},
                       {TYPE::QUINTIC_IN_OUT, 0.75f, 0.984375f},
                       {TYPE::SINUSOIDAL_IN_OUT, 0.25f, 0.146447f},
                       {TYPE::EXPONENTIAL_OUT, 1, 1 - 1 / 1024.f},
                       {TYPE::EXPONENTIAL_IN_OUT, 0, 1 / 2048.f},
                       {TYPE::CIRCULAR_OUT, 0.4f, 0.8f},
                       {TYPE(22), 0.5f, 0},
                       {TYPE(-1), 0.5f, 0}};
    for (auto& c : cases) EXPECT_NEAR(Easing::Func(0, 1, c.at, c.type), c.is, 1e-6f) << int32_t(c.type);
    EXPECT_EQ(Easing::Func(Vec3(0, 5, 1), Vec3(2, 5, 3), 0.5f), Vec3(1, 5, 2));
}
TEST(StepFunc, Shapes) {
    EXPECT_DOUBLE_EQ(StepFunc::DecSig(0.5), 0.5);
    EXPECT_DOUBLE_EQ(StepFunc::AccDec3(0.25), 0.0625);
    // In the first half this is 0.5 - 0.5 * 0.5 squared = 0.375.
    EXPECT_DOUBLE_EQ(StepFunc::DecAcc2(0.25), 0.375);
    EXPECT_DOUBLE_EQ(StepFunc::DecAcc3(0.75), 0.5625);
    EXPECT_DOUBLE_EQ(StepFunc::Dec4(0.5), 0.9375);
}

struct TimedChanges : testing::Test {
    GameObject& object = world().addRoot(new GameObject("object"));
    std::string told;
    std::function<void()> step = [this] { told += '.'; }, end = [this] { told += '!'; };
    std::string after(double seconds) { // in steps of 0.25
        // 0.25 has an exact binary form, so the sums of frames carry no rounding and values can be
        // compared for equality.
        for (double t = 0; t < seconds; t += 0.25) world().frame(0.25);
        return std::exchange(told, {});
    }
    ~TimedChanges() override { world().clear(); }
};

TEST_F(TimedChanges, RunPauseAndSkip) {
    auto& easing = object.add<EasingObject>();
    easing.Play(10, 20, 0.5f, step, end, 0.25f);
    EXPECT_EQ(after(0.25), ".."); // at once, and when the delay is over
    EXPECT_EQ(after(0.25), ".");
    EXPECT_EQ(easing.Now(), 15);
    easing.Pause();
    // A skip during a pause waits: nothing is told for 2 seconds, and the first frame after
    // Resume() jumps to the end.
    easing.Skip();
    EXPECT_EQ(after(2), "");
    easing.Resume();
    EXPECT_EQ(after(0.25), ".!");
    EXPECT_EQ(easing.Now(), 20);
    EXPECT_FALSE(easing.IsMoving());

    easing.Play(0, 1, 1, step, end);
    after(0.25);
    easing.Pause();
    after(2);
    easing.Resume();
    EXPECT_EQ(after(0.5), "..");
    // 0.25 before the pause and 0.5 after it; the 2 seconds between don't count.
    EXPECT_EQ(easing.Now(), 0.75f);
    easing.Stop();
    EXPECT_EQ(after(1), "");

    easing.Play(0, step, end, 5); // no time to take
    // The skip also cuts off the delay of 5 seconds. The first dot comes from Play(), the second
    // from the frame that ends it.
    easing.Skip();
    EXPECT_EQ(after(0.25), "..!");
}
TEST_F(TimedChanges, AnEndMayStartTheNextOne) {
    auto& easing = object.add<EasingObject>();
    // The inner Play() replaces the very callback that is running. Reading the captured text
    // afterwards shows that it stays alive until it returns.
    easing.Play(0.25f, {}, [&, text = std::string("a text that lives in the callback")] {
        easing.Play(0.25f, {}, end);
        told += text.back();
    });
    EXPECT_EQ(after(0.25), "k");
    EXPECT_EQ(after(0.5), "!");
}
TEST_F(TimedChanges, ColoursRepeat) {
    Colour black(0), white(1);
    auto& change = object.add<ColorChange>();
    // Each round takes 0.25 of delay and 0.5 of change. Of the first three dots one comes from
    // Play(), one when the delay is over and one at the half, where the colour is white.
    change.Play(black, white, 0.5f, ColorChange::CHANGE_STYLE::PINGPONG, 2, step, end, 0.25f);
    EXPECT_EQ(after(0.5), "...");
    EXPECT_EQ(change.GetColor(), white); // half of the time: there
    EXPECT_EQ(after(0.25), ".");
    EXPECT_EQ(change.GetColor(), black);
    EXPECT_EQ(after(0.75), "...!"); // with a delay of its own
    // With a count of 0 it repeats for all 5 seconds and never tells its end.
    change.Play(black, white, 0.25f, ColorChange::CHANGE_STYLE::ONE, 0, {}, end);
    EXPECT_EQ(after(5), "");
    EXPECT_TRUE(change.IsMoving());
}
TEST_F(TimedChanges, SlidesBetweenTheScreensEdgeAndItsPlace) {
    object.localPosition({100, 30, 7});
    auto& slide = object.add<SlideFadeObject>();
    using STATE = SlideFadeObject::SLIDE_STATE;
    slide.SlideIn(SlideFadeObject::STYLE::LEFT, 0.5f, 0.25f, end);
    // SlideIn() moves the object to the edge at once, before the delay, keeping y but setting z to
    // 0. The 7 comes back only with ResetPosition().
    EXPECT_EQ(object.localPosition(), Vec3(1024, 30, 0));
    EXPECT_EQ(after(0.5), "");
    EXPECT_EQ(slide.GetSlideState(), STATE::NONE);
    EXPECT_EQ(after(0.25), "!");
    EXPECT_EQ(slide.GetSlideState(), STATE::IN_COMPLETE);
    EXPECT_NEAR(object.localPosition().x, 100, 1);
    // The number is a distance from its place: 100 - 50 = 50.
    slide.SlideOut(-50.0f, 0.25f, 0, end);
    slide.Skip();
    EXPECT_EQ(after(0.25), "!");
    EXPECT_EQ(slide.GetSlideState(), STATE::OUT_COMPLETE);
    EXPECT_NEAR(object.localPosition().x, 50, 1);
    slide.ResetPosition();
    EXPECT_EQ(object.localPosition(), Vec3(100, 30, 7));
}
