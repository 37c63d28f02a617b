#include "server/rules/people.h"

namespace server {
ANSWERS(action::FriendTop) {
    hearAnswers(call);
    // Others may have changed the relations since the last reply.
    for (auto& row : call.player.all("tblFriend")) {
        if (!row["status"]) {
            call.player.remove("tblFriend", {row["friendId"]});
            continue;
        }
        call.player.edit("tblFriend", {row["friendId"]});
        showPerson(call, row["friendId"]);
    }
    for (auto& row : call.player.all("userFollow")) showPerson(call, row["followId"]);
    return {};
}
}
