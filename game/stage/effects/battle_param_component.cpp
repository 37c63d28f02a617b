#include "game/stage/effects/battle_param_component.h"

namespace game {
FIELDS(BattleParamComponent, endtime, nextStepTime)
}
