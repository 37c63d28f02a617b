#include "server/rules/missions.h"

namespace server {
ANSWERS(action::MasterMissionRefresh) {
    refreshMissions(call);
    return {};
}
}
