/*
 * Shows the enemy commander of a wave and fetches his voice and his face one after the other.
 * loadData starts the voice, its callback starts the face, and the coroutine showFace puts the
 * texture up; loadStat follows these steps and returns to NONE, which is what IsLoading reports.
 * Initialize has to run first, since data is used without a check.
 */
#include "game/stage/panels/battle_performance_enemy_mst.h"
#include "engine/view/texture_widget.h"
#include "game/battle/battle_data.h"
#include "game/common/format_text.h"
#include "game/masterdata/tables/battle/enemy_mst_battle.h"
#include "game/sound/sound_manager.h"
#include "game/ui/parts/command_spell_icon.h"

namespace game {
FIELDS(BattlePerformanceEnemyMst, masterRoot, commandSpellIcon, faceText)

void BattlePerformanceEnemyMst::Initialize(BattleData& indata) {
    data = &indata;
    masterRoot->isActive(false);
}
void BattlePerformanceEnemyMst::loadData() {
    auto& master = data->enemyMasterInfo;
    if (!master) {
        masterRoot->isActive(false);
        releaseMasterFace();
        return releaseMasterVoice();
    }
    loadStat = loadState::VOICE;
    releaseMasterVoice();
    // Releasing needs this same name, so the old voice must be let go before the line overwrites
    // it.
    loadVoiceAsset = formatText("ChrVoice_{0}", master->enemyMasterId);
    SoundManager::loadAudioAssetStorage(loadVoiceAsset,
                                        whileAlive([this, face = master->faceId] { loadMasterFace(face); }),
                                        SoundManager::CueType::ALL);
    updateCommandSpellIcon();
}
void BattlePerformanceEnemyMst::loadMasterFace(int32_t mstFaceId) {
    // Without a widget for the face, loading ends with the voice.
    loadStat = faceText ? loadState::FACE : loadState::NONE;
    if (!faceText) return;
    releaseMasterFace();
    auto name = formatText("enemyMstFace{0:D5}", mstFaceId);
    faceAsset.load("EnemyMasterFace/" + name);
    run(showFace(name), "face");
}
Task BattlePerformanceEnemyMst::showFace(std::string name) {
    co_await until([this] { return !faceAsset.isBusy(); });
    loadStat = loadState::NONE; // the battle begins without his face, too
    if (auto entry = faceAsset.data()) faceText->mainTexture(entry->GetObject<Texture>(name));
}
void BattlePerformanceEnemyMst::releaseMasterFace() {
    // The coroutine is stopped first, or it could still put up a texture from the asset that is
    // let go below.
    stop("face");
    if (faceText) faceText->mainTexture(nullptr);
    faceAsset.release();
}
void BattlePerformanceEnemyMst::releaseMasterVoice() {
    // The exchange empties the name while handing over the old one, so a second call finds nothing
    // to release.
    if (!loadVoiceAsset.empty()) SoundManager::releaseAudioAssetStorage(std::exchange(loadVoiceAsset, ""));
}
void BattlePerformanceEnemyMst::destroyed() {
    releaseMasterFace();
    releaseMasterVoice();
}
void BattlePerformanceEnemyMst::updateCommandSpellIcon() {
    if (!commandSpellIcon || !data->enemyMasterInfo) return;
    commandSpellIcon->SetImageType(data->enemyMasterInfo->commandSpellIconId);
    commandSpellIcon->SetRemain(data->getEnemyMasterCommandSpellCnt());
}
void BattlePerformanceEnemyMst::SetRootActive(bool status) {
    if (!data->enemyMasterInfo) return;
    if (status) updateCommandSpellIcon();
    masterRoot->isActive(status);
}
}
