#include "game/header/event_point_gauge_effect.h"
#include "game/header/event_help.h"

namespace game {
FIELDS(EventPointGaugeEffectAction)
CALLABLE(EventPointGaugeEffectAction, OnPlayGaugeBarAnime)
FIELDS(EventPointGaugeChangeEffectAction)
CALLABLE(EventPointGaugeChangeEffectAction, OnChangeGauge)

void EventPointGaugeEffectAction::OnPlayGaugeBarAnime() { callIf(std::exchange(gaugeStartAction, nullptr)); }

void EventPointGaugeChangeEffectAction::Setup(Action gaugeChangeAct, Action endAct) {
    gaugeChangeAction = std::move(gaugeChangeAct);
    endAction = std::move(endAct);
}
void EventPointGaugeChangeEffectAction::OnChangeGauge() { callIf(std::exchange(gaugeChangeAction, nullptr)); }
bool EventPointGaugeChangeEffectAction::IsEnd() const { return !isClipPlaying(&gameObject()); }
void EventPointGaugeChangeEffectAction::update() {
    if (!endAction || !IsEnd()) return;
    OnChangeGauge(); // also when the clip didn't say so
    callIf(std::exchange(endAction, nullptr));
}
}
