/*
 * Hands a player over to whoever knows his continue key: the answer carries the id and the keys
 * with which the client speaks as that player afterwards. Players are searched one by one, and
 * rows marked as deleted don't count.
 */
#include "server/world.h"

namespace server {
ANSWERS(action::AccountTakeover) {
    auto key = call.text("continueKey");
    for (auto player : call.world.players()) {
        auto row = player->find("userContinue");
        if (key.empty() || row.text("continueKey") != key || row["isDel"]) continue;
        // From now on the publisher's account of whoever asks means this player; the device it came from begins anew.
        auto asker = call.world.findPlayer(call.number("userId"));
        // The asker must have signed with his own secret key, or a foreign userId would be enough
        // to take that player's account away. If he is the found player himself nothing moves,
        // since the second line would clear what the first one set.
        if (asker && asker != player && game::wire::isSigned(call.fields, asker->secretKey())) {
            player->notes().set("account", asker->notes().text("account"));
            asker->notes().set("account", "");
        }
        auto user = player->find("userGame");
        return Value::dictionary({{"userId", std::to_string(player->id())},
                                  {"authKey", player->authKey()},
                                  {"secretKey", player->secretKey()},
                                  {"name", user.text("name")},
                                  {"genderType", user["genderType"]},
                                  {"birthDay", user["birthDay"]},
                                  {"friendCode", user.text("friendCode")}});
    }
    call.refuse("找不到帳號");
}
}
