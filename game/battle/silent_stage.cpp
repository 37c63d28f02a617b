/*
 * Answers each question the battle asks its stage by calling a replaceable function, then hands
 * control straight back to the rules, so nothing waits for a picture or a touch.
 */
#include "game/battle/silent_stage.h"
#include "game/battle/battle_logic.h"

namespace game {
FIELDS(SilentStage)

Ids SilentStage::firstCards(const Cards& cards) {
    std::vector<int32_t> places;
    // Devices come before the hand: with one at place 6 the result is 6, 0, 1; with none it is 0,
    // 1, 2.
    for (size_t i = 5; i < cards.size(); ++i) {
        if (cards[i]) places.push_back(int32_t(i));
    }
    for (int32_t i = 0; i < 5; ++i) places.push_back(i);
    places.resize(3);
    return Ids(std::move(places));
}
void SilentStage::playerTactics() {
    if (tactics)
        tactics(*this);
    else
        logic->endSelectSkillFaze();
}
void SilentStage::setCommandCard(const Cards& cards, int32_t maxCommand) {
    BattleStage::setCommandCard(cards, maxCommand);
    auto places = choose(cards);
    places ? handOverCards(places) : backTacticalMode();
}
void SilentStage::startContinue(bool isProgress) {
    if (!continues()) return answer("NG");
    data->procPlayerContinue(isProgress);
    data->SuccessContinue();
    answer("OK");
}
void SilentStage::perform(const Ref<BattleActionData>& record) {
    ++actions;
    if (watch) watch(*record);
    if (record->isTypeEnemySpellCutIn()) logic->StartEnemyCommandSpellEffect();
    // Reports the action as finished, so that the battle can go on.
    endActionData();
}
}
