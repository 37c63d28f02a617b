#include "server/call.h"

namespace server {
ANSWERS(action::RaidAutoUpdate) { return {}; }
}
