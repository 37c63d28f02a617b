#include "server/rules/gifts.h"
#include "server/world.h"

namespace server {
ANSWERS(action::ContinuePrepare) {
    auto code = call.text("codeKey");
    auto gifts = call.world.sample("gift_codes").find(code);
    call.need(gifts, "序號錯誤");
    auto& notes = call.player.notes();
    call.need(!notes[("code " + code)], "序號已使用");
    notes.set("code " + code, 1);
    for (auto& gift : gifts->items()) {
        Row one(gift);
        sendPresent(call, one["type"], one["objectId"], one["num"], "序號禮物");
    }
    return {};
}
}
