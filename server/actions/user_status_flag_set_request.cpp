/*
 * Switches bits of the user's flag on and off. Off comes second, so it wins for a number in both
 * lists.
 */
#include "server/call.h"

namespace server {
ANSWERS(action::UserStatusFlagSet) {
    auto user = call.user();
    auto flags = user["flag"];
    for (auto number : call.numbers("onFlagNumbers")) flags |= int64_t(1) << (number & 31);
    for (auto number : call.numbers("offFlagNumbers")) flags &= ~(int64_t(1) << (number & 31));
    user.set("flag", flags);
    return {};
}
}
