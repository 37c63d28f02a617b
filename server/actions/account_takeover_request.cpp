#include "server/world.h"

namespace server {
ANSWERS(action::AccountTakeover) {
    auto key = call.text("continueKey");
    for (auto player : call.world.players()) {
        auto row = player->find("userContinue");
        if (key.empty() || row.text("continueKey") != key || row["isDel"]) continue;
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
