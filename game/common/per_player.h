#pragma once
// What belongs to the signed-in player and outlives the scenes. It begins anew by itself when somebody else signs in,
// when stored data are deleted, and in tests:
//
//     static inline int32_t& WarId = perPlayer(0);
//     static inline auto& results = perPlayer<HubResults>();
//
// Only for static fields; whatever a screen needs while it is open belongs to the screen.
#include <utility>

namespace game {
class PlayerState {
public:
    static void beginAnew() { // every value that was ever declared
        for (auto state = first; state; state = state->next) state->reset();
    }

protected:
    PlayerState() : next(std::exchange(first, this)) {}
    virtual void reset() = 0;

private:
    static inline PlayerState* first = nullptr;
    PlayerState* next;
};

template<class T> T& perPlayer(T begin = {}) {
    struct State final : PlayerState {
        explicit State(T begin) : value(begin), begin(std::move(begin)) {}
        void reset() override { value = begin; }
        T value;
        const T begin;
    };
    return (new State(std::move(begin)))->value; // lives as long as the program
}
}
