/*
 * Notes a tutorial as done in one of two columns of the user.
 */
#include "server/call.h"

namespace server {
ANSWERS(action::TutorialSet) {
    auto flag = call.number("flagId");
    call.need(flag >= 100 && flag < 300, "未知的教學");
    auto column = flag < 200 ? "tutorial1" : "tutorial2";
    auto user = call.user();
    // Flag 205 sets bit 5 of tutorial2.
    user.set(column, user[column] | int64_t(1) << flag % 100 % 32);
    return {};
}
}
