#pragma once
// The battle's random numbers. A battle that is played again from its save draws the same ones: all draws are counted.
// The sequences are part of what the server verifies.
#include "engine/core/random.h"
#include "game/battle/types.h"
#include "game/common/base_mono_behaviour.h"
#include "game/common/weight_rate.h"

namespace game {
class BattleRandom : public BaseMonoBehaviour {
public:
    int32_t logicCount = 0, gutsCount = 0; // draws so far
    static void setSeed(int32_t seed);
    static void adjustment();            // brings the streams to their counts
    static int32_t getNext(int32_t max); // from 0 on, below max; max - 1 without a battle
    static int32_t getGutsNext(int32_t max);
    static int32_t getRandom(int32_t min, int32_t max);
    template<class T> static T draw(const WeightRate<T>& weights) { // always one number, also among weights of 0
        return weights.getData(std::max(0, getNext(weights.getTotalWeight())));
    }
    template<class T> static List<T> getShuffle(const List<T>& list) { // a shuffled copy
        auto copy = list.copy();
        for (int32_t n = int32_t(copy.size()); n > 1; --n) {
            size_t k = size_t(getNext(n)), last = size_t(n - 1);
            T drawn = copy[k];
            copy[k] = copy[last];
            copy[last] = drawn;
        }
        return copy;
    }
    // The battle's own, or nothing.
    static BattleRandom* Instance();
    void wake() override;
    void destroyed() override;
    COMPONENT(BattleRandom)

private:
    struct Streams;
    std::shared_ptr<Streams> streams_;
};
}
