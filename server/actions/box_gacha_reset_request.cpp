/*
 * Goes on to the next box when the progress allows it, and clears the count of draws and the
 * history, so that the new box is full.
 */
#include "server/rules/boxes.h"

namespace server {
ANSWERS(action::BoxGachaReset) {
    Box box(call);
    call.need(box.progress["isReset"] && !box.isLast(), "尚無法重置");
    auto last = int64_t(box.lottery.numbers("baseIds").size()) - 1;
    box.progress.add("resetNum", 1);
    box.progress.set("boxIndex", std::min(box.progress["boxIndex"] + 1, last)); // the last one comes again and again
    box.progress.set("drawNum", 0);
    box.progress.set("isReset", false);
    box.history.setNumbers("numbers", {});
    return {};
}
}
