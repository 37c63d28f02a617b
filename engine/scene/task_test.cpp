/*
 * Tests coroutine tasks run by a component: waiting, failing, stopping and the clean-up of their
 * frames. The tasks of Worker write words with say(), and Guard objects add a word when they are
 * destroyed, so each test compares one string that shows both what ran and in which order it was
 * torn down. Frames last 0.1 seconds unless told otherwise, which the counts passed to frames()
 * rely on.
 */
#include "engine/core/answer.h"
#include "engine/scene/test_parts.h"

using namespace engine;

struct Guard {
    std::string name;
    explicit Guard(std::string n) : name(std::move(n)) {}
    // Moving empties the source, so a Guard handed into a task reports once, from its last owner,
    // and not from each temporary.
    Guard(Guard&& g) noexcept : name(std::exchange(g.name, {})) {}
    ~Guard() {
        if (!name.empty()) say("~" + name);
    }
};
struct Worker : Component {
    bool isReady = false;
    // The unnamed Guard lives in the coroutine's frame as a parameter and so goes after the
    // locals: "~own" comes before "~arg". Waits longer than a second end in the exception.
    Task Inner(Guard, double time) {
        Guard own("own");
        co_await seconds(time);
        say("inner");
        if (time > 1) throw std::runtime_error("late");
    }
    Task Outer() {
        co_await Inner(Guard("arg"), 0.2);
        try {
            co_await Inner(Guard("arg2"), 1.1);
        } catch (std::exception& e) {
            say(e.what());
        }
        co_await until([this, text = std::string("owned")] { return isReady; });
        say("ready");
        co_await Inner(Guard("x"), 2);
    }
    Task Nothing() { co_return; }
    Task Deep(int32_t n) {
        if (n)
            co_await Deep(n - 1);
        else
            co_await nextFrame();
    }
    Task Many() {
        // Nothing() finishes at once. If each return resumed the caller by a nested call, 100,000
        // rounds would use up the stack; Deep() tries the same with 10,000 tasks waiting on each
        // other.
        for (int32_t i = 0; i < 100000; ++i) co_await Nothing();
        co_await Deep(10000);
        say("many");
    }
    Task Quit() {
        Guard g("quit");
        co_await nextFrame();
        // The task stops itself by the name given to run(). It still runs on to its next co_await,
        // so "on" is said and "never" is not.
        stop("Quit");
        say("on");
        co_await nextFrame();
        say("never");
    }
    Task Die() {
        Guard g("die");
        co_await nextFrame();
        // destroy() takes effect after the end-of-frame waits, so "still" and "end" are said, but
        // the next frame is never reached.
        destroy(this);
        say("still");
        co_await endOfFrame();
        say("end");
        co_await nextFrame();
        say("never");
    }
    Task After(uint32_t other) {
        co_await finished(other);
        say("after");
    }
    Task Hold(std::shared_ptr<int> held) {
        co_await until([held] { return false; });
    }
    Task Real() {
        co_await realSeconds(0.2);
        say("real");
    }
    std::function<void(bool)> tell; // what an asked window holds
    Task Ask() {
        // tell keeps the callback, so the test decides when to answer. The second question is
        // answered before the call returns, and the third drops its callback, which counts as
        // false.
        say(co_await answer<bool>([this](auto word) { tell = word; }) ? "yes" : "no");
        say(co_await answer<bool>([](auto word) { word(true); }) ? "yes" : "no");
        say(co_await answer<bool>([](auto) {}) ? "yes" : "no"); // dropped without a word
    }
    COMPONENT(Worker)
};
FIELDS(Worker)

struct Tasks : CleanWorld {
    GameObject& o = world().addRoot(new GameObject("o"));
    Worker& w = o.add<Worker>();
};

TEST_F(Tasks, WaitInOrderAndHandFailuresUp) {
    w.run(w.Outer());
    frames(3);
    EXPECT_EQ(took(), "inner ~own ~arg ");
    // Twelve frames are 1.2 seconds, enough for the wait of 1.1. Inner's guards go before Outer
    // catches the error, hence "late" at the end.
    frames(12);
    EXPECT_EQ(took(), "inner ~own ~arg2 late ");
    w.isReady = true;
    frames(1);
    EXPECT_EQ(took(), "ready ");
    frames(21);
    EXPECT_EQ(took(), "inner ~own ~x ");
    // Nobody catches the error of the last Inner, so it leaves Outer and ends up in the log.
    EXPECT_EQ(takeLog(), "o: Worker.task : late\n");
}

TEST_F(Tasks, LongChainsNeedNoStackAndATaskMayStopItself) {
    w.run(w.Many());
    w.run(w.Quit(), "Quit");
    frames(1);
    EXPECT_EQ(took(), "many on ~quit ");
}

TEST_F(Tasks, EndWithTheirObject) {
    w.run(w.Inner(Guard("cut"), 5));
    o.isActive(false);
    // Hiding the object destroys the task at once, without a frame in between.
    EXPECT_EQ(took(), "~own ~cut ");
    w.run(w.Nothing(), "hidden");
    EXPECT_EQ(takeLog(), "o: a hidden object starts no task hidden\n");
    o.isActive(true);
    // Six seconds, longer than the wait of five, show that the task does not come back with its
    // object.
    frames(60);
    EXPECT_EQ(took(), "");
    auto later = w.whileAlive([](int32_t n) { say(std::to_string(n)); });
    later(1);
    w.run(w.Die());
    frames(1);
    // The object is gone by now, so the wrapped function does nothing and no "2" appears.
    later(2);
    frames(2);
    EXPECT_EQ(took(), "1 still end ~die ");
}

TEST_F(Tasks, WaitForOthersAndForRealTime) {
    // With the scale at 0 game time stands still, so only realSeconds() can finish. The world is
    // shared by the tests, so the scale is put back at the end.
    world().clock.scale = 0;
    w.run(w.After(w.run(w.Real())));
    frames(1);
    EXPECT_EQ(took(), "");
    frames(2);
    EXPECT_EQ(took(), "real after ");
    world().clock.scale = 1;
}

TEST_F(Tasks, AwaitAnAnswerOnceAndACancelForSilence) {
    w.run(w.Ask());
    frames(2);
    EXPECT_EQ(took(), "");
    w.tell(true);
    // Only the first answer counts; this second one changes nothing.
    w.tell(false);
    frames(1);
    EXPECT_EQ(took(), "yes yes no ");
    w.run(w.Ask());
    w.tell = nullptr; // the window dies
    frames(1);
    EXPECT_EQ(took(), "no yes no ");
}

TEST_F(Tasks, HoldNothingOnceTheWorldIsEmpty) {
    auto held = std::make_shared<int>();
    w.run(w.Hold(held));
    world().clear();
    // The parameter and the waiting predicate each hold a copy, and both must be gone with the
    // task.
    EXPECT_EQ(held.use_count(), 1);
}
