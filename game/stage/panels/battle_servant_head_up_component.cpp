/*
 * Keeps the marks over one combatant in step with the phase of battle and the player's aim.
 * setMode and setData both end in updateView, which shows the whole only in TAC or COMMAND and for
 * somebody alive; setTargetMark picks between the two marks.
 */
#include "game/stage/panels/battle_servant_head_up_component.h"
#include "engine/scene/tween.h"

namespace game {
FIELDS(BattleServantHeadUpComponent, rootObject, targetRoot, targetMark, lockTargetMark)

void BattleServantHeadUpComponent::setData(In<BattleServantData> combatant) {
    data_ = combatant;
    for (auto mark : {targetMark.get(), lockTargetMark.get()})
        if (mark) mark->isActive(false);
    updateView();
}
void BattleServantHeadUpComponent::updateView() {
    bool isShown = mode == MODE::TAC || mode == MODE::COMMAND;
    rootObject->isActive(isShown && data_ && data_->isAlive());
}
void BattleServantHeadUpComponent::setMode(MODE next) {
    mode = next;
    // WAVE_START leaves the root as the mode before had it.
    if (mode != MODE::WAVE_START) setTargetRoot(mode != MODE::ACTION);
    updateView();
}
void BattleServantHeadUpComponent::setTargetRoot(bool flg) {
    if (targetRoot) targetRoot->isActive(flg);
}
void BattleServantHeadUpComponent::setTargetMark(int32_t uniqueId, const Ids& taunting) {
    if (!data_ || !targetMark) return;
    bool isTaunting = std::ranges::count(taunting, data_->uniqueId) && (data_->isAlive() || data_->isGuts());
    // Taunting takes precedence: who draws the attacks loses the plain mark even when aimed at.
    targetMark->isActive(data_->uniqueId == uniqueId && !isTaunting);
    if (lockTargetMark) lockTargetMark->isActive(isTaunting);
    alphaOf(*targetMark, taunting.isEmpty() ? 1 : 0.5f); // dimmed while others draw the attacks away from him
}
}
