#pragma once
// The phases of a screen's part, stepped by code. The owner fills the table once and calls update() each frame:
//
//     CStateManager<SlideNotice> mFSM{*this, 3};
//     mFSM.add(STATE::SHOW, make<StateShow>());
//     mFSM.setState(STATE::SHOW);
//
// A change takes effect at once, also from inside a state's own begin() and update(). Setting the current state again
// restarts it. A slot that nobody filled is a pause: nothing runs until the next change.
#include "engine/core/record.h"
#include <vector>

namespace game {
template<class T> struct IState : engine::Record {
    virtual void begin(T&) {}
    virtual void update(T&) {}
    virtual void end(T&) {}
};

template<class T> class CFSM {
    using State = engine::Ref<IState<T>>;

public:
    explicit CFSM(T& owner) : that(owner) {}
    const State& getState() const { return m_current; }
    void _set(State state) { m_current = std::move(state); } // tells neither the old one nor the new one
    void setState(State next) {
        destroy();
        m_current = std::move(next);
        if (auto state = m_current) state->begin(that);
    }
    void update() {
        if (auto state = m_current) state->update(that);
    }
    void destroy() { // ends the current one, which stays
        if (auto state = m_current) state->end(that);
    }

private:
    State m_current;
    T& that;
};

template<class T> class CStateManager { // its states are numbered, mostly by an enumeration of the owner's
public:
    CStateManager(T& owner, int32_t max) : m_fsm(owner), m_state_table(size_t(max)) {}
    template<class Index> void add(Index index, engine::Ref<IState<T>> state) {
        slot(int32_t(index)) = std::move(state);
    }
    template<class Index> void setState(Index index) {
        auto next = slot(int32_t(index));
        m_state = int32_t(index); // so the old state's end() already sees where it goes
        m_fsm.setState(std::move(next));
    }
    int32_t getState() const { return m_state; } // 0 before the first one is set
    void update() { m_fsm.update(); }
    void destroy() { m_fsm.destroy(); }

private:
    engine::Ref<IState<T>>& slot(int32_t index) {
        if (index < 0 || size_t(index) >= m_state_table.size()) engine::throwMissing("state");
        return m_state_table[size_t(index)];
    }
    CFSM<T> m_fsm;
    int32_t m_state = 0;
    std::vector<engine::Ref<IState<T>>> m_state_table;
};
}
