#pragma once
// Stars and treasures: they spring out of whom they are won from, lie there, and fly to their counters when the rules
// collect them. What they are worth is counted by the rules already; the counters follow when the pieces arrive.
#include "game/battle/battle_drop_item.h"
#include "game/stage/director/director_room.h"

namespace game {
class BattleActorControl;
struct DropInfo;

class BattleDrops : public DirectorRoom {
public:
    void dropCriticalPoint(BattleActorControl& from);
    void dropGetItem(BattleActorControl& from, const DropInfo& drop, int32_t max, int32_t index); // one of so many
    bool hasPopObjects() const { return !popitemlist.empty(); }
    void startMovePopObjects();
    void resetPopObject(); // what still lies there
    COMPONENT(BattleDrops)

private:
    struct Piece {
        Ptr<GameObject> object;
        bool isStar;
    };
    void spring(BattleActorControl& from, Vec3 way, const char* picture, Colour colour, bool isStar);
    std::vector<Piece> popitemlist;
};
}
