/*
 * A menu that destroys itself once real time has passed a moment which new taps push back.
 */
#include "game/boot/rested_finger.h"
#include "engine/view/input.h"
#include "game/ui/common/common_ui.h"

namespace game {
FIELDS(RestedFinger)

static constexpr double Reading = 1, Rest = 0.6, Longest = 10; // seconds: to read, after each tap, of it all

void RestedFinger::await() {
    if (auto ui = CommonUI::Instance()) ui->CreateMenu("RestedFinger");
}
void RestedFinger::wake() {
    since = world().clock.realTime;
    listensAt = since + Reading;
}
void RestedFinger::update() {
    double now = world().clock.realTime;
    // A tap after 0.7 seconds moves the end from 1 to 1.3; steady tapping cannot move it beyond
    // 10.
    for (auto& touch : Input::touches())
        if (touch.phase == Input::Phase::Began) listensAt = std::max(listensAt, now + Rest);
    if (now > std::min(listensAt, since + Longest)) destroy(&gameObject());
}
}
