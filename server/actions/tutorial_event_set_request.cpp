/*
 * Notes a tutorial of an event as done, as one bit of a 64-bit number.
 */
#include "server/call.h"

namespace server {
ANSWERS(action::TutorialEventSet) {
    auto flag = call.number("flagId");
    call.need(flag >= 0 && flag < 64, "未知的教學");
    auto event = call.player.edit("userEvent", {call.number("eventId")});
    // Shifted unsigned, because flag 63 lands on the sign bit.
    event.set("tutorial", int64_t(uint64_t(event["tutorial"]) | uint64_t(1) << flag));
    event.set("updatedAt", call.now);
    return {};
}
}
