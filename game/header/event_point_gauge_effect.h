#pragma once
// What the effects over an event's gauge tell from their clips: when the bar begins to move, and when a new stage
// shows.
#include "game/common/base_mono_behaviour.h"

namespace game {
class EventPointGaugeEffectAction : public BaseMonoBehaviour {
public:
    void Setup(Callback gaugeStartAct) { gaugeStartAction = std::move(gaugeStartAct); }
    void OnPlayGaugeBarAnime(); // its clip calls it; only the first time counts
    COMPONENT(EventPointGaugeEffectAction)

private:
    Callback gaugeStartAction;
};

class EventPointGaugeChangeEffectAction : public BaseMonoBehaviour {
public:
    void Setup(Callback gaugeChangeAct, Callback endAct);
    void OnChangeGauge(); // its clip calls it; only the first time counts
    bool IsEnd() const;
    void update() override;
    COMPONENT(EventPointGaugeChangeEffectAction)

private:
    Callback gaugeChangeAction, endAction;
};
}
