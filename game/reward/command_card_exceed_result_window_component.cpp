/*
 * Fills both halves of the window from one servant row and then opens it. The halves differ only
 * in the rank: the old one comes from the caller, the new one is read from the row.
 */
#include "game/reward/command_card_exceed_result_window_component.h"
#include "engine/view/label.h"
#include "game/combine/combine_command_card.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/localization_manager.h"
#include "game/sound/sound_manager.h"
#include "game/userdata/user_servant.h"

namespace game {
FIELDS(CommandCardExceedResultWindowComponent, previousCommandCard, afterCommandCard, previousStatusLabel,
       afterStatusLabel)

void CommandCardExceedResultWindowComponent::SetCommandCardExceedInfo(const Ref<UserServantEntity>& servant,
                                                                      int32_t cardIndex, int32_t paramBefore) {
    SoundManager::playSystemSe(SystemSeKind::STATUS_OPEN);
    // The rank is set after the card was drawn from the row, so that the half for the old state
    // ends up with the rank passed in.
    auto show = [&](CombineCommandCardComponent& card, Label& status, const char* key, int32_t param) {
        card.DispCommandCard(*servant, cardIndex);
        card.SetRank(param, true);
        status.text(
            LocalizationManager::Format(key, LocalizationManager::GetNumberFormat(param),
                                        LocalizationManager::GetNumberFormat(BalanceConfig::CommandCardParamUpMax)));
    };
    // A servant without a list, or an index outside it, gives rank 0. A negative index is caught
    // too, as it turns into a huge size_t.
    auto now = orEmpty(servant->GetCommandCardParam());
    show(*previousCommandCard, *previousStatusLabel, "COMMAND_CARD_EXCEED_CONFIRM_DIALOG_EXCEED_PREVIOUS", paramBefore);
    show(*afterCommandCard, *afterStatusLabel, "COMMAND_CARD_EXCEED_CONFIRM_DIALOG_EXCEED_AFTER",
         size_t(cardIndex) < now.size() ? now[size_t(cardIndex)] : 0);
    Open({});
}
}
