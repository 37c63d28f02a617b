/*
 * Sets marks on one list of servants and takes them off another. isLock and isChoice only say
 * which marks are meant; the list decides on or off. An id in both lists ends up off.
 */
#include "server/call.h"

namespace server {
ANSWERS(action::CardStatusSync) {
    constexpr int64_t choice = 16;
    auto mark = [&](std::string_view ids, bool isOn) {
        for (auto id : call.numbers(ids)) {
            auto servant = call.owned(call.player.find("userSvt", {id}) ? "userSvt" : "userSvtStorage", {id});
            if (call.flag("isLock")) servant.set("isLock", int64_t(isOn));
            if (call.flag("isChoice"))
                servant.set("status", isOn ? servant["status"] | choice : servant["status"] & ~choice);
        }
    };
    mark("changeUserSvtIds", true);
    mark("revokeUserSvtIds", false);
    return {};
}
}
