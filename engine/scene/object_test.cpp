// Life cycle, calls by name, places.
#include "engine/scene/test_parts.h"
#include <thread>

using namespace engine;

// Notes each life-cycle call under its object's name, and lets a test act from inside wake, update
// or destroyed through the functions it sets.
struct Teller : Component {
    std::string text;
    std::function<void()> inWake, inUpdate, inDestroyed;
    void tell(const char* what) { say(gameObject().name() + "." + what); }
    void wake() override {
        tell("wake");
        if (inWake) inWake();
    }
    void enable() override { tell("enable"); }
    void start() override { tell("start"); }
    void update() override {
        tell("update");
        if (inUpdate) inUpdate();
    }
    void lateUpdate() override { tell("late"); }
    void disable() override { tell("disable"); }
    void destroyed() override {
        tell("destroyed");
        if (inDestroyed) inDestroyed();
    }
    void appPause(bool on) override { tell(on ? "pause" : "resume"); }
    void Ping() { tell("ping"); }
    // Stops twice, so one call shows where both the resumed tasks and the end of the frame fall in
    // the order.
    Task Wait() {
        co_await nextFrame();
        tell("task");
        co_await endOfFrame();
        tell("end");
    }
    COMPONENT(Teller)
};
FIELDS(Teller, text)
CALLABLE(Teller, Ping, Wait)

struct Life : CleanWorld {
    ~Life() override {
        // The draw function is set on the world itself and would otherwise go on noting words
        // after this test.
        world().draw = [] {};
    }
};

TEST_F(Life, OrderInAFrame) {
    auto& top = world().addRoot(new GameObject("top"));
    auto& low = top.addChild("low");
    // Hidden before it gets its part, so that nothing of low is heard until it is shown.
    low.isActive(false);
    auto& b = low.add<Teller>();
    auto& a = top.add<Teller>();
    EXPECT_EQ(took(), "top.wake top.enable ");
    low.isActive(true);
    world().draw = [] { say("draw"); };
    b.callLater("Ping", 0);
    a.call("Wait");
    // Joining the thread makes sure that the result is waiting before the frame begins.
    std::thread([] { world().post([] { say("result"); }); }).join();
    frames(1);
    // Posted work comes first, then starts, updates, resumed tasks, delayed calls, late updates,
    // drawing and the end of the frame. Top is served before low, although low's part was added
    // first.
    EXPECT_EQ(took(), "low.wake low.enable result top.start low.start top.update low.update top.task low.ping top.late "
                      "low.late draw top.end ");
    b.isEnabled(false);
    top.isActive(false);
    top.isActive(true);
    // Low's part was switched off by itself, so hiding and showing top brings no further call to
    // it.
    EXPECT_EQ(took(), "low.disable top.disable top.enable ");
    world().appPause(true);
    // The pause reaches low's part even though it is disabled.
    EXPECT_EQ(took(), "top.pause low.pause ");
}

TEST_F(Life, DestructionWaitsForTheFramesEndAndAFailureStopsNothingElse) {
    auto& top = world().addRoot(new GameObject("top"));
    auto& low = top.addChild("low");
    auto& a = top.add<Teller>();
    Ptr<Teller> p = &low.add<Teller>();
    frames(1);
    took();
    a.inUpdate = [&] {
        destroy(&low);
        // Asking twice must not destroy twice: low.destroyed is expected once below.
        destroy(&low);
        EXPECT_TRUE(p);
        a.inUpdate = nullptr;
        throw std::runtime_error("oh");
    };
    frames(1);
    // Low still gets its update and late update in the frame that dooms it, and goes only after
    // them. The exception from top's update holds up neither.
    EXPECT_EQ(took(), "top.update low.update top.late low.late low.disable low.destroyed ");
    EXPECT_EQ(takeLog(), "top: Teller.update: oh\n");
    EXPECT_FALSE(p);
    // A Ptr to something gone tests false, and using it throws.
    EXPECT_THROW(p->Ping(), MissingThing);
}

TEST_F(Life, ACallbackMayHideReplaceAndDestroyItsOwnObject) {
    auto& top = world().addRoot(new GameObject("top"));
    auto& c = top.addChild("c");
    c.isActive(false);
    // Hides its own object in the middle of waking, adds a sibling and then dooms itself, so
    // whoever walks the tree meanwhile must cope with all three.
    c.add<Teller>().inWake = [&] {
        c.isActive(false);
        top.addChild("d").add<Teller>();
        destroy(&c);
    };
    c.isActive(true);
    // No c.enable follows, because c was hidden again before its wake returned. For the same
    // reason it later goes without a disable.
    EXPECT_EQ(took(), "c.wake d.wake d.enable ");
    world().clear();
    EXPECT_EQ(took(), "c.destroyed d.disable d.destroyed ");
}

