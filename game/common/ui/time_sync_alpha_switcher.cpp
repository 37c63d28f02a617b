/*
 * Works out whose turn it is from the world clock alone, so the widgets need no contact with each
 * other. SetAlphaBlink() turns the reference time into a number of turns and gives the widget its
 * place counted from there. update() compares that place with Remainder() and sets the alpha; with
 * a single widget it leaves the alpha alone.
 */
#include "game/common/ui/time_sync_alpha_switcher.h"
#include <cmath>

namespace game {
FIELDS(TimeSyncAlphaSwitcher, widget, alphaCurve, toggleNum, toggleIndex, toggleFreqRate, delay)

void TimeSyncAlphaSwitcher::wake() {
    if (!widget) widget = get<Widget>();
}
void TimeSyncAlphaSwitcher::SetAlphaBlink(int32_t count, int32_t index, float referenceTime) {
    toggleNum = std::max(count, 1);
    SyncReferenceTime = referenceTime;
    float turns = (delay + referenceTime) / TimePerFreq();
    // Rounds to the nearest turn. With a turn of 6.28 s, no delay and a reference time of 10 s,
    // 1.59 turns become 2; of three widgets, index 0 then gets place 2 and index 1 place 0.
    firstFreqCount = int32_t(turns) + (turns - std::trunc(turns) > 0.5f);
    toggleIndex = (firstFreqCount + index) % toggleNum;
}
void TimeSyncAlphaSwitcher::Clear() {
    toggleNum = 1;
    toggleIndex = firstFreqCount = 0;
    SyncReferenceTime = 0;
    if (widget) widget->alpha(1);
}
int32_t TimeSyncAlphaSwitcher::Remainder() const { return int32_t(world().clock.time / TimePerFreq()) % toggleNum; }
void TimeSyncAlphaSwitcher::update() {
    if (!IsAlphaBlink() || !widget) return;
    double now = world().clock.time, turn = TimePerFreq();
    // Up to the middle of that turn, here 15.7 s, the clock may still name another widget, so
    // Remainder() isn't asked yet.
    if (now < turn * (firstFreqCount + 0.5)) { // the first one shows at once
        widget->alpha(toggleIndex == firstFreqCount % toggleNum);
    } else {
        float alpha = alphaCurve.isEmpty() ? 1 : alphaCurve.at(float(std::fmod(now, turn) / turn));
        widget->alpha(Remainder() == toggleIndex ? alpha : 0);
    }
}
}
