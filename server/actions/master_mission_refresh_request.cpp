#include "server/call.h"

namespace server {
ANSWERS(action::MasterMissionRefresh) { return {}; } // every action begins with it
}
