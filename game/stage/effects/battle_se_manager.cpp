#include "game/stage/effects/battle_se_manager.h"
#include "game/assets/asset_manager.h"
#include "game/common/helpers/action_extensions.h"
#include "game/sound/sound_manager.h"

namespace game {
FIELDS(BattleSeManager)

// ---- one sound
BattleSePlayer::BattleSePlayer(std::string assetName, std::string seName, float volume, Callback callback)
    : assetName_(std::move(assetName)),
      seName_(std::move(seName)),
      volume_(volume),
      callback_(std::move(callback)) {}
void BattleSePlayer::Play() {
    player_ = SoundManager::playVoice(assetName_, seName_, volume_, [self = Ref<BattleSePlayer>(this)] {
        self->player_ = nullptr;
        Call(std::exchange(self->callback_, nullptr));
    });
}
void BattleSePlayer::Stop() {
    callback_ = nullptr;
    if (auto player = std::exchange(player_, nullptr).as<SePlayer>()) player->StopSe(0);
}

// ---- archives
void BattleSeManager::LoadSoundAsset(const std::string& cat, LoadHandler callbackFunc) {
    auto loaded = whileAlive([this, callbackFunc](const Ref<AssetData>& data) {
        if (data) LoadEndAsset(data);
        Call(callbackFunc, data);
    });
    if (!AssetManager::loadAssetStorage("Audio/Battle" + cat + ".acb.bytes", loaded)) Call(callbackFunc, nullptr);
}
void BattleSeManager::LoadEndAsset(const Ref<AssetData>& data) {
    assetStorageList.push_back(data->Name());
    for (auto& name : data->GetObjectNameList()) seToAssetTable[name] = data->Name();
}
std::string BattleSeManager::archiveOf(const std::string& seName) const {
    auto found = seToAssetTable.find(seName);
    return found == seToAssetTable.end() ? "" : found->second;
}
Ref<BattleSePlayer> BattleSeManager::playBattleSe(const std::string& assetName, const std::string& seName, float volume,
                                                  BattleSePlayer::Callback callback) {
    auto player = make<BattleSePlayer>(assetName, seName, volume, std::move(callback));
    player->Play();
    return player;
}
void BattleSeManager::PlaySeByEffect(const std::string& effectName) {
    if (auto archive = archiveOf(effectName); !archive.empty()) playBattleSe(archive, effectName, 1, {});
}
void BattleSeManager::destroyed() {
    for (auto& name : std::exchange(assetStorageList, {})) AssetManager::releaseAssetStorage(name);
}
}
