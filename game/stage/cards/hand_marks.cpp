/*
 * Carries the state of the battle over to the cards in the hand: arrows, buff icons, fixed cards
 * and changed types. Nothing is stored here, so these methods have to be called again whenever the
 * data behind them changes. The one thing that runs by itself is update, which drives the fading
 * icons each frame.
 */
#include "game/stage/cards/hand_marks.h"
#include "game/battle/battle_servant_data.h"
#include "game/stage/cards/battle_performance_command_card.h"
#include "game/stage/cards/card_choice.h"
#include "game/stage/cards/card_effects.h"
#include "game/stage/cards/card_markers.h"
#include "game/stage/director/battle_performance.h"

namespace game {
FIELDS(HandMarks)
CALLABLE(HandMarks, SetSpecialCommandCardBuff)

void HandMarks::updateCardMag() {
    auto target = data().getServantData(data().GetTargetId());
    // Without a target the arrows stay as they were.
    if (!target) return;
    for (auto card : hand().views()) card->markers().updateClassMag(target);
}
void HandMarks::updateCard() {
    // These slots, up to but not including EX_SLOT, are emptied before the cards are drawn, so the
    // loop below finds no data in them.
    for (int32_t slot = BattlePerformanceCommandCard::NP_SLOT; slot < BattlePerformanceCommandCard::EX_SLOT; ++slot)
        hand().view(slot).setData(nullptr, nullptr);
    for (auto card : hand().views()) {
        if (!card->getcommandData()) continue;
        card->updateView({});
        card->setTouchFlg(false);
        card->effects().setCriticalObject(card->effects().getCriticalCount() > 0);
    }
}
void HandMarks::updateBuffIcon() {
    // A hidden card or one without an owner keeps the icons it had.
    for (auto card : hand().views())
        if (card->gameObject().isActive() && card->owner()) card->setBuffIconList(card->owner()->BuffData());
}
void HandMarks::UpdateRemainingCardBuff(int32_t nowCardIndex) {
    // Choices before the present one are left alone; a negative index starts at the first.
    for (int32_t i = std::max(nowCardIndex, 0); i < CardChoice::CHOSEN; ++i) {
        auto card = hand().choice().at(i);
        if (card && card->owner()) card->setBuffIconList(card->owner()->BuffData());
    }
}
void HandMarks::SetSpecialCommandCardBuff() {
    // The order of these two calls doesn't decide which icon comes first, since the markers sort
    // by addOrder.
    updateCardFix();
    SetCommandCardTypeChangeBuff();
}
void HandMarks::updateCardFix() {
    Ref<BattleBuffData::BuffData> longest;
    // A negative turn has no end and so outlasts every number. Of two that last equally long, the
    // first found is kept.
    auto lasts = [](auto& buff) { return buff->turn < 0 ? INT32_MAX : buff->turn; };
    for (auto& servant : data().getFieldPlayerServantList()) {
        for (auto& buff : servant->getFixCommandCardBuff())
            if (!longest || lasts(buff) > lasts(longest)) longest = buff;
    }
    for (auto card : hand().views()) {
        // One such buff on any of the player's servants in the field fixes the whole hand except
        // treasure devices.
        bool isFixed = longest && card->getcommandData() && !card->isTreasureDvc();
        // Two counts are one shown turn, rounded up: 3 gives 2. Without end, -1 gives 0.
        card->markers().SetFixedCommandCardBuff(isFixed, isFixed ? (longest->turn + 1) / 2 : 0,
                                                isFixed ? longest->addOrder : 0);
    }
}
void HandMarks::SetCommandCardTypeChangeBuff() {
    for (auto card : hand().views()) {
        auto& shown = card->getcommandData();
        auto buff = shown && !card->isTreasureDvc() ? shown->GetCommandCardTypeChangeBuff() : nullptr;
        // A buff that leaves the card with its original type isn't marked.
        bool isOther = buff && shown->type() != shown->GetOriginalType();
        card->markers().SetCommandCardTypeChange(isOther, isOther ? (buff->turn + 1) / 2 : 0,
                                                 isOther ? buff->addOrder : 0);
    }
}
void HandMarks::updateTDTypeChange() {
    for (auto card : hand().views()) card->markers().UpdateTDTypeChange(false);
}
void HandMarks::SetLabelActive(bool active) {
    for (auto card : hand().views()) card->markers().SetLabelActive(active);
}
void HandMarks::SetDonotSleepSprite() {
    for (auto card : hand().views()) card->SetDonotSleepSprite();
}
void HandMarks::transformSvtFace(BattleServantData& svtData) {
    for (auto card : hand().views()) card->transformSvtFace(svtData);
}
void HandMarks::update() {
    for (auto card : hand().views()) card->markers().UpdateSpecialCardBuffIconAlpha(float(world().clock.delta));
}
}
