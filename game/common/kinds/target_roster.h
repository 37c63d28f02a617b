#pragma once
// What the choice of targets asks of a battle. Lists hold the ids of combatants in the battle's own order; where an
// enemy consists of several parts, `isTargetOnly` leaves only the part that the player aims at.
#include "engine/core/list.h"

namespace game {
class TargetRoster {
public:
    using Ids = engine::List<int32_t>;
    virtual ~TargetRoster() = default;

    virtual bool isPlayerID(int32_t id) const = 0; // also of -1, the player's master
    virtual bool isEnemyID(int32_t id) const = 0;
    virtual Ids getFieldPlayerServantIDList() const = 0;
    virtual Ids getFieldEnemyServantIDList(bool isTargetOnly) const = 0;
    virtual Ids getAliveFieldPlayerServantIDList() const = 0;
    virtual Ids getAliveFieldEnemyServantIDList(bool isTargetOnly) const = 0;
    virtual Ids getPlayerServantIDList(bool ckDead) const = 0; // the bench too; without the dead when asked so
    virtual Ids getEnemyServantIDList(bool ckDead, bool isTargetOnly) const = 0;

    // The master's skill that acts now reaches all parts of such an enemy.
    virtual bool isAressSkill() const = 0;
    // One number from 0 on and below `count`, from the battle's own stream; 0 when there is none.
    virtual int32_t drawTarget(int32_t count) = 0;
};
}
