#include "server/world.h"

namespace server {
ANSWERS(action::TopHome) { return Value::dictionary({{"nextRefreshTime", call.now + 3600}}); }
}
