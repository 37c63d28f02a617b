/*
 * Sets the hidden bit for one list of friends, then clears it for another, so an id in both ends
 * up not hidden.
 */
#include "server/call.h"

namespace server {
ANSWERS(action::FriendMessageHideSync) {
    constexpr int64_t hidden = 2;
    auto mark = [&](std::string_view ids, bool isOn) {
        for (auto id : call.numbers(ids)) {
            auto row = call.owned("tblFriend", {id});
            row.set("flag", isOn ? row["flag"] | hidden : row["flag"] & ~hidden);
        }
    };
    mark("hideUserIds", true);
    mark("unHideUserIds", false);
    return {};
}
}
