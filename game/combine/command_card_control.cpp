/*
 * Keeps which command card of the base was touched and shows either that card or the request to
 * touch one. A touch stores the index and sets the same base again; derived panels fill in the
 * cards and what follows.
 */
#include "game/combine/command_card_control.h"
#include "engine/view/label.h"
#include "game/combine/combine_command_card.h"
#include "game/masterdata/localization_manager.h"
#include "game/sound/sound_manager.h"
#include "game/userdata/user_servant.h"

namespace game {
FIELDS(CommandCardControl, commandCardList, cardInfo, targetSelectInfoLabel)

void CommandCardControl::clear() {
    if (!Base()) touchedOf = 0; // for whoever comes next no card is touched yet
    cardInfo->isActive(false);
    targetSelectInfoLabel->text("");
    for (size_t i = 0; i < commandCardList.size(); ++i) {
        commandCardList[i].SetCommandCardEnable(false);
        commandCardList[i].SetSelectedSprite(false);
        commandCardList[i].touched = [this, i] { touchCommandCard(int32_t(i)); };
    }
}
void CommandCardControl::preview() {
    // Another base drops the card; the same one keeps it. This has to come before cardIndex is
    // read.
    if (std::exchange(touchedOf, Base()->id) != Base()->id) forgetCard();
    showCards();
    bool isTouched = cardIndex >= 0;
    cardInfo->isActive(isTouched);
    targetSelectInfoLabel->text(isTouched ? "" : text(cardGuidance()));
    for (size_t i = 0; i < commandCardList.size(); ++i) commandCardList[i].SetSelectedSprite(int32_t(i) == cardIndex);
    isTouched ? showCard() : setMessage(text(cardHeader()), true);
}
void CommandCardControl::touchCommandCard(int32_t index) {
    if (!Base()) return;
    if (index == cardIndex && !isOpenedAgain()) return SoundManager::playSystemSe(SystemSeKind::WARNING);
    // The index is stored first, so that what SetBase() shows is already the new card.
    if (std::exchange(cardIndex, index) != index) SetBase(Base());
    // Also reached by a second touch on the same card.
    if (!touched()) SoundManager::playSystemSe(SystemSeKind::DECIDE);
}
}
