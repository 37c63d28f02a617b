#include "game/battle/battle_random.h"

namespace game {
FIELDS(BattleRandom)
}
