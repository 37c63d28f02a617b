#include "game/reward/command_card_exceed_result_window_component.h"
#include "engine/view/label.h"
#include "game/assets/atlas_manager.h"
#include "game/common/kinds/battle_command.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/sound/sound_manager.h"
#include "game/userdata/user_servant.h"

namespace game {
FIELDS(CommandCardExceedResultWindowComponent, previousCommandCard, afterCommandCard, previousRankSprite,
       afterRankSprite, previousStatusLabel, afterStatusLabel)

void CommandCardExceedResultWindowComponent::SetCommandCardExceedInfo(const Ref<UserServantEntity>& servant,
                                                                      int32_t cardIndex, int32_t paramBefore) {
    SoundManager::playSystemSe(SystemSeKind::STATUS_OPEN);
    auto at = [cardIndex](const List<int32_t>& list) {
        return cardIndex >= 0 && list && size_t(cardIndex) < list.size() ? list[size_t(cardIndex)] : 0;
    };
    auto row = table<ServantMaster>().getEntityFromId(servant->svtId);
    int32_t after = at(servant->GetCommandCardParam()), type = row ? at(row->cardIds) : 0;
    auto show = [type](Sprite& card, Sprite& rank, Label& status, const char* key, int32_t param) {
        BattleCommand::setSprite(card, type);
        rank.isEnabled(param > 0 &&
                       AtlasManager::SetCommandCardIconImage(&rank, param, AtlasManager::CARD_ICON_TYPE::L, true));
        status.text(
            LocalizationManager::Format(key, LocalizationManager::GetNumberFormat(param),
                                        LocalizationManager::GetNumberFormat(BalanceConfig::CommandCardParamUpMax)));
    };
    show(*previousCommandCard, *previousRankSprite, *previousStatusLabel,
         "COMMAND_CARD_EXCEED_CONFIRM_DIALOG_EXCEED_PREVIOUS", paramBefore);
    show(*afterCommandCard, *afterRankSprite, *afterStatusLabel, "COMMAND_CARD_EXCEED_CONFIRM_DIALOG_EXCEED_AFTER",
         after);
    Open({});
}
}
