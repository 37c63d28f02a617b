/*
 * Compares each widget event with the one trigger set and plays the sound when they match; Play
 * sounds without that check.
 */
#include "game/ui/list/ui_play_system_se.h"
#include "engine/view/pointer.h"
#include "game/sound/sound_manager.h"

namespace game {
FIELDS(UIPlaySystemSe, kind, trigger)
CALLABLE(UIPlaySystemSe, Play, OnClick, OnHover, OnPress, OnSelect)

void UIPlaySystemSe::Play() { SoundManager::playSystemSe(kind); }
void UIPlaySystemSe::OnClick() {
    if (isLive() && trigger == Trigger::OnClick) Play();
}
void UIPlaySystemSe::changed(bool on, Trigger whenOn, Trigger whenOff) {
    if (!isLive()) return;
    // A second true in a row is silent until a false has come between.
    if (trigger == whenOn && std::exchange(mIsOver, on) == on) return; // told again
    if (trigger == (on ? whenOn : whenOff)) Play();
}
void UIPlaySystemSe::OnHover(bool isOver) { changed(isOver, Trigger::OnMouseOver, Trigger::OnMouseOut); }
void UIPlaySystemSe::OnPress(bool isPressed) { changed(isPressed, Trigger::OnPress, Trigger::OnRelease); }
void UIPlaySystemSe::OnSelect(bool isSelected) {
    // Losing the selection counts as leaving with any scheme, gaining it only with the controller.
    if (!isSelected || Pointer::scheme() == Pointer::Scheme::Controller) OnHover(isSelected);
}
}
