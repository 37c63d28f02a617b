/*
 * Tells the state machine about one kind of pointer event; losing the selection counts as a
 * mouse-out only with a controller, and re-enabling reports the hover state anew.
 */
#include "game/effect/send_event_to_fsm.h"
#include "engine/view/pointer.h"

namespace game {
FIELDS(SendEventToFsm, targetFSM, sendEvent, trigger)
CALLABLE(SendEventToFsm, Send, OnHover, OnPress, OnSelect, OnClick, OnDoubleClick)

void SendEventToFsm::Send() {
    if (targetFSM) targetFSM->send(sendEvent);
}
void SendEventToFsm::OnSelect(bool isSelected) {
    if (!isSelected || Pointer::scheme() == Pointer::Scheme::Controller) OnHover(isSelected);
}
void SendEventToFsm::enable() {
    if (mStarted) OnHover(Pointer::isHighlighted(gameObject()));
}
}
