/*
 * Shows the chosen dice and answers two calls, one to speak and one to finish. Setup must come
 * first, since it stores the speaker, the cue and the callback that they use.
 */
#include "game/hub/event_board_game_dice_effect_action.h"
#include "game/sound/sound_manager.h"

namespace game {
FIELDS(EventBoardGameDiceEffectAction, rootDiceObj)
CALLABLE(EventBoardGameDiceEffectAction, PlayDiceVoice, EndAnimation)

void EventBoardGameDiceEffectAction::Setup(int32_t diceType, int32_t speaker, std::string cue,
                                           std::function<void()> end) {
    servantId = speaker;
    voiceCueName = std::move(cue);
    endAction = std::move(end);
    auto& dice = rootDiceObj->children();
    // Types count from 1: type 2 shows the second child, and a type beyond the children shows
    // none.
    for (size_t i = 0; i < dice.size(); ++i) dice[i]->isActive(int32_t(i) + 1 == diceType);
}
void EventBoardGameDiceEffectAction::PlayDiceVoice() {
    if (voiceCueName.empty() || servantId < 1) return;
    SoundManager::stopVoiceAll(0);
    SoundManager::playVoice("ChrVoice_" + std::to_string(servantId), voiceCueName, SoundManager::DEFAULT_VOLUME, {});
}
void EventBoardGameDiceEffectAction::EndAnimation() {
    rootDiceObj->isActive(false);
    callOnce(endAction);
}
}
