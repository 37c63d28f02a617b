/*
 * Draws the battle's random numbers from two streams that start from one seed, one for guts and
 * one for everything else. The static methods work on the instance that woke last and count each
 * draw in its public fields. After a seed is set and saved counts are put back, `adjustment` or
 * simply the next draw steps the streams forward to those counts. Draws can't be undone, so an
 * additional one shifts all later results of its stream.
 */
#include "game/battle/battle_random.h"
#include <stdexcept>

namespace game {
FIELDS(BattleRandom)

namespace {
Ptr<BattleRandom> current;

// A subtractive generator with a state of 55 numbers. The server draws from the same one.
class Stream {
public:
    explicit Stream(int32_t seed) {
        // The smallest int has no positive counterpart, so `std::abs` would overflow.
        int32_t start = seed == std::numeric_limits<int32_t>::min() ? Big : std::abs(seed);
        int32_t previous = 161803398 - start, next = 1;
        state_[55] = previous;
        for (int32_t i = 1; i < 55; ++i) {
            // 21 and 55 share no factor, so places 1 to 54 are each filled once. Place 0 stays
            // unused.
            int32_t place = 21 * i % 55;
            state_[size_t(place)] = next;
            next = previous - next;
            if (next < 0) next += Big;
            previous = state_[size_t(place)];
        }
        for (int32_t round = 0; round < 4; ++round)
            for (size_t i = 1; i < 56; ++i) {
                state_[i] -= state_[1 + (i + 30) % 55];
                if (state_[i] < 0) state_[i] += Big;
            }
    }

    // The draw after `count` others: a stream that is behind catches up first.
    double sample(int32_t count) {
        skipTo(count);
        ++drawn_;
        return step() * (1.0 / Big);
    }
    void skipTo(int32_t count) {
        for (; drawn_ < count; ++drawn_) step();
    }

private:
    static constexpr int32_t Big = 2147483647;
    int32_t step() {
        if (++a_ == 56) a_ = 1;
        if (++b_ == 56) b_ = 1;
        int32_t result = state_[a_] - state_[b_];
        // Keeps the result below Big and so the sample below 1; otherwise a draw could equal its
        // excluded maximum.
        if (result == Big) --result;
        if (result < 0) result += Big;
        return state_[a_] = result;
    }
    std::array<int32_t, 56> state_{};
    size_t a_ = 0, b_ = 21;
    int32_t drawn_ = 0;
};
}

struct BattleRandom::Streams {
    Stream logic, guts;
    explicit Streams(int32_t seed) : logic(seed), guts(seed) {}
};

BattleRandom* BattleRandom::Instance() { return current; }
void BattleRandom::wake() {
    current = this;
    if (!streams_) streams_ = std::make_shared<Streams>(0);
}
void BattleRandom::destroyed() {
    // One that woke later stays current when an older one goes.
    if (current.get() == this) current = nullptr;
}

void BattleRandom::setSeed(int32_t seed) {
    if (!current) return;
    current->streams_ = std::make_shared<Streams>(seed);
    // Counts left over would make the new streams skip numbers.
    current->logicCount = current->gutsCount = 0;
}
void BattleRandom::adjustment() {
    if (!current) return;
    current->streams_->logic.skipTo(current->logicCount);
    current->streams_->guts.skipTo(current->gutsCount);
}

static int32_t below(int32_t max, double sample) {
    if (max < 0) throw std::invalid_argument("a random number below " + std::to_string(max));
    return int32_t(sample * max);
}
int32_t BattleRandom::getNext(int32_t max) {
    return current ? below(max, current->streams_->logic.sample(current->logicCount++)) : max - 1;
}
int32_t BattleRandom::getGutsNext(int32_t max) {
    return current ? below(max, current->streams_->guts.sample(current->gutsCount++)) : max - 1;
}
// `max` is excluded: from 5 to 10 a sample of 0.5 gives 7. Equal bounds return `min`, but still
// use up a draw.
int32_t BattleRandom::getRandom(int32_t min, int32_t max) {
    if (!current) return min;
    double sample = current->streams_->logic.sample(current->logicCount++);
    if (min > max) throw std::invalid_argument("a random number from an empty range");
    return int32_t(int64_t(sample * double(int64_t(max) - min)) + min);
}
}
