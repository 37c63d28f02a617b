#include "game/common/kinds/battle_command.h"

namespace game {
const char* BattleCommand::getSpriteName(int32_t type) {
    return isARTS(type)     ? "icon_commandcard_arts"
           : isBUSTER(type) ? "icon_commandcard_buster"
           : isQUICK(type)  ? "icon_commandcard_quick"
                            : nullptr;
}
}
