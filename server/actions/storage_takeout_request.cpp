#include "server/rules/servants.h"

namespace server {
ANSWERS(action::StorageTakeout) {
    std::set<bool> kinds; // whether equipment comes out, and whether somebody does
    for (auto id : call.numbers("userSvtIds")) {
        auto servant = call.owned("userSvtStorage", {id});
        kinds.insert(isServantEquip(call, servant["svtId"]));
        call.player.put("userSvt", servant);
        call.player.remove("userSvtStorage", {id});
    }
    for (bool isEquip : kinds) needRoom(call, 0, isEquip); // of the other kind he may have too many
    return {};
}
}
