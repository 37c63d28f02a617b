/*
 * Closes an open place again for an item. In return the player gets back one piece of the first
 * item in the row that sets the cost of opening.
 */
#include "server/rules/command_codes.h"
#include "server/rules/wallet.h"

namespace server {
ANSWERS(action::CommandCodeLock) {
    CodePlace place(call);
    call.need(place.code() >= 0, "尚未開放");
    call.need(keepsCodes(call), "無法封閉");
    payItem(call, call.master.constant("COMMAND_CODE_DETACHING_ITEM_ID"), 1);
    auto opened = call.master.find("mstSvtCommandCodeUnlock", {{"svtId", place.svtId()}, {"cardIdx", place.index()}});
    if (auto items = opened.numbers("itemIds"); !items.empty()) giveItem(call, items[0], 1);
    place.code(-1);
    return {};
}
}
