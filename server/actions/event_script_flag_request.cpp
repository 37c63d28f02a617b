#include "server/call.h"

namespace server {
ANSWERS(action::EventScriptFlag) {
    auto flag = call.number("flagId");
    call.need(flag >= 0 && flag < 64, "未知的劇情");
    auto event = call.player.edit("userEvent", {call.number("eventId")});
    event.set("scriptFlag", int64_t(uint64_t(event["scriptFlag"]) | uint64_t(1) << flag));
    event.set("updatedAt", call.now);
    return {};
}
}
