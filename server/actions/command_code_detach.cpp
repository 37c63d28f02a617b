/*
 * Takes a code off its place without removing it from the player. It costs an item unless
 * keepsCodes holds.
 */
#include "server/rules/command_codes.h"
#include "server/rules/wallet.h"

namespace server {
ANSWERS(action::CommandCodeDetach) {
    CodePlace place(call);
    call.need(place.code() > 0, "沒有刻印");
    if (!keepsCodes(call)) payItem(call, call.master.constant("COMMAND_CODE_DETACHING_ITEM_ID"), 1);
    place.code(0);
    return {};
}
}
