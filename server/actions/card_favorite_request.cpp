/*
 * Stores a servant's chosen looks and voice, its lock and choice marks, and possibly the
 * favourite. The servant may be in either of two tables, so the right one is found first.
 */
#include "server/call.h"

namespace server {
ANSWERS(action::CardFavorite) {
    auto id = call.number("userSvtId");
    auto table = call.player.find("userSvt", {id}) ? "userSvt" : "userSvtStorage";
    auto servant = call.owned(table, {id});
    for (auto column :
         {"imageLimitCount", "dispLimitCount", "commandCardLimitCount", "iconLimitCount", "portraitLimitCount",
          "battleVoice", "randomLimitCount", "randomLimitCountSupport", "limitCountSupport"})
        servant.set(column, call.number(column));
    constexpr int64_t choice = 16;
    servant.set("isLock", call.number("isLock"));
    // Changes only the bit 16 and keeps the others: 1 becomes 17 when chosen, and 17 becomes 1
    // again.
    servant.set("status", call.flag("isChoice") ? servant["status"] | choice : servant["status"] & ~choice);
    call.player.edit("userSvtCollection", {servant["svtId"]}).set("svtCommonFlag", call.number("svtCommonFlag"));
    if (call.number("isFavorite") == 1) call.user().set("favoriteUserSvtId", id);
    return {};
}
}
