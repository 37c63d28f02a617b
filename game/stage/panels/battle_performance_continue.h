#pragma once
// After a defeat the party may rise again: for command spells, else for a star crystal. Tells the battle's state
// machine "OK" or "NG", once.
#include "game/common/base_mono_behaviour.h"

namespace game {
class BattlePerformance;

class BattlePerformanceContinue : public BaseMonoBehaviour {
public:
    void Initialize(BattlePerformance& inperf) { perf = &inperf; }
    void StartContinue(bool isProgress);
    COMPONENT(BattlePerformanceContinue)

private:
    Task offerContinue(bool isProgress);
    Ptr<BattlePerformance> perf;
};
}
