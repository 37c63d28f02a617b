/*
 * Hands what an actor's record does over to BattleHits, as hits with numbers or as heals and
 * buffs. The damage steps act once and share show(), which fills in what the graph has left unset.
 * ShowBuff starts everything on entry and then waits for the voices. ShowAll fetches its list of
 * functions on entry and walks through it by a timer; ShowAllEx keeps that walk and replaces only
 * the list and what is shown at each turn.
 */
#include "game/stage/actions/show_actions.h"
#include "engine/core/world.h"
#include "game/common/helpers/basic_helper.h"
#include "game/stage/director/battle_performance.h"
#include "game/stage/effects/battle_effect_utility.h"
#include "game/stage/panels/battle_performance_master.h"
#include "game/stage/panels/battle_performance_status.h"
#include "game/stage/panels/master_buff_effect.h"

namespace game {
FIELDS(ShowDamage, actObject, nomalEffectId, criticalEffectId, attachNodename, functionIndex, startValue, countValue)
FIELDS(ShowDamageMultiple, changeMultipleEffectId, changeMultipleCriticalEffectId)
FIELDS(ShowBuff, actObject, functionIndex)
FIELDS(ShowAll, actObject, time)
FIELDS(ShowAllEx)

static int32_t valueOr(const Bound<int32_t>& field, int32_t otherwise) {
    // Asks whether the field is set, not whether it is 0: function 0 stays 0 and doesn't turn into
    // -1, which stands for all functions.
    return field.isSet() ? field.get() : otherwise;
}

void ShowDamage::act() { show({}, {}); }
void ShowDamage::show(const std::vector<int32_t>& effects, const std::vector<int32_t>& criticalEffects) {
    auto director = StageAction::directorOf(actObject.get());
    if (!director) return;
    director->get<BattleHits>()->ShowDamage(actObject.get(), {.nomalEffectId = valueOr(nomalEffectId, -1),
                                                              .criticalEffectId = valueOr(criticalEffectId, -1),
                                                              .attachNodename = attachNodename.get(),
                                                              .functionIndex = valueOr(functionIndex, -1),
                                                              .startValue = startValue.get(),
                                                              .countValue = valueOr(countValue, 1),
                                                              .changeMultipleEffectId = effects,
                                                              .changeMultipleCriticalEffectId = criticalEffects});
}
static std::vector<int32_t> numbersOf(const std::string& text) {
    auto found = BasicHelper::Convert2IntArray(text, ',');
    // "12,15" becomes {12, 15}. An empty text must give an empty list, the same that a plain
    // ShowDamage passes, whatever the conversion makes of it.
    return text.empty() ? std::vector<int32_t>() : std::vector<int32_t>(found.begin(), found.end());
}
void ShowDamageMultiple::act() { show(numbersOf(changeMultipleEffectId), numbersOf(changeMultipleCriticalEffectId)); }

void ShowBuff::enter() {
    auto director = StageAction::directorOf(actObject.get());
    if (director)
        director->get<BattleHits>()->ShowAll(
            actObject.get(), {.kind = BattleHits::Kind::BUFFS, .functionIndex = valueOr(functionIndex, -1)});
    // Without a director, or when there is no voice to wait for, this ends the step within its
    // entry.
    update();
}
void ShowBuff::update() {
    auto director = StageAction::directorOf(actObject.get());
    if (!director || director->isAnyVoiceFinish()) finish();
}

// ---- all functions
static bool isMasterShown(BattlePerformance& director) { // a buff of his own
    return director.statusPerf->masterPerf->get<MasterBuffEffect>()->IsMasterBuffEffectPlaying();
}
void ShowAll::enter() {
    auto director = StageAction::directorOf(actObject.get());
    // The list is taken once, on entry. Without a director it is empty, and the update below then
    // ends the step.
    funcIndexList = director ? getFunctionList(*director) : Ids::empty();
    index = 0;
    // With 2 seconds and four functions each gets 0.5. An empty list gets 0, which avoids a
    // division by zero.
    timer = basetimer = funcIndexList.isEmpty() ? 0 : time.get() / float(funcIndexList.size());
    // The first function is shown at once, so the timer already measures the wait before the
    // second.
    if (director && !funcIndexList.isEmpty())
        showData(funcIndexList[index++], *director);
    else
        update();
}
void ShowAll::update() {
    auto director = StageAction::directorOf(actObject.get());
    if (!director) return finish();
    timer -= float(world().clock.delta);
    if (timer > 0) return;
    if (index < funcIndexList.size()) {
        // The timer starts afresh and at most one function is shown per update. A slow frame thus
        // delays the later ones instead of showing several together.
        timer = basetimer;
        showData(funcIndexList[index++], *director);
    } else if (director->isAnyVoiceFinish() && !isMasterShown(*director)) {
        // Reached only after the last function has had its own share of the time as well, and then
        // not before the voices and the master's effect are over.
        finish();
    }
}
Ids ShowAll::getFunctionList(BattlePerformance& performance) { return performance.getFunctionList(actObject.get()); }
void ShowAll::showData(int32_t funcIndex, BattlePerformance& performance) {
    // Carries the length of one function's share to the effects. It lives on the stack and is
    // passed by address, so it is valid only during this call.
    DisplayEffectInheritData inherit(basetimer);
    performance.get<BattleHits>()->ShowAll(actObject.get(), {.functionIndex = funcIndex, .inherit = &inherit});
}

Ids ShowAllEx::getFunctionList(BattlePerformance& performance) {
    return performance.getFunctionListEx(actObject.get());
}
void ShowAllEx::showData(int32_t funcIndex, BattlePerformance& performance) {
    // Heals and buffs go first, through the base, and the damage of the same function follows in
    // the same turn.
    ShowAll::showData(funcIndex, performance);
    auto record = performance.recordOf(actObject.get());
    auto damages =
        record ? record->getDamageList(funcIndex) : BattleActionData::Entries<BattleActionData::DamageData>::empty();
    // The first entry's effect serves for all hits of the function, ordinary and critical alike.
    // Without entries it is -1, the value that ShowDamage passes for an unset effect.
    int32_t effect = damages.isEmpty() ? -1 : damages[0]->damageValueEffectId;
    performance.get<BattleHits>()->ShowDamage(
        actObject.get(), {.nomalEffectId = effect,
                          .criticalEffectId = effect,
                          .attachNodename = BattleEffectUtility::getNodeNameFromEffectEntity(effect),
                          .functionIndex = funcIndex});
}
}
