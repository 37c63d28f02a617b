#include "server/rules/servants.h"

namespace server {
ANSWERS(action::StorageTakein) {
    auto user = call.user();
    auto room = call.master.constant("MAX_USER_SVT_STORAGE") + user["svtStorageAdjust"] +
                call.master.constant("MAX_USER_SVT_EQUIP_STORAGE") + user["svtEquipStorageAdjust"];
    for (auto id : call.numbers("userSvtIds")) {
        auto servant = call.owned("userSvt", {id});
        call.need(user["favoriteUserSvtId"] != id, "已設為最愛");
        call.need(!isInParty(call, id), "隊伍編成中");
        call.player.put("userSvtStorage", servant);
        removeServant(call, id);
    }
    call.need(call.player.count("userSvtStorage") <= size_t(room), "倉庫已滿");
    return {};
}
}
