#include "server/rules/servants.h"

namespace server {
ANSWERS(action::StorageTakeout) {
    for (auto id : call.numbers("userSvtIds")) {
        auto servant = call.owned("userSvtStorage", {id});
        call.player.put("userSvt", servant);
        call.player.remove("userSvtStorage", {id});
    }
    needRoom(call, 0, false);
    needRoom(call, 0, true);
    return {};
}
}
