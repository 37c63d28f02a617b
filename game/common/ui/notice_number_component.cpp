/*
 * Shows a count on a badge and eases the badge's alpha: the setters choose a target, and update()
 * takes one step towards it each frame.
 */
#include "game/common/ui/notice_number_component.h"
#include "engine/view/sprite.h"
#include "game/common/ui/fade_towards.h"

namespace game {
FIELDS(NoticeNumberComponent, numberLabel)
CALLABLE(NoticeNumberComponent, SetNumber, SetDisp, SetDispForce)

void NoticeNumberComponent::SetNumber(int32_t number) {
    mNumber = number;
    gameObject().isActive(number > 0);
    // Just the text is capped: 1000 reads "999+", while mNumber keeps 1000.
    numberLabel->text(std::to_string(std::min(number, DISP_NUMBER_MAX)) + (number > DISP_NUMBER_MAX ? "+" : ""));
}
void NoticeNumberComponent::SetDispForce(bool is_disp) {
    // Sets the target too, or update() would fade back to the old one.
    SetDisp(is_disp);
    if (auto widget = get<Widget>()) widget->alpha(mTgtAlpha);
}
Sprite* NoticeNumberComponent::GetNumberBg() const { return get<Sprite>(); }
void NoticeNumberComponent::update() {
    if (auto widget = get<Widget>()) fadeTowards(*widget, mTgtAlpha, ALPHA_SPEED_RATE);
}
}
