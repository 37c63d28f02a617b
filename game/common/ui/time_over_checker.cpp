/*
 * Compares the stored end with the server's time in each update, and calls back when that end has
 * passed.
 */
#include "game/common/ui/time_over_checker.h"
#include "game/common/signed_in.h"

namespace game {
FIELDS(TimeOverChecker)

void TimeOverChecker::Start(int64_t end) { finishedAt = gameObject().isShown() ? end : 0; }
void TimeOverChecker::update() {
    if (!finishedAt || finishedAt >= serverTime()) return;
    // Cleared before the callback runs, so that a Start() from in there holds.
    Stop();
    if (auto told = onFinish) told();
}
}
