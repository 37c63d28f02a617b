#include "game/common/kinds/status_rank.h"

namespace game {
const char* StrengthStatus::getIconName(Kind kind) {
    return kind == Kind::POSSIBLE ? "icon_stateup_off" : kind == Kind::MAXIMUM ? "icon_stateup_on" : nullptr;
}
const char* StrengthStatus::getTreasureDeviceIconName(Kind kind) {
    return kind == Kind::POSSIBLE ? "icon_np_off" : kind == Kind::MAXIMUM ? "icon_np_on" : nullptr;
}
}
