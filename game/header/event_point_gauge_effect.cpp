/*
 * Turns calls from animation clips into callbacks that run once. For a change of stage it also
 * watches each frame for the clip's end, so that the gauge has changed before the end is told.
 */
#include "game/header/event_point_gauge_effect.h"
#include "game/header/event_help.h"

namespace game {
FIELDS(EventPointGaugeEffectAction)
CALLABLE(EventPointGaugeEffectAction, OnPlayGaugeBarAnime)
FIELDS(EventPointGaugeChangeEffectAction)
CALLABLE(EventPointGaugeChangeEffectAction, OnChangeGauge)

void EventPointGaugeEffectAction::OnPlayGaugeBarAnime() { callOnce(gaugeStartAction); }

void EventPointGaugeChangeEffectAction::Setup(Callback gaugeChangeAct, Callback endAct) {
    gaugeChangeAction = std::move(gaugeChangeAct);
    endAction = std::move(endAct);
}
void EventPointGaugeChangeEffectAction::OnChangeGauge() { callOnce(gaugeChangeAction); }
bool EventPointGaugeChangeEffectAction::IsEnd() const { return !isClipPlaying(&gameObject()); }
void EventPointGaugeChangeEffectAction::update() {
    // The end action is also the sign that an effect is under way: without one, nothing is
    // watched.
    if (!endAction || !IsEnd()) return;
    OnChangeGauge(); // also when the clip didn't say so
    callOnce(endAction);
}
}
