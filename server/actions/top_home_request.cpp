#include "server/rules/missions.h"

namespace server {
ANSWERS(action::TopHome) { return Value::dictionary({{"nextRefreshTime", call.now + 3600}}); }
}
