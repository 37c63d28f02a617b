/*
 * data() and logic() dereference what the performance holds, so it must have both before they are
 * called.
 */
#include "game/stage/director/director_room.h"
#include "game/stage/director/battle_performance.h"

namespace game {
FIELDS(DirectorRoom)

BattlePerformance& DirectorRoom::perf() const { return room<BattlePerformance>(); }
BattleData& DirectorRoom::data() const { return *perf().data; }
BattleLogic& DirectorRoom::logic() const { return *perf().logic; }
}
