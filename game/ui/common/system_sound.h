#pragma once
#include "game/common/kinds/system_se_kind.h"

namespace game {
void playSystemSe(SystemSeKind kind); // one of the fixed sounds of the interface
}
