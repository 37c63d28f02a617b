/*
 * Opens a closed place at the cost in its master row. It is empty afterwards, ready for a code.
 */
#include "server/rules/command_codes.h"
#include "server/rules/wallet.h"

namespace server {
ANSWERS(action::CommandCodeUnlock) {
    CodePlace place(call);
    call.need(place.code() < 0, "已經開放");
    payCost(call, call.master.find("mstSvtCommandCodeUnlock", {{"svtId", place.svtId()}, {"cardIdx", place.index()}}));
    place.code(0);
    return {};
}
}
