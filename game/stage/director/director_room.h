#pragma once
// The base of the director's components. They all lie on one object, so that graphs find any of their operations
// through it:
//
//     Performance.endSelectAbilityButton
//
// BattlePerformance is the rules' way in and holds what the scene gives; each room does one thing, and reaches another
// with room<BattlePopUps>(). One operation name stands on one of them only, since a call by name reaches all.
#include "game/common/base_mono_behaviour.h"

namespace game {
class BattleData;
class BattleLogic;
class BattlePerformance;

class DirectorRoom : public BaseMonoBehaviour {
public:
    COMPONENT(DirectorRoom)

protected:
    BattlePerformance& perf() const;
    BattleData& data() const;
    BattleLogic& logic() const;
    template<class Room> Room& room() const {
        auto found = get<Room>();
        if (!found) throwMissing(Room::staticType().name);
        return *found;
    }
};
}
