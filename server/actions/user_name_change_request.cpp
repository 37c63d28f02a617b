/*
 * Changes the player's name, message and, if one is sent, gender.
 */
#include "server/call.h"

namespace server {
ANSWERS(action::UserNameChange) {
    auto name = call.text("name");
    call.need(!name.empty(), "請輸入名稱");
    auto user = call.user();
    user.set("name", name);
    // 0 keeps the gender; other values are held within 1 to 3.
    if (call.number("genderType")) user.set("genderType", std::clamp<int64_t>(call.number("genderType"), 1, 3));
    user.set("message", call.text("message"));
    user.set("updatedAt", call.now);
    return Value::dictionary({{"name", name}});
}
}
