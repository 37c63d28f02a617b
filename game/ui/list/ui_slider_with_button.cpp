/*
 * Keeps a whole number from 1 to a maximum in step with a slider value from 0 to 1. A button tap
 * goes through step, which notes the direction and moves the value; whoever hears of the move
 * calls sliderValueChange, which uses that note once or, after a drag, rounds the value. Grey mode
 * shuts out buttons, presses and drags alike. Before init the maximum is 1 and the buttons move
 * nothing.
 */
#include "game/ui/list/ui_slider_with_button.h"
#include "engine/view/label.h"
#include "engine/view/pointer.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/localization_manager.h"
#include "game/sound/sound_manager.h"
#include "game/ui/parts/own_look.h"
#include "game/ui/parts/ui_common_button.h"

namespace game {
FIELDS(UISliderWithButton, plusButton, minusButton, minValue, maxValue, minLabel, maxLabel)
CALLABLE(UISliderWithButton, OnClickPlusButton, OnClickMinusButton)

GameObject& UISliderWithButton::build() {
    takeLook(gameObject(), "CommonUI/SliderWithButton");
    return Slider::build();
}

static void write(const Ptr<Label>& label, std::string text) {
    if (label) label->text(std::move(text));
}
void UISliderWithButton::init(int32_t maximum) {
    write(minLabel, text("SHOP_BULK_WINDOW_MIN_LABEL"));
    write(maxLabel, text("SHOP_BULK_WINDOW_MAX_LABEL"));
    minStep = nowStep = 1;
    maxStep = maximum;
    numberOfSteps(maximum);
    value(0);
    // A direction left unread would otherwise be added to the next number.
    valueChange = ValueNone;
    write(minValue, "1");
    write(maxValue, LocalizationManager::GetNumberFormat(maximum));
    forceUpdate();
}
void UISliderWithButton::step(Change direction) {
    if (!isTouchEnable) return SoundManager::playSystemSe(SystemSeKind::WARNING);
    if (nowStep == (direction == ValuePlus ? maxStep : minStep)) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    // Noted before the value moves, because the listeners told of the move read it.
    valueChange = direction;
    // With a maximum of 5 one step is 1/4. A maximum of 1 has returned above, so the divisor is
    // not 0 then.
    value(value() + float(direction) / float(maxStep - 1));
}
int32_t UISliderWithButton::sliderValueChange() {
    auto change = std::exchange(valueChange, ValueNone);
    // After a button the number moves by exactly one, free of rounding; otherwise 0.5 between 1
    // and 5 gives 1 + 0.5 * 4 = 3.
    if (change != ValueNone)
        nowStep = std::clamp(nowStep + change, minStep, std::max(minStep, maxStep));
    else if (value() >= BalanceConfig::FloatAfterDecimalPointMax)
        nowStep = maxStep;
    else
        nowStep = int32_t(std::nearbyint(float(minStep) + value() * float(maxStep - minStep)));
    return nowStep;
}

void UISliderWithButton::setMode(bool isNormal) {
    constexpr float seconds = 0.5f;
    isTouchEnable = isNormal;
    Colour colour = isNormal ? Colour(1) : Colour(0.5f, 0.5f, 0.5f, 1);
    for (auto button : {plusButton.get(), minusButton.get()}) {
        if (!button) continue;
        button->SetState(isNormal ? Button::State::Normal : Button::State::Disabled, true);
        tintTo(button->gameObject(), colour, seconds);
    }
    for (auto label : {minValue.get(), maxValue.get(), minLabel.get(), maxLabel.get()}) {
        if (label) tintTo(label->gameObject(), colour, seconds);
    }
    for (auto part : {background ? &background->gameObject() : nullptr,
                      foreground ? &foreground->gameObject() : nullptr, thumb.get()}) {
        if (!part) continue;
        tintTo(*part, colour, seconds);
        // OnPress does nothing once touch is off, so a thumb enlarged by a press would stay large
        // without this.
        part->localScale(Vec3(1));
    }
}

void UISliderWithButton::OnPress(bool isPressed) {
    if (!isTouchEnable || Pointer::scheme() == Pointer::Scheme::Controller) return;
    if (thumb && Pointer::current().pressed == thumb) { // it is easier to see under a finger
        float size = isPressed ? 2 : 1;
        thumb->localScale({size, size, 1});
        if (background) background->gameObject().localScale({1, size, 1});
        if (foreground) foreground->gameObject().localScale({1, size, 1});
    }
    Slider::OnPress(isPressed);
}
void UISliderWithButton::OnDrag(Vec2 delta) {
    if (isTouchEnable) Slider::OnDrag(delta);
}
}
