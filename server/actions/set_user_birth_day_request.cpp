/*
 * Stores the player's birthday once; any value but 0 refuses a later change.
 */
#include "server/call.h"

namespace server {
ANSWERS(action::SetUserBirthDay) {
    auto user = call.user();
    call.need(user["birthDay"] == 0, "生日已經設定");
    user.set("birthDay", call.number("birthDay"));
    return Value::dictionary({{"birthDay", user["birthDay"]}});
}
}
