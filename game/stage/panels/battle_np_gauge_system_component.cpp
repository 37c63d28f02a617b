/*
 * Draws one charge value over several bars and a number. setNowParam draws it at once, changeParam
 * rolls there from the value last drawn, and both end in updateNpGauge. The line count and maximum
 * must be set before, because with a maximum of 0 nothing is drawn.
 */
#include "game/stage/panels/battle_np_gauge_system_component.h"
#include "engine/scene/motion.h"
#include "engine/view/bars.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/sound/sound_manager.h"

namespace game {
FIELDS(BattleNpGaugeSystemComponent, sliderlist, fullGauge, overGauge, label, frameSprite, isPercent)
CALLABLE(BattleNpGaugeSystemComponent, updateNpGauge)

void BattleNpGaugeSystemComponent::InitSliderValue() {
    isNew_ = true;
    // The layout's values are taken only once, before anything is drawn; later calls restore
    // these, not the last charge.
    if (sliderDefaultValue.empty())
        for (size_t i = 0; i < sliderlist.size(); ++i) sliderDefaultValue.push_back(sliderlist[i].value());
    for (size_t i = 0; i < sliderlist.size(); ++i) sliderlist[i].value(sliderDefaultValue[i]);
}
void BattleNpGaugeSystemComponent::resetSlider() {
    // A roll still running would write over the zeros at its next step.
    Motion::stop(gameObject());
    for (size_t i = 0; i < sliderlist.size(); ++i) sliderlist[i].value(0);
    for (auto gauge : {fullGauge.get(), overGauge.get()})
        if (gauge) gauge->gameObject().isActive(false);
}
void BattleNpGaugeSystemComponent::setUseNp(bool flg) {
    Colour colour = flg ? Colour(1) : Colour(0.5f, 0.5f, 0.5f, 1);
    if (frameSprite) frameSprite->colour(colour);
    label->colour(colour);
}
void BattleNpGaugeSystemComponent::setNowParam(int32_t param) {
    // Drawing here would make a roll to the same value jump to its end.
    if (param == nowparam && Motion::isRunning(gameObject())) return; // it is on its way there
    Motion::stop(gameObject());
    nowparam = param;
    if (maxparam != 0) updateNpGauge(param);
}
void BattleNpGaugeSystemComponent::changeParam(int32_t param) {
    Motion::stop(gameObject());
    // With nothing to roll, this draws directly; the motion is already stopped, so it isn't taken
    // for one on its way.
    if (param == prevparam || maxparam == 0) return setNowParam(param);
    nowparam = param;
    Motion::value(
        gameObject(),
        {{"from", prevparam}, {"to", param}, {"time", 0.3}, {"easetype", "Linear"}, {"onupdate", "updateNpGauge"}});
}
void BattleNpGaugeSystemComponent::updateNpGauge(int32_t now) {
    // The share of one line. With 30000 over 3 lines it is 10000, so 15000 fills the bars to 1,
    // 0.5 and 0.
    float line = float(maxparam / std::max(lineCount, 1));
    if (line <= 0) return;
    for (size_t i = 0; i < sliderlist.size(); ++i) {
        float value = std::clamp(float(now) / line - float(i), 0.0f, 1.0f);
        // Sounds only when a bar passes from below full to full, and not on the first drawing.
        if (value >= 1 && sliderlist[i].value() < 1 && !isNew_) SoundManager::playSe("Battle", "ba16");
        sliderlist[i].value(value);
    }
    if (fullGauge) fullGauge->gameObject().isActive(now >= maxparam);
    if (overGauge) overGauge->gameObject().isActive(sliderlist.size() > 0 && sliderlist[0].value() >= 1);
    // Noted at each step, so a roll that is cut short is followed by one from the value on screen.
    prevparam = now;
    isNew_ = false;
    // Multiplied in 64 bits so that large charges don't overflow. With 3 lines, 15000 of 30000
    // gives 150.
    auto number = std::to_string(isPercent ? int64_t(lineCount) * 100 * now / maxparam : now);
    // Padded to three characters, so 50 becomes " 50%"; the min keeps the unsigned subtraction
    // from wrapping for longer numbers.
    label->text(isPercent ? std::string(3 - std::min<size_t>(number.size(), 3), ' ') + number + "%" : number);
}
}
