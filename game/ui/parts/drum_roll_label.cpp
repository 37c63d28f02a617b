/*
 * Rolls a number on a row of digit drums. The counter runs a linear motion from the present value
 * to the new one; each step hands every drum its digit, and a drum that is still rolling ignores
 * it. The last step therefore sets all drums without asking whether they roll, which makes the
 * final number right whatever was skipped. The motion finds its two callbacks by their names as
 * text, so they must stay listed as callable under those names.
 */
#include "game/ui/parts/drum_roll_label.h"
#include "engine/scene/clip_player.h"
#include "engine/scene/motion.h"
#include "engine/view/label.h"
#include "game/ui/parts/own_look.h"

namespace game {
FIELDS(DigitRollLabel, nowlabel, nextlabel)
CALLABLE(DigitRollLabel, startChange, endChange, changeText, changeSpeed)
FIELDS(DrumRollLabel, diglabel, changetime)
CALLABLE(DrumRollLabel, updateValues, completeValues)

// ---- one digit
GameObject& DigitRollLabel::build() {
    auto& o = gameObject();
    takeLook(o, "CommonUI/DigitRoll");
    if (!o.get<ClipPlayer>()) {
        auto& player = o.add<ClipPlayer>();
        // The drum stands still until startChange plays the clip.
        player.playsAutomatically = false;
        player.addClip(Clip::load("CommonUI/DigitRollClip"));
    }
    return o;
}
void DigitRollLabel::wake() {
    // Takes over the text the label was built with, so a first request for that same digit does
    // not roll.
    if (nextlabel) nexttext = nextlabel->text();
}
void DigitRollLabel::startChange(const std::string& text) {
    auto player = get<ClipPlayer>();
    // While 4 rolls in, a 5 and a 6 are passed over; the next digit is taken once the clip has
    // ended.
    if (!player || player->isPlaying() || text == nexttext) return;
    nowlabel->text(nextlabel->text());
    nextlabel->text(text);
    player->stop();
    player->play();
    nexttext = text;
}
void DigitRollLabel::endChange(const std::string& text) {
    nowlabel->text(nextlabel->text());
    // The texts are set before the player is looked for, so the digit arrives even without a clip.
    nextlabel->text(text);
    auto player = get<ClipPlayer>();
    if (!player || !player->play()) return;
    // Puts the clip at its end and applies it at once, so the labels stand as after a finished
    // roll.
    player->current()->part(1);
    player->sample();
}
void DigitRollLabel::changeText(const std::string& text) {
    nowlabel->text(text);
    nextlabel->text(text);
}
void DigitRollLabel::changeSpeed(float speed) {
    auto player = get<ClipPlayer>();
    if (!player) return;
    for (auto& state : player->states()) state->speed = speed * 1.9f;
}
void DigitRollLabel::ChangeColor(Colour colour) {
    for (auto label : {nowlabel.get(), nextlabel.get()}) {
        if (label) label->colour(Colour(Vec3(colour), label->alpha()));
    }
}

// ---- the counter
std::string DrumRollLabel::digitOf(int32_t value, size_t place) const {
    // 42 gives "2", "4" and a blank for the places 0, 1 and 2, and 0 gives a single "0". A minus
    // sign takes a place of its own, and with three drums 1234 shows as 234.
    auto digits = std::to_string(value);
    return place < digits.size() ? digits.substr(digits.size() - 1 - place, 1) : " ";
}
void DrumRollLabel::changeParam(int32_t nextparam, bool, CompleteEventHandler callevent, float delay) {
    // An earlier roll would go on writing nowvalue beside the new one. The new roll starts from
    // wherever that one had got to.
    Motion::stop(gameObject(), Motion::Kind::Value);
    nextvalue = nextparam;
    callComplete.set(std::move(callevent));
    // The ones turn fastest: with three drums the factors are 3, 2 and 1, which changeSpeed makes
    // 5.7, 3.8 and 1.9.
    for (size_t i = 0; i < diglabel.size(); ++i) diglabel[i].changeSpeed(float(diglabel.size() - i));
    Motion::value(gameObject(), {{"from", nowvalue},
                                 {"to", nextparam},
                                 {"time", changetime},
                                 {"delay", delay},
                                 {"easetype", "Linear"},
                                 {"onupdate", "updateValues"},
                                 {"oncomplete", "completeValues"}});
}
void DrumRollLabel::SetLabelColor(Colour color) {
    for (size_t i = 0; i < diglabel.size(); ++i) diglabel[i].ChangeColor(color);
}
void DrumRollLabel::updateValues(int32_t value) {
    nowvalue = value;
    for (size_t i = 0; i < diglabel.size(); ++i) diglabel[i].startChange(digitOf(value, i));
}
void DrumRollLabel::completeValues() {
    for (size_t i = 0; i < diglabel.size(); ++i) diglabel[i].endChange(digitOf(nextvalue, i));
    // Set before the callbacks run, so one that starts another roll begins at the final number.
    nowvalue = nextvalue;
    callComplete.run();
}
void DrumRollLabel::ChangeParamNonAnimation(int32_t nextParam, bool isAllChange) {
    Motion::stop(gameObject(), Motion::Kind::Value);
    setParam(nextParam);
    for (size_t i = 0; i < diglabel.size(); ++i) {
        auto digit = digitOf(nextParam, i);
        // Either both labels get the digit, or the old digit moves to the leaving label as after a
        // roll. callComplete is not run in either case.
        isAllChange ? diglabel[i].changeText(digit) : diglabel[i].endChange(digit);
    }
}
}
