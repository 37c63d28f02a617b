/*
 * Puts a code on a card's place that is open and not in use elsewhere. A place holds -1 when
 * closed, 0 when empty, and otherwise the code's id.
 */
#include "server/rules/command_codes.h"

namespace server {
ANSWERS(action::CommandCodeAttach) {
    CodePlace place(call);
    auto id = call.number("userCommandCodeId");
    call.owned("userCommandCode", {id});
    call.need(place.code() >= 0, "尚未開放");
    call.need(!isAttached(call, id), "刻印使用中");
    bool isLost = place.code() > 0 && !keepsCodes(call);
    // The code that was there is lost, unless keepsCodes holds.
    if (isLost) call.player.remove("userCommandCode", {place.code()});
    place.code(id);
    return {};
}
}
