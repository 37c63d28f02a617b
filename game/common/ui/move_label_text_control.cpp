/*
 * Moves a label by the width of its text, in a loop, if that text is wider than the panel. The
 * place where the label stood is kept at the start of a run and given back before the next one.
 */
#include "game/common/ui/move_label_text_control.h"
#include "engine/scene/motion.h"
#include "engine/view/label.h"
#include "engine/view/panel.h"

namespace game {
FIELDS(MoveLabelTextControl)
CALLABLE(MoveLabelTextControl, setMoveTextOver, onMoveComplete)

void MoveLabelTextControl::onMoveComplete() {
    if (targetLb) targetLb->gameObject().localPosition(lbStartPosition);
}
void MoveLabelTextControl::setMoveTextOver(Panel* panel, Label* label) {
    if (targetLb && Motion::isRunning(targetLb->gameObject(), Motion::Kind::Move)) {
        Motion::stop(targetLb->gameObject(), Motion::Kind::Move);
        // Must come before the new label and place are taken: otherwise a label caught halfway
        // would have that spot as its start.
        onMoveComplete();
    }
    targetLb = label;
    if (!panel || !label) return;
    lbStartPosition = label->gameObject().localPosition();
    auto width = label->textWidth(label->text());
    if (panel->width() >= width) return;
    label->overflow(Overflow::Free);
    // From x 5 with a text 300 wide, a round ends at -295.
    Motion::moveTo(label->gameObject(), {{"x", lbStartPosition.x - width},
                                         {"islocal", true},
                                         {"time", MOVE_TIME},
                                         {"delay", WAIT_TIME},
                                         {"easetype", "Linear"},
                                         {"looptype", "loop"},
                                         {"oncomplete", "onMoveComplete"},
                                         {"oncompletetarget", this}});
}
}