TEST_F(Life, WhatGoesMayDestroyWhatLiesBelowIt) {
    auto& top = world().addRoot(new GameObject("top"));
    Ptr<GameObject> low = &top.addChild("low");
    // Low is already going along with its parent when this asks for it again.
    top.add<Teller>().inDestroyed = [&] { destroy(low); };
    low->add<Teller>();
    destroy(&top);
    frames(2);
    EXPECT_FALSE(low);
    // Parts are disabled before top hears its destroyed, and low hears its own only once, after
    // top.
    EXPECT_TRUE(took().ends_with("low.disable top.destroyed low.destroyed "));
}

TEST_F(Life, DestroyNowLeavesOthersToTheFramesEnd) {
    auto& top = world().addRoot(new GameObject("top"));
    Ptr<GameObject> now = &top.addChild("now"), later = &top.addChild("later");
    destroy(later);
    // Only the named object goes at once; the one already waiting keeps its turn at the end of the
    // frame.
    destroyNow(now);
    EXPECT_FALSE(now);
    EXPECT_TRUE(later);
    frames(1);
    EXPECT_FALSE(later);
}

TEST_F(Life, PlacesFollowTheParent) {
    auto& top = world().addRoot(new GameObject("top"));
    auto &a = top.addChild("a"), &b = top.addChild("b"), &o = a.addChild("o");
    a.localPosition({10, 0, 0});
    a.localEulerAngles({0, 0, 90});
    a.localScale({2, 2, 2});
    b.localPosition({0, 5, 0});
    o.localPosition({1, 0, 0});
    auto near = [](Vec3 x, Vec3 y) { return glm::length(x - y) < 0.05f; };
    // The local (1, 0, 0) is doubled to (2, 0, 0), turned by 90 degrees to (0, 2, 0) and moved by
    // (10, 0, 0).
    EXPECT_TRUE(near(o.position(), {10, 2, 0}));
    // With true the place in the world is kept and the local one worked out anew: under b, which
    // stands at (0, 5, 0), it is (10, -3, 0).
    o.parent(&b, true);
    EXPECT_TRUE(near(o.position(), {10, 2, 0}));
    EXPECT_TRUE(near(o.lossyScale(), {2, 2, 2}));
    EXPECT_TRUE(near(o.eulerAngles(), {0, 0, 90}));
    o.parent(&a); // keeps the local place
    EXPECT_TRUE(near(o.localPosition(), {10, -3, 0}));
    // Under a, o now stands at (16, 20, 0) in the world. Less b's place that is (16, 15, 0), and
    // divided by its scale (-16, 7.5, 0). The flat z must come out as 0 and not as a division by
    // zero.
    b.localScale({-1, 2, 0}); // mirrored, and flat as a closing window
    o.parent(&b, true);
    EXPECT_TRUE(near(o.localPosition(), {-16, 7.5f, 0}));
    o.position({3, 1, 0});
    EXPECT_TRUE(near(o.position(), {3, 1, 0}));
    EXPECT_TRUE(near(b.lossyScale(), {-1, 2, 0}));
    b.localScale(Vec3(1));
    // At 90 degrees about x the other two angles turn about the same axis, so many pairs mean the
    // same rotation; with z at 0 the pair must read back as it was set. Angles such as 350 must
    // not come back as -10.
    for (Vec3 angles : {Vec3{30, 40, 50}, Vec3{350, 200, 10}, Vec3{90, 20, 0}}) {
        o.localEulerAngles(angles);
        EXPECT_TRUE(near(o.localEulerAngles(), angles)) << o.localEulerAngles().x << " " << o.localEulerAngles().y;
    }
}

