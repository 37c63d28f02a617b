/*
 * Loads sheets of battle sounds and plays single sounds out of them. LoadSoundAsset notes for each
 * cue name which sheet has it, and PlaySeByEffect looks there, so an effect's name stays silent
 * until its sheet has loaded. Sheets asked for are kept in sheets_ and released in destroyed.
 */
#include "game/stage/effects/battle_se_manager.h"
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
    // The closure holds a reference to this object, so a sound that nobody keeps, as in
    // PlaySeByEffect, lives until its end. Clearing player_ there breaks the ring between the two.
    player_ = SoundManager::playVoice(assetName_, seName_, volume_, [self = Ref<BattleSePlayer>(this)] {
        self->player_ = nullptr;
        callOnce(self->callback_);
    });
}
void BattleSePlayer::Stop() {
    // Cleared first, so that an end reported by StopSe finds no callback to run.
    callback_ = nullptr;
    if (auto player = std::exchange(player_, nullptr).as<SePlayer>()) player->StopSe(0);
}

// ---- sheets
void BattleSeManager::start() { LoadSoundAsset("Effect", {}); }
void BattleSeManager::LoadSoundAsset(const std::string& cat, Callback callbackFunc) {
    auto sheet = "Battle" + cat;
    auto loaded = whileAlive([this, sheet, callbackFunc] {
        // Without a manager or a cue list nothing is entered in the table, but the callback still
        // runs.
        auto cues = SoundManager::Instance() ? SoundManager::Instance()->GetCueList(sheet) : List<std::string>();
        for (auto& name : cues ? cues : List<std::string>::empty()) seToAssetTable[name] = sheet;
        Call(callbackFunc);
    });
    // Entered for each request, repeats included, so that destroyed releases a sheet as often as
    // it was asked for.
    sheets_.push_back(sheet);
    SoundManager::Instance() ? SoundManager::loadAudioAssetStorage(sheet, loaded, SoundManager::CueType::ALL)
                             : loaded();
}
Ref<BattleSePlayer> BattleSeManager::playBattleSe(const std::string& assetName, const std::string& seName, float volume,
                                                  Callback callback) {
    auto player = make<BattleSePlayer>(assetName, seName, volume, std::move(callback));
    player->Play();
    return player;
}
void BattleSeManager::PlaySeByEffect(const std::string& effectName) {
    if (auto sheet = seToAssetTable.find(effectName); sheet != seToAssetTable.end())
        playBattleSe(sheet->second, effectName, 1, {});
}
void BattleSeManager::destroyed() {
    for (auto& sheet : std::exchange(sheets_, {})) SoundManager::releaseAudioAssetStorage(sheet);
}
}
