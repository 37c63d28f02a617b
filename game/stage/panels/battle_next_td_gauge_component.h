#pragma once
// A row of pips that counts the turns until a treasure device is ready: one for each turn, all lit and blinking then.
#include "game/common/base_mono_behaviour.h"

namespace game {
class BattleNextTDgaugeComponent : public BaseMonoBehaviour {
public:
    Wired<GameObject> gaugeFrontRoot, gaugeBackRoot; // the first one may blink: it has a widget and an AlphaTween
    Ptr<GameObject> gaugeIcon, gaugebackIcon;        // one pip of each
    float width = 13;                                // from pip to pip
    int32_t room = 11;                               // for so many; more are smaller

    void setInitGauge(int32_t now, int32_t max, bool isSealed); // `now`: turns still to wait
    void setValue(int32_t turns);
    void setHide();
    void changeGauge(int32_t index, int32_t type); // 2 ready, 1 filled, else empty
    void wake() override;
    COMPONENT(BattleNextTDgaugeComponent)

private:
    std::vector<Ptr<GameObject>> gaugeList, gaugebackList;
};
}
