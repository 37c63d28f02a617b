/*
 * Switches small marks on icons on and off and makes the flashing ones pulse. A flashing mark
 * enters itself in the manager's normal or fast list when turned on and leaves it on Clear(). Each
 * update the manager advances one clock, derives an alpha for each pace and passes it to the marks
 * in that list. Shining marks have no part in this: they only show or hide their widget.
 */
#include "game/ui/list/flashing_icon.h"
#include "engine/view/sprite.h"
#include "game/ui/list/switch_parameter_display.h"
#include <algorithm>
#include <ranges>

namespace game {
FIELDS(FlashingIconComponent, widget)
CALLABLE(FlashingIconComponent, (Set), (Set, bool), (SetFast), (SetFast, bool), Clear)
FIELDS(FlashingIconManager)
FIELDS(ShiningIconComponent, widget)
CALLABLE(ShiningIconComponent, (Set), (Set, bool), Clear)
FIELDS(ShiningIconManager, shiningIconAtlas)

static Widget* widgetOf(Component& mark) {
    auto own = mark.get<Widget>();
    return own ? own : &mark.gameObject().add<Sprite>();
}

// ---- blinking
GameObject& FlashingIconComponent::build() {
    if (!widget) widget = widgetOf(*this);
    return gameObject();
}
void FlashingIconComponent::wake() { // it may have been set while it was hidden
    // A mark set before it wakes must stay visible, so only an unset one is hidden.
    if (widget && !isSet) widget->isEnabled(false);
}
void FlashingIconComponent::turnOn(bool isFast) {
    // A mark that is on and visible keeps its pace: changing from Set() to SetFast() takes a
    // Clear() in between.
    if (!widget || (isSet && widget->isEnabled())) return;
    isSet = true;
    widget->isEnabled(true);
    if (auto manager = FlashingIconManager::Instance()) manager->AddIcon(this, isFast);
}
void FlashingIconComponent::Clear() {
    if (!std::exchange(isSet, false)) {
        if (widget) widget->isEnabled(false);
        return;
    }
    if (widget) widget->isEnabled(false);
    if (auto manager = FlashingIconManager::getInstance()) manager->RemoveIcon(this);
}
bool FlashingIconComponent::UpdateIcon(float alpha) {
    if (!widget) return false;
    widget->alpha(alpha);
    return true;
}

void FlashingIconManager::Reboot() {
    dispTime = 0;
    normalList.clear();
    fastList.clear();
}
void FlashingIconManager::AddIcon(FlashingIconComponent* icon, bool isFast) {
    if (!icon) return;
    // Removing it first keeps an icon in one list at most, and only once there.
    RemoveIcon(icon);
    (isFast ? fastList : normalList).emplace_back(icon);
}
void FlashingIconManager::RemoveIcon(const FlashingIconComponent* icon) {
    for (auto list : {&normalList, &fastList}) std::erase_if(*list, [=](auto& each) { return each.get() == icon; });
}
float FlashingIconManager::pulse(double time, float cycle) {
    // With a cycle of 0.5, time 0.75 gives part 1.5 and so an alpha of 0.5 on the way down. The
    // remainder is taken in double, so the pulse stays smooth as the time grows.
    auto part = float(std::fmod(time, 2.0 * double(cycle))) / cycle;
    return part <= 1 ? part : 2 - part;
}
void FlashingIconManager::show(Icons& icons, float alpha) {
    // Marks that are gone or have lost their widget drop out here.
    std::erase_if(icons, [=](auto& icon) { return !icon || !icon->UpdateIcon(alpha); });
}
void FlashingIconManager::update() {
    dispTime += world().clock.realDelta;
    fastAlpha = pulse(dispTime, FAST_CYCLE_TIME);
    normalAlpha = pulse(dispTime, NORMAL_CYCLE_TIME);
    show(fastList, fastAlpha);
    show(normalList, normalAlpha);
    SwitchParameterDisplayManager::UpdateManager();
}

// ---- shining
GameObject& ShiningIconComponent::build() {
    if (!widget) widget = widgetOf(*this);
    return gameObject();
}
void ShiningIconComponent::wake() {
    if (widget && !isSet) widget->isEnabled(false);
}
void ShiningIconComponent::Set() {
    isSet = true;
    if (widget) widget->isEnabled(true);
}
void ShiningIconComponent::Set(const std::string& spriteName) {
    Set();
    // The widget may be of another kind; it is then shown, but its picture is left alone.
    auto sprite = dynamic_cast<Sprite*>(widget.get());
    if (!sprite) return;
    sprite->spriteName(spriteName);
    if (!spriteName.empty()) sprite->makePixelPerfect();
}
void ShiningIconComponent::Clear() {
    isSet = false;
    if (widget) widget->isEnabled(false);
}
}
