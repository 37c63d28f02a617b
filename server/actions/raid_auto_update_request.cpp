#include "server/rules/races.h"

namespace server {
ANSWERS(action::RaidAutoUpdate) {
    runRaces(call);
    return {};
}
}
