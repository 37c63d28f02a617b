/*
 * Shows either a level with its gains in HP and ATK or the inherited list of news. Each opening
 * first puts away what the other one shows, so one window can serve both in any order.
 */
#include "game/reward/servant_combine_result_info_component.h"
#include "engine/view/label.h"
#include "game/masterdata/localization_manager.h"
#include "game/sound/sound_manager.h"

namespace game {
FIELDS(ServantCombineResultInfoComponent, levleUpInfo, levelUpTitleLb, befLevelLb, currentLevelLb, currentHpLb,
       increHpLb, currentAtkLb, increAtkLb)

void ServantCombineResultInfoComponent::OpenResultInfo(const ResultInfos& infos, Callback callback) {
    levleUpInfo->isActive(false);
    OpenInfoWindowComponent::OpenResultInfo(infos, std::move(callback));
}
void ServantCombineResultInfoComponent::OpenLevelUpInfo(const Ref<LevelUpInfoData>& info, Callback callback) {
    // An empty list removes the rows of earlier news and keeps their template hidden.
    list({});
    levleUpInfo->isActive(true);
    // An unchanged level, say 40 to 40, still opens the window, but without title and level-up
    // sound.
    bool isUp = info->oldLv < info->currentLv;
    if (isUp) SoundManager::playSystemSe(SystemSeKind::LEVEL_UP);
    levelUpTitleLb->text(isUp ? text("LEVELUP_NOTICE_TITLE") : "");
    befLevelLb->text(LocalizationManager::Format("LEVEL_INFO", info->oldLv));
    currentLevelLb->text(std::to_string(info->currentLv));
    currentHpLb->text(std::to_string(info->currentHp));
    increHpLb->text(LocalizationManager::Format("INCREMENT_SVTLEVEL", info->increHpVal));
    currentAtkLb->text(std::to_string(info->currentAtk));
    increAtkLb->text(LocalizationManager::Format("INCREMENT_SVTLEVEL", info->increAtkVal));
    Open(std::move(callback));
}
}
