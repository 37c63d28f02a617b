/*
 * Names the page that shows the requested summon's details.
 */
#include "server/call.h"

namespace server {
ANSWERS(action::GachaNotice) {
    return Value::dictionary({{"path", "summonDetail.html?gacha=" + call.text("gachaId")}});
}
}
