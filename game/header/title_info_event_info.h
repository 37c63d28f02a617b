#pragma once
// A panel of the header's event area. Those that share a place take turns (title_info_control.h).
#include "game/common/base_mono_behaviour.h"

namespace game {
class TitleInfoEventInfoComponent : public BaseMonoBehaviour {
public:
    bool isMovedPos = false;      // its layout is shifted, and so is the button that turns to the next one
    bool isCheckTutorial = false; // of a boss: its explanation is still to come
    void DisableCheckTutorial() { isCheckTutorial = false; }

    virtual bool IsDispPossible() = 0; // it has something to show now
    virtual void UpdateDisp() = 0;     // from the present tables
    virtual bool IsEventRaidBoss() = 0;
    COMPONENT(TitleInfoEventInfoComponent)
};
}
