/*
 * Moves servants and equipment from the player's hand into storage, refusing the favourite, guests
 * and members of a party.
 */
#include "server/rules/guests.h"
#include "server/rules/servants.h"

namespace server {
ANSWERS(action::StorageTakein) {
    auto user = call.user();
    auto isOver = [&](bool isEquip, std::string_view room, std::string_view more) {
        return int64_t(countServants(call, isEquip, "userSvtStorage")) > call.master.constant(room) + user[more];
    };
    for (auto id : call.numbers("userSvtIds")) {
        auto servant = call.owned("userSvt", {id});
        call.need(user["favoriteUserSvtId"] != id, "已設為最愛");
        call.need(!isGuest(servant), "活動期間限定的夥伴");
        call.need(!isInParty(call, id), "隊伍編成中");
        call.player.put("userSvtStorage", servant);
        call.player.remove("userSvt", {id});
        leaveTraces(call, servant);
    }
    // Counted with the newcomers inside, so storage may be filled exactly: with a constant of 100
    // and an adjustment of 20, 120 passes and 121 is refused.
    call.need(!isOver(false, "MAX_USER_SVT_STORAGE", "svtStorageAdjust") &&
                  !isOver(true, "MAX_USER_SVT_EQUIP_STORAGE", "svtEquipStorageAdjust"),
              "保管庫已滿");
    return {};
}
}
