#include "server/rules/servants.h"

namespace server {
ANSWERS(action::StorageTakeout) {
    const size_t before[] = {countServants(call, false), countServants(call, true)};
    for (auto id : call.numbers("userSvtIds")) {
        auto servant = call.owned("userSvtStorage", {id});
        call.player.put("userSvt", servant);
        call.player.remove("userSvtStorage", {id});
    }
    for (bool isEquip : {false, true}) // spoils and presents may have overfilled the other box
        if (countServants(call, isEquip) > before[isEquip]) needRoom(call, 0, isEquip);
    return {};
}
}
