#pragma once
// The base of what lies beside BattlePerformanceCommandCard on its object: the choice, chains, stars, marks and the
// lessons of the first battles. The hand's state machine finds the operations of all of them there.
#include "game/common/base_mono_behaviour.h"

namespace game {
class BattleData;
class BattleLogic;
class BattlePerformance;
class BattlePerformanceCommandCard;

class HandRoom : public BaseMonoBehaviour {
public:
    COMPONENT(HandRoom)

protected:
    BattlePerformanceCommandCard& hand() const;
    BattlePerformance& perf() const;
    BattleData& data() const;
    BattleLogic& logic() const;
    void sendEvent(const char* event) const; // to the hand's state machine
};
}
