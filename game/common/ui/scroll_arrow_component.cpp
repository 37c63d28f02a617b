/*
 * Bobs an arrow with a ping-pong tween from its own place towards its direction, and fades its
 * widget to a target. Arrows register in a shared list on waking; one that is enabled copies the
 * phase of another live one from there.
 */
#include "game/common/ui/scroll_arrow_component.h"
#include "game/common/ui/fade_towards.h"

namespace game {
FIELDS(ScrollArrowComponent, directionType, moveRange, moveTime)
CALLABLE(ScrollArrowComponent, SetDisp)

static Vec3 way(ScrollArrowComponent::DirectionType direction) {
    switch (direction) {
    case ScrollArrowComponent::DirectionType::Left: return {-1, 0, 0};
    case ScrollArrowComponent::DirectionType::Right: return {1, 0, 0};
    case ScrollArrowComponent::DirectionType::Top: return {0, 1, 0};
    case ScrollArrowComponent::DirectionType::Bottom: return {0, -1, 0};
    }
    // For a number outside the enumeration: the arrow stays where it is.
    return {};
}
void ScrollArrowComponent::wake() {
    _arrowList.push_back(this);
    auto tween = get<PositionTween>();
    // A tween already on the object keeps its style; its duration and both ends are set below.
    if (!tween) {
        tween = &gameObject().add<PositionTween>();
        tween->style = Tween::Style::PingPong;
    }
    tween->duration = moveTime;
    tween->from = gameObject().localPosition();
    // Left from x 100 with a range of 20 ends at 80.
    tween->to = tween->from + way(directionType) * float(moveRange);
    tween->play();
}
// The list holds bare pointers, so a destroyed arrow has to leave it.
void ScrollArrowComponent::destroyed() { std::erase(_arrowList, this); }

void ScrollArrowComponent::enable() {
    auto other = std::ranges::find_if(_arrowList, [this](auto arrow) { return arrow != this && arrow->isLive(); });
    if (other == _arrowList.end()) return;
    auto own = get<PositionTween>(), seen = (*other)->get<PositionTween>();
    if (!own || !seen) return;
    own->factor(seen->factor());
    // The factor alone doesn't tell whether the arrow is going out or coming back.
    own->adopt(*seen); // also which way it goes
}
void ScrollArrowComponent::SetDisp(bool is_disp, bool is_force) {
    mTgtAlp = is_disp ? 1 : 0;
    auto widget = get<Widget>();
    if (is_force && widget) widget->alpha(*mTgtAlp);
}
void ScrollArrowComponent::update() {
    auto widget = get<Widget>();
    if (widget && mTgtAlp) fadeTowards(*widget, *mTgtAlp, TGT_ALP_SPD_RATE);
}
}
