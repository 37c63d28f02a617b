#pragma once
// What surrounds a treasure device: what has to stand ready for it, and at which speed it plays.
//
// The first time it plays unhurried; later as the player and its owner's setting have it.
#include "game/battle/battle_servant_data.h"
#include "game/stage/director/director_room.h"
#include <set>

namespace game {
class BattleActorControl;

class BattleDevices : public DirectorRoom {
public:
    void prepare(In<BattleServantData> combatant); // its show is at hand until the battle ends
    void release();
    void startUltimar(BattleActorControl& owner);
    void endUltimar(BattleActorControl& owner, int32_t treasureDeviceId); // the speed of before
    void SelfDeadInUltimar(BattleActorControl& actor); // it ends with its own device, unless it still lives
    bool checkTimeScaleTreasureDevice(In<BattleServantData> svt) const;
    bool checkTimeScaleDead(In<BattleServantData> svt) const;
    void startSkipDeadTemp(); // falling enemies are hurried until the next turn
    COMPONENT(BattleDevices)

private:
    enum class Speed { USUAL, FIRST_TIME, FIXED, CONSTANT };
    Speed speed_ = Speed::USUAL;
    std::set<std::string> loaded_;
};
}
