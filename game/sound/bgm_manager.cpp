/*
 * Plays one piece of music at a time, with jingles that interrupt it, and moves the volumes frame
 * by frame. Requests to play end in PlayLocal, which starts a source, or remembers the start in
 * loadingPlayer until endLoad has the sheet. bgmName is the music that is wanted, even while a
 * jingle or the mute holds it back, and updateEnd or SetMuteLocal starts it again from there. Two
 * sources allow a cross fade: bgmPlayer holds the current sound, and the two are swapped when the
 * fade is over.
 */
#include "game/sound/bgm_manager.h"
#include "game/masterdata/tables/servant/servant_comment.h"
#include "game/sound/sound_logger.h"
#include "game/sound/sound_manager.h"
#include <algorithm>

namespace game {
FIELDS(BgmManager)

// ---- set-up
void BgmManager::Initialize() {
    if (auto manager = Instance()) manager->InitializeLocal();
}
void BgmManager::InitializeLocal() {
    if (!bgmPlayer) {
        for (auto player : {&bgmPlayer, &bgmFadePlayer}) {
            *player = &gameObject().add<SoundSource>();
            (*player)->cueSheet = "BGM";
        }
        return;
    }
    ResetLocal();
}
void BgmManager::Reset() {
    if (auto manager = Instance()) manager->ResetLocal();
}
void BgmManager::ResetLocal() {
    StopLocal();
    bgmName.clear();
    // A jingle that is cut off still tells its end, so whoever waits for it goes on.
    if (auto callback = endJingle()) callback();
}

// ---- music
void BgmManager::PlayBgm(const std::string& name, float volume, float fadeTime, int64_t startTime) {
    if (auto manager = Instance()) manager->PlayBgmLocal(name, volume, fadeTime, startTime);
}
void BgmManager::PlayBgmLocal(const std::string& name, float volume, float fadeTime, int64_t start) {
    if (name == bgmName) {
        if (fadeoutTime <= 0 && bgmVolume == volume) return;
        bgmVolume = volume;
        bgmFadeTime = fadeTime;
        if (!jingleName.empty()) return;
        if (loadingPlayer)
            loadingPlayer->volume = volume;
        else
            ChangeVolumeLocal(volume, fadeTime);
        return;
    }
    bgmName = name;
    bgmVolume = volume;
    bgmFadeTime = fadeTime;
    // Held back by a jingle or the mute, the music keeps its fade time for later. Once started it
    // gets 0, so a repeat at its end comes without a fade.
    if (jingleName.empty() && !isMute && PlayLocal(name, volume, fadeTime, start)) bgmFadeTime = 0;
}
// From its beginning, when it has ended or was held back.
void BgmManager::playAgain(float fadeTime) {
    // The name is cleared first, or PlayBgmLocal would take the music for one that already plays.
    auto name = std::exchange(bgmName, "");
    PlayBgmLocal(name, bgmVolume, fadeTime, 0);
}

void BgmManager::FadeoutBgm(float fadeoutTime, Callback callback) {
    if (auto manager = Instance())
        manager->FadeoutBgmLocal(fadeoutTime, std::move(callback));
    else if (callback)
        callback();
}
void BgmManager::FadeoutBgmLocal(float time, Callback callback) {
    if (!bgmName.empty() && jingleName.empty() && !isMute) FadeoutLocal(time);
    // The name goes while the sound still fades, so asking for the same music during the fade
    // starts it afresh.
    bgmName.clear();
    bgmVolume = 0;
    if (callback) callback(); // also when there was nothing to fade
}
void BgmManager::StopBgm() {
    if (auto manager = Instance()) manager->StopBgmLocal();
}
void BgmManager::StopBgmLocal() {
    // Without a name there may still be a fade-out, which is cut short here.
    if (bgmName.empty() && fadeoutTime <= 0) return;
    bgmName.clear();
    bgmVolume = 0;
    bgmFadeTime = -1;
    // A jingle plays to its end; with no name left, no music follows it.
    if (jingleName.empty()) StopLocal();
}
void BgmManager::PauseBgm(bool isPause) {
    auto manager = Instance();
    auto source = manager ? manager->bgmPlayer.get() : nullptr;
    if (source && (isPause ? source->IsPlaying() : source->IsPaused())) source->Pause(isPause);
}

std::string BgmManager::GetBgmName() {
    auto manager = Instance();
    return manager ? manager->bgmName : "";
}
bool BgmManager::IsPlayBgm(const std::string& name) {
    auto music = GetBgmName();
    return !music.empty() && (name.empty() || name == music);
}
bool BgmManager::isLoading(const std::string& name) { return (name.empty() || name == GetBgmName()) && IsBusy(); }
std::string BgmManager::GetMainBgmName() {
    return ServantCommentManager::GetUiFlag() == 1 ? COSMOS_IN_THE_SKARNEL_BGM_NAME : DEFAULT_MAIN_BGM_NAME;
}

// ---- jingles
void BgmManager::PlayJingle(const std::string& name, float volume, Callback callbackFunc) {
    if (auto manager = Instance())
        manager->PlayJingleLocal(name, volume, std::move(callbackFunc));
    else if (callbackFunc)
        callbackFunc();
}
void BgmManager::PlayJingleLocal(const std::string& name, float volume, Callback callbackFunc) {
    if (auto callback = endJingle()) callback();
    jingleName = name;
    jingleVolume = volume;
    jingleCallbackFunc = std::move(callbackFunc);
    // A muted jingle still plays, at volume 0, so that its end comes and its callback runs. The
    // negative fade time rules out a cross fade.
    PlayLocal(name, isMute ? 0 : volume, -1, 0);
}
void BgmManager::StopJingle() {
    if (auto manager = Instance()) manager->StopJingleLocal();
}
void BgmManager::StopJingleLocal() {
    if (jingleName.empty()) return;
    // Taken first and called last, so a sound that the callback starts isn't stopped here. Music
    // that was held back can return through updateEnd.
    auto callback = endJingle();
    StopLocal();
    if (callback) callback();
}
void BgmManager::FadeoutJingle(float fadeoutTime) {
    if (auto manager = Instance()) manager->FadeoutJingleLocal(fadeoutTime);
}
void BgmManager::FadeoutJingleLocal(float time) {
    if (jingleName.empty()) return;
    auto callback = endJingle();
    if (!isMute) FadeoutLocal(time);
    if (callback) callback();
}
Callback BgmManager::endJingle() {
    jingleName.clear();
    jingleVolume = 0;
    return std::exchange(jingleCallbackFunc, nullptr);
}
bool BgmManager::IsPlayJingle(const std::string& name) {
    auto manager = Instance();
    return manager && !manager->jingleName.empty() && (name.empty() || name == manager->jingleName);
}

// ---- volumes
void BgmManager::SetMute(bool isOn) {
    if (std::exchange(isMute, isOn) == isOn) return;
    if (auto manager = Instance()) manager->SetMuteLocal();
}
void BgmManager::SetMuteLocal() {
    if (!bgmPlayer) return;
    // A jingle is only silenced, while music is stopped and later begins anew.
    if (!jingleName.empty()) return bgmPlayer->volume(isMute ? 0 : GetPlayerVolume(jingleVolume));
    if (bgmName.empty()) return;
    if (isMute)
        StopLocal();
    else
        playAgain(0);
}
void BgmManager::SetMasterVolume(float volume) {
    if (std::exchange(masterVolume, volume) == volume) return;
    if (auto manager = Instance()) manager->SetMasterVolumeLocal();
}
void BgmManager::SetMasterVolumeLocal() {
    if (!bgmPlayer || isMute) return;
    if (!jingleName.empty())
        bgmPlayer->volume(GetPlayerVolume(jingleVolume));
    else if (!bgmName.empty())
        bgmPlayer->volume(PlayerVolume());
}
void BgmManager::BgmVolume(float volume) {
    bgmVolume = volume;
    if (bgmPlayer) bgmPlayer->volume(PlayerVolume());
}
void BgmManager::PlayerVolume(float volume) {
    // Takes the master volume out again: 0.4 at a master volume of 0.5 is kept as 0.8. At 0 there
    // is nothing to divide by.
    if (masterVolume > 0) BgmVolume(volume / masterVolume);
}
void BgmManager::PlayTime(int64_t start) {
    if (bgmPlayer) bgmPlayer->startTime = int32_t(start);
}
bool BgmManager::GetAssetType(const std::string& name) {
    auto sounds = SoundManager::Instance();
    return sounds && sounds->GetCueSheet(name) == SoundManager::RESIDENT_RESOURCE_SOUND_NAME;
}

// ---- starting. Says whether it plays already.
bool BgmManager::PlayLocal(const std::string& name, float volume, float fadeTime, int64_t start) {
    auto sounds = SoundManager::Instance();
    if (!bgmPlayer || !sounds) return false;
    bool isCrossFade = fadeTime > 0 && IsBgmPlaying();
    fadeBaseVolume = isCrossFade ? bgmPlayer->volume() : 0;
    if (!isCrossFade) bgmFadePlayer->Stop();
    // music/BGM_1 becomes BGM_1. Without a slash rfind gives npos, and adding 1 wraps to 0, so the
    // whole name stays.
    auto cue = name.substr(name.rfind('/') + 1);
    Start next{isCrossFade ? bgmFadePlayer : bgmPlayer, cue, volume, fadeTime, start};

    auto sheet = sounds->GetCueSheet(cue);
    if (sheet.empty()) {
        // A later request replaces this one, so of several only the last is started when its sheet
        // comes.
        loadingPlayer = next;
        load(cue);
        return false;
    }
    loadingPlayer.reset();
    // Moves the cue to the end, so the ones unused for longest stand in front, where
    // removeAddBindList looks first.
    if (auto known = std::ranges::find(addBindList, cue); known != addBindList.end())
        std::rotate(known, known + 1, addBindList.end());
    playStart(next, sheet);
    return true;
}
void BgmManager::playStart(const Start& start, const std::string& cueSheet) {
    fadeinTime = start.fadeTime;
    fadeoutTime = 0;
    playVolume = start.volume;
    // The way from silence to the full volume, as a sound that fades in begins at 0; PlayLocal has
    // set fadeBaseVolume to 0 unless there is a cross fade.
    fadeChangeVolume = GetPlayerVolume(start.volume);
    playTime = -1;
    auto& source = *start.source;
    source.Stop();
    source.cueSheet = cueSheet;
    source.cueName = start.cueName;
    source.volume(start.fadeTime > 0 ? 0 : fadeChangeVolume);
    source.startTime = int32_t(start.startTime);
    SoundLogger::addLogBgm(cueSheet, start.cueName, true);
    source.Play();
}

// ---- sheets. One that is on its way is waited for, not asked for again.
void BgmManager::load(const std::string& cue) {
    if (std::ranges::find(loadingSheets, cue) != loadingSheets.end()) return;
    loadingSheets.push_back(cue);
    loadBgmCnt = int32_t(loadingSheets.size());
    SoundManager::loadAudioAssetStorage(cue, whileAlive([this, cue] { endLoad(cue); }), SoundManager::CueType::ALL);
}
void BgmManager::endLoad(const std::string& cue) {
    // forgetSheets has dropped it meanwhile, so the answer is out of date.
    if (!std::erase(loadingSheets, cue)) return;
    loadBgmCnt = int32_t(loadingSheets.size());
    auto sheet = SoundManager::Instance()->GetCueSheet(cue);
    if (sheet.empty()) {
        SoundLogger::addLogBgm(cue, cue, false);
        SoundManager::releaseAudioAssetStorage(cue); // so that the next request tries again
    } else if (std::ranges::find(addBindList, cue) == addBindList.end()) {
        addBindList.push_back(cue);
        removeAddBindList();
    }
    if (!loadingPlayer || loadingPlayer->cueName != cue) return; // something else is wanted by now
    // Emptied before anything starts or is called back, since a callback may set a new one.
    auto start = *std::exchange(loadingPlayer, std::nullopt);
    if (!sheet.empty()) {
        playStart(start, sheet);
    } else if (jingleName.empty()) {
        // Otherwise asking again for this music at the same volume would count as a repeat and
        // start nothing.
        bgmName.clear();
    } else if (auto callback = endJingle()) { // the music goes on
        callback();
    }
}
void BgmManager::removeAddBindList() {
    if (addBindList.size() <= ADD_BIND_MAX) return;
    // The cues of both players are kept, as either may be sounding. Thus the list can stay over
    // its limit when no other is left.
    auto unused = std::ranges::find_if(addBindList, [&](const std::string& cue) {
        return cue != bgmPlayer->cueName && cue != bgmFadePlayer->cueName;
    });
    if (unused == addBindList.end()) return;
    SoundManager::releaseAudioAssetStorage(*unused);
    addBindList.erase(unused);
}
void BgmManager::forgetSheets() {
    auto manager = Instance();
    if (!manager) return;
    manager->addBindList.clear();
    manager->loadingSheets.clear();
    loadBgmCnt = 0;
}

// ---- what plays
void BgmManager::endCrossFade() {
    std::swap(bgmPlayer, bgmFadePlayer);
    bgmFadePlayer->Stop();
}
bool BgmManager::ChangeVolumeLocal(float volume, float fadeTime) {
    if (IsCrossFadePlaying()) endCrossFade();
    if (!IsBgmPlaying()) return false;
    fadeinTime = std::max(fadeTime, 0.0f);
    if (fadeinTime > 0) {
        fadeBaseVolume = bgmPlayer->volume();
        // A difference here, not a target: from 0.8 to 0.5 it is -0.3, and half-way the volume is
        // 0.65.
        fadeChangeVolume = GetPlayerVolume(volume) - fadeBaseVolume;
        playTime = -1;
    } else {
        bgmPlayer->volume(GetPlayerVolume(volume));
    }
    fadeoutTime = 0;
    playVolume = volume;
    return true;
}
void BgmManager::FadeoutLocal(float time) {
    if (loadingPlayer || time <= 0) return StopLocal();
    if (!IsBgmPlaying() || fadeoutTime > 0) return;
    if (IsCrossFadePlaying()) endCrossFade();
    fadeoutTime = time;
    fadeinTime = 0;
    fadeBaseVolume = bgmPlayer->volume();
    playTime = -1;
}
void BgmManager::StopLocal() {
    loadingPlayer.reset();
    if (bgmPlayer) {
        bgmPlayer->Stop();
        bgmFadePlayer->Stop();
    }
    fadeinTime = fadeoutTime = 0;
}

// ---- each frame
void BgmManager::lateUpdate() {
    // In a pause the fades stand still, and the silence isn't taken for the end.
    if (!bgmPlayer || bgmPlayer->IsPaused()) return;
    if (IsBgmPlaying() || IsCrossFadePlaying())
        updateFade(float(world().clock.realDelta));
    else
        updateEnd();
}
void BgmManager::updateFade(float delta) {
    if (fadeoutTime <= 0 && fadeinTime <= 0) return;
    // The first frame counts as 0, whatever its length, so a long one doesn't shorten the fade.
    playTime = playTime < 0 ? 0 : playTime + delta;
    if (fadeoutTime > 0) {
        if (playTime >= fadeoutTime) return StopLocal();
        return bgmPlayer->volume(isMute ? 0 : fadeBaseVolume * (1 - playTime / fadeoutTime));
    }
    bool isCrossFade = IsCrossFadePlaying();
    auto& incoming = isCrossFade ? *bgmFadePlayer : *bgmPlayer;
    if (playTime >= fadeinTime) {
        fadeinTime = 0;
        // Worked out anew from playVolume, so the fade ends exactly on its target and not on the
        // last sum.
        incoming.volume(isMute ? 0 : GetPlayerVolume(playVolume));
        if (isCrossFade) endCrossFade();
        return;
    }
    float share = playTime / fadeinTime;
    // After 0.5 of 2 seconds the share is 0.25: in a cross fade to 0.8 the new sound is at 0.2,
    // and an old one that began at 0.6 is down to 0.45.
    float now = (isCrossFade ? 0 : fadeBaseVolume) + fadeChangeVolume * share;
    incoming.volume(isMute ? 0 : now);
    if (isCrossFade) bgmPlayer->volume(isMute ? 0 : fadeBaseVolume * (1 - share));
}
void BgmManager::updateEnd() {
    // Silence while a sheet is on its way isn't an end.
    if (loadingPlayer) return;
    fadeoutTime = 0;
    if (!jingleName.empty()) {
        auto callback = endJingle();
        // The music starts before the callback, so a callback that asks for other music has the
        // last word.
        if (!bgmName.empty()) playAgain(bgmFadeTime);
        if (callback) callback();
    } else if (!bgmName.empty()) {
        if (bgmFadeTime < 0)
            StopBgmLocal();
        else
            playAgain(bgmFadeTime);
    }
}
}
