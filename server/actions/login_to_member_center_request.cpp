#include "server/world.h"

namespace server {
ANSWERS(path::LoginToMemberCenter) {
    // The publisher's word for who this is would be checked here; the sample server has no publisher.
    auto account = call.text("rkuid");
    Player* player = nullptr;
    for (auto known : call.world.players()) {
        if (!account.empty() && std::as_const(*known).notes().text("account") == account) player = known;
    }
    if (!player) {
        player = &call.world.createPlayer();
        player->notes().set("account", account);
        player->takeChanges();
    }
    return Value::dictionary({{"userId", std::to_string(player->id())},
                              {"authKey", player->authKey()},
                              {"secretKey", player->secretKey()},
                              {"dataVer", call.master.version()},
                              {"dateVer", call.master.version()}});
}
}
