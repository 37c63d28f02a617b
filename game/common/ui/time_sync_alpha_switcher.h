#pragma once
// Shows one of several widgets at a time, in turn. All that were given the same reference time agree on whose turn it
// is, however late each of them was made.
#include "engine/core/curve.h"
#include "engine/view/widget.h"
#include "game/common/base_mono_behaviour.h"

namespace game {
class TimeSyncAlphaSwitcher : public BaseMonoBehaviour {
public:
    static constexpr bool plainPart = true;
    Ptr<Widget> widget;    // its own when nobody says otherwise
    Curve alphaCurve;      // over a turn; fully visible without one
    int32_t toggleNum = 1; // widgets that take turns
    int32_t toggleIndex = 0;
    float toggleFreqRate = 2, delay = 0;
    int32_t firstFreqCount = 0;
    float SyncReferenceTime = 0;

    void SetAlphaBlink(int32_t count, int32_t index, float referenceTime); // seconds since the game began
    void Clear();                                                          // stays visible
    bool IsAlphaBlink() const { return toggleNum > 1; }
    float TimePerFreq() const { return toggleFreqRate * 3.1415927f; } // seconds of a turn
    int32_t Remainder() const;                                        // whose turn it is

    void wake() override;
    void update() override;
    COMPONENT(TimeSyncAlphaSwitcher)
};
}
