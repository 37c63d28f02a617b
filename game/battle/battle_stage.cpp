#include "game/battle/battle_stage.h"
#include "game/battle/battle_logic.h"

namespace game {
FIELDS(BattleStage, data, logic)
}
