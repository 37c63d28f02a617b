/*
 * Two parts that only act when called. The first makes effect objects for a number and a chain,
 * and destroys the old one before each new one, so there is at most one of either. The second
 * needs setData before startAction, as that stores both places and the time; each slide then names
 * the method that follows, until the object destroys itself.
 */
#include "game/stage/cards/command_param_component.h"
#include "engine/scene/motion.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/battle/battle_command_data.h"
#include "game/common/format_text.h"

namespace game {
FIELDS(BattleCommandParamComponent, NumberTr, YakuTr)
CALLABLE(BattleCommandParamComponent, setInit, setNo, resetNo, setComboGuid, resetComboGuid)
FIELDS(BattleCutInComponent, sprite, label)
CALLABLE(BattleCutInComponent, setData, startAction, onStartComp, onEndComp)

void BattleCommandParamComponent::setInit() {
    resetNo();
    resetComboGuid();
}
void BattleCommandParamComponent::setNo(int32_t count) {
    resetNo();
    // Padded to two digits: 3 loads ef_command_03.
    numberobj = createObject(formatText("effect/ef_command_{0:00}", count), NumberTr);
}
void BattleCommandParamComponent::resetNo() { destroy(std::exchange(numberobj, nullptr).get()); }
void BattleCommandParamComponent::resetComboGuid() { destroy(std::exchange(yakuobj, nullptr).get()); }
void BattleCommandParamComponent::setComboGuid(int32_t index, Ref<BattleComboData> combo) {
    resetComboGuid();
    // A negative index turns into a huge size_t, so this check refuses it as well.
    if (!combo || size_t(index) >= combo->sameflg.size()) return;
    bool isOne = combo->samecount == 2 || combo->samecount == 3;
    std::string kind;
    // Without flash the card's own flag decides: a flagged card in a pair gets 2a, an unflagged
    // one nothing. With flash the third flag decides for whichever card is asked about: u2 or u3
    // if it is set, ua if not.
    if (!combo->flash)
        kind = combo->sameflg[size_t(index)] && isOne ? formatText("{0}a", combo->samecount) : "";
    else if (combo->sameflg[2])
        kind = isOne ? formatText("u{0}", combo->samecount) : "";
    else
        kind = "ua";
    if (!kind.empty()) yakuobj = createObject("effect/ef_cardcombo_" + kind, YakuTr);
}

void BattleCutInComponent::setData(int32_t, int32_t type, float startt_x, float startt_y, float startt_z, float endt_x,
                                   float endt_y, float endt_z, float time, std::string param) {
    startTr = {startt_x, startt_y, startt_z};
    endTr = {endt_x, endt_y, endt_z};
    totaltime = time;
    if (type == 1) sprite->gameObject().localScale({-1, 1, 1});
    if (label) label->text(param);
}
// The next step is called by name on this object, so that name must stay in the CALLABLE list.
void BattleCutInComponent::slide(Vec3 to, float delay, const char* then) {
    Motion::moveTo(gameObject(), {{"position", to},
                                  {"time", totaltime},
                                  {"delay", delay},
                                  {"oncomplete", then},
                                  {"oncompletetarget", &gameObject()}});
}
void BattleCutInComponent::startAction() { slide(endTr, 0, "onStartComp"); }
// The way back takes as long as the way in: a time of 0.5 makes 2 seconds in all, with the
// one-second stay.
void BattleCutInComponent::onStartComp() { slide(startTr, 1, "onEndComp"); }
void BattleCutInComponent::onEndComp() { destroy(&gameObject()); }
}