// ---- calls by name
enum class Side { LEFT, MIDDLE, RIGHT };
struct Item : Record {
    int32_t id = 7;
};
// Carries one field of each kind for the text tests and operations that take different arguments.
// The three forms of Open share a name, so only the arguments can tell them apart.
struct Drawer : Component {
    Side side = Side::LEFT;
    float pitch = 1;
    int64_t money = 0;
    Vec3 offset{};
    Colour tint{1};
    std::string title;
    virtual void Open() { say("open"); }
    void Open(int32_t n) { say("open" + std::to_string(n)); }
    void Open(const std::string& s) { say("open:" + s); }
    void Take(Ref<Item> i, Drawer* from) {
        say((i ? std::to_string(i->id) : "-") + (from ? from->gameObject().name() : "nobody"));
    }
    bool Mix(float f, bool b, Vec3 v, Side s) const {
        say(std::to_string(int(f * 10)) + (b ? "y" : "n") + std::to_string(int(v.y)) + std::to_string(int(s)));
        return b;
    }
    void Sum(List<int32_t> numbers) {
        int32_t sum = 0;
        for (auto n : numbers) sum += n;
        say(std::to_string(sum));
    }
    COMPONENT(Drawer)
};
// Overrides only the plain Open. The operations listed for Drawer are found on it too, and the
// virtual call ends here.
struct BigPanel : Drawer {
    void Open() override { say("BIG"); }
    COMPONENT(BigPanel)
};
FIELDS(Drawer, side, pitch, money, offset, tint, title)
CALLABLE(Drawer, (Open), (Open, int32_t), (Open, const std::string&), Take, Mix, Sum)
FIELDS(BigPanel)

TEST_F(Life, CallsByName) {
    auto& o = world().addRoot(new GameObject("o"));
    auto& p = o.add<BigPanel>();
    o.isActive(false); // hidden ones hear too
    o.send("Open");
    o.send("Open", {3});
    o.send("Open", {"x"});
    o.send("Take", {Ref<Item>(new Item), &p});
    // An empty Arg becomes null for both the record and the pointer.
    o.send("Take", {Arg(), Arg()});
    // The whole number 2 is accepted for a float and gives 20; then come y for true, 4 from the
    // place and 2 for RIGHT.
    o.send("Mix", {2, true, Vec3{0, 4, 0}, Side::RIGHT});
    o.send("Sum", {List<Arg>{1, 2, 3}});
    EXPECT_EQ(took(), "BIG open3 open:x 7o -nobody 20y42 6 ");
    // Names of operations are exact in upper and lower case. One that nobody has gives false and
    // leaves no word in the log.
    EXPECT_FALSE(o.send("open"));
    EXPECT_EQ(takeLog(), "");
    // Neither 2.5 nor a number beyond 32 bits is cut down to fit the int32_t form; the call is
    // refused and logged.
    o.send("Open", {2.5});
    o.send("Open", {5000000000});
    EXPECT_EQ(takeLog(), "o: BigPanel.Open does not take these arguments\n"
                         "o: BigPanel.Open does not take these arguments\n");
}

TEST_F(Life, DelayedCalls) {
    auto& o = world().addRoot(new GameObject("o"));
    auto& p = o.add<BigPanel>();
    // Due after 0.25 seconds, so in the third frame, and again 0.2 later in the fifth. The next
    // would come in the seventh, but the cancelling after the sixth prevents it.
    p.callLater("Open", 0.25, 0.2);
    p.callLater("Open", 0.1);
    p.callLater("Gone", 0);
    std::string at;
    for (int32_t i = 1; i < 8; ++i) {
        frames(1);
        if (i == 6) p.cancelCalls("Open");
        at += took().empty() ? "0" : "1";
    }
    EXPECT_EQ(at, "1010100");
    EXPECT_FALSE(p.isCallPending("Open"));
    // A delayed call to an unknown name is logged and does no other harm.
    EXPECT_EQ(takeLog(), "o: no operation Gone\n");
}

TEST_F(Life, FieldsAsText) {
    BigPanel p;
    // Good texts must come back letter for letter, so -0.1 may not grow digits and a colour keeps
    // its six or eight. The bad ones are an unknown enum word, a fraction for a whole number and a
    // colour with four digits.
    struct {
        const char *field, *text;
        bool isGood;
    } cases[] = {{"side", "RIGHT", true},       {"side", "UP", false},     {"pitch", "-0.1", true},
                 {"money", "5000000000", true}, {"money", "1.5", false},   {"offset", "0,-120", true},
                 {"title", "a b", true},        {"tint", "#ff8800", true}, {"tint", "#ff88", false},
                 {"tint", "#10203040", true}};
    for (auto& [name, text, isGood] : cases) {
        auto& field = *p.classType().field(name);
        EXPECT_EQ(setField(&p, field, text), isGood) << name << "=" << text;
        if (isGood) EXPECT_EQ(fieldText(&p, field), text);
    }
}
