#pragma once
// Stars and treasures: they spring out of whom they are won from, lie there, and fly to their counters when the rules
// collect them. What they are worth is the player's already; the counters follow when the pieces arrive.
#include "game/battle/battle_drop_item.h"
#include "game/stage/director/director_room.h"

namespace game {
class BattleMoveObject;
struct DropInfo;

class BattleDrops : public DirectorRoom {
public:
    GameObject* dropCriticalPoint(Vec3 worldPos);
    // One of `max` from the same enemy; nothing when there is no chest for it.
    GameObject* dropGetItem(GameObject& tr, const DropInfo& dropInfo, int32_t max, int32_t index);
    void dropGetServant(GameObject& tr, const DropInfo& dropInfo);
    bool hasPopObjects() const { return !popitemlist.empty(); } // some lie there or are on their way
    int32_t piecesOut(bool areItems) const;                     // which their counter doesn't show yet
    void startMovePopObjects();
    void resetPopObject();

    // What falls out of somebody whom a treasure device has moved goes to his place when the device is over.
    void saveOriginalPos(GameObject* obj, Vec3 currentPos, Vec3 originalPos);
    void resetOriginalPos();
    COMPONENT(BattleDrops)

private:
    void setPopObject(GameObject& obj, Vec3 from, Vec3 aside);
    GameObject* dropChest(GameObject& tr, const DropInfo& dropInfo, float aside);
    void fly(BattleMoveObject& piece);
    void arrive(GameObject& obj);
    void count(bool isItem);
    std::vector<Ptr<GameObject>> popitemlist;
    uint64_t heardAt = 0; // the frame in which a thing arrived last: several at once sound as one
    std::vector<std::pair<Ptr<GameObject>, Vec3>> saveList; // and how far it will move
};
}
