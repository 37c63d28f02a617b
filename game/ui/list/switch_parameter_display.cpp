/*
 * Runs one clock for a list of icons, through shown, fading out and fading in. Each frame
 * UpdateManager adds the real time passed, works out the common alpha and hands it on through ask,
 * which drops whoever answers false. The count rises between the two fades, so values change while
 * alpha is 0.
 */
#include "game/ui/list/switch_parameter_display.h"
#include <algorithm>
#include <ranges>

namespace game {
FIELDS(SwitchParameterDisplayComponent)

void SwitchParameterDisplayManager::AddComponent(SwitchParameterDisplayComponent* component) {
    if (component &&
        std::ranges::find(componentList, component, &Ptr<SwitchParameterDisplayComponent>::get) == componentList.end())
        componentList.emplace_back(component);
}
void SwitchParameterDisplayManager::RemoveComponent(const SwitchParameterDisplayComponent* component) {
    std::erase_if(componentList, [=](auto& each) { return each.get() == component; });
}
void SwitchParameterDisplayManager::Reset() {
    count = 0;
    state = State::DISP;
    dispTime = 0;
}
void SwitchParameterDisplayManager::Reboot() {
    componentList.clear();
    Reset();
}
template<class F> void SwitchParameterDisplayManager::ask(F question) {
    auto asked = componentList; // an icon may join or leave while it answers
    for (auto& each : std::views::reverse(asked)) {
        // Removal works on componentList and not on the copy walked here, so the loop stays valid.
        if (!each || !question(*each)) RemoveComponent(each);
    }
}
void SwitchParameterDisplayManager::UpdateManager() {
    float before = dispTime;
    dispTime += float(world().clock.realDelta);
    alpha = 1;
    if (state == State::DISP) {
        if (dispTime >= DISP_TIME) {
            dispTime = 0;
            state = State::FADE_OUT;
        }
        if (before == 0 && count == 0) ask([](auto& icon) { return icon.ParameterChange(0); });
    } else if (dispTime < FADE_TIME) {
        // 0.125 s into a fade is 0.25 coming in and, turned round, 0.75 going out.
        alpha = dispTime / FADE_TIME;
        if (state == State::FADE_OUT) alpha = 1 - alpha;
    } else {
        dispTime = 0;
        bool isOut = state == State::FADE_OUT;
        state = isOut ? State::FADE_IN : State::DISP;
        if (isOut) {
            alpha = 0;
            ++count;
            ask([](auto& icon) { return icon.ParameterChange(count); });
        }
    }
    ask([](auto& icon) { return icon.UpdateAlpha(alpha); });
}
}
