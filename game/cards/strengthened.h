#pragma once
// Whom the player has strengthened looks like any other on a small card: before he is given away, he is named.
#include "game/userdata/user_servant.h"
#include <string>
#include <vector>

namespace game {
std::string strengthenedWarning(const std::vector<Ref<UserServantEntity>>& cards); // nothing when there is none
}
