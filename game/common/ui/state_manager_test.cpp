/*
 * Lets lamp states write down each call they get, and compares that record with the expected
 * order. A second test checks that a singleton is kept between calls and made anew after Delete().
 */
#include "game/common/helpers/singleton_template.h"
#include "game/common/ui/state_manager.h"
#include <gtest/gtest.h>

using namespace game;

struct Lamp {
    CStateManager<Lamp> fsm{*this, 4};
    std::string told;
};
struct LampState : IState<Lamp> {
    char name;
    int32_t next;
    explicit LampState(char name, int32_t next = -1) : name(name), next(next) {}
    // Writes name, event and the manager's number at that moment: "a-1" is a ending while the
    // number is already 1.
    void tell(Lamp& lamp, const char* what) { (lamp.told += name) += what + std::to_string(lamp.fsm.getState()) + " "; }
    void begin(Lamp& lamp) override {
        tell(lamp, "+");
        // Changes the state from inside begin(), before the outer setState() has returned.
        if (next >= 0) lamp.fsm.setState(next);
    }
    void update(Lamp& lamp) override { tell(lamp, "."); }
    void end(Lamp& lamp) override { tell(lamp, "-"); }
};

TEST(CStateManager, TellsTheStatesInOrder) {
    Lamp lamp;
    enum class STATE : int32_t { A, B, PASS, EMPTY };
    lamp.fsm.add(STATE::A, engine::make<LampState>('a'));
    lamp.fsm.add(STATE::B, engine::make<LampState>('b'));
    lamp.fsm.add(STATE::PASS, engine::make<LampState>('p', 0));
    auto told = [&] { return std::exchange(lamp.told, {}); };

    lamp.fsm.update();
    EXPECT_EQ(told(), "");
    lamp.fsm.setState(STATE::A);
    lamp.fsm.setState(STATE::A); // starts anew
    EXPECT_EQ(told(), "a+0 a-0 a+0 ");
    lamp.fsm.setState(STATE::B);
    lamp.fsm.update();
    EXPECT_EQ(told(), "a-1 b+1 b.1 ");
    lamp.fsm.setState(STATE::PASS); // goes on to A at once
    // b ends seeing 2; p begins and asks for 0, so p ends seeing 0 before a begins.
    EXPECT_EQ(told(), "b-2 p+2 p-0 a+0 ");
    lamp.fsm.destroy();
    lamp.fsm.setState(STATE::EMPTY);
    lamp.fsm.update();
    // destroy() ends a but leaves it current, so the next change ends it again, now seeing 3. The
    // empty slot adds nothing.
    EXPECT_EQ(told(), "a-0 a-3 ");
    EXPECT_EQ(lamp.fsm.getState(), 3);
    // Four slots are numbered 0 to 3.
    EXPECT_THROW(lamp.fsm.setState(4), engine::MissingThing);
}

struct Counter : SingletonTemplate<Counter> {
    int32_t count = 0;
};
TEST(SingletonTemplate, IsMadeWhenAskedForAndAfresh) {
    // Clears what an earlier use may have left, so the count starts at 0.
    Counter::Delete();
    ++Counter::Instance().count;
    EXPECT_EQ(++Counter::Instance().count, 2);
    Counter::Delete();
    EXPECT_EQ(Counter::Instance().count, 0);
}
