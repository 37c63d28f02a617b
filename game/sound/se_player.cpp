/*
 * Carries one sound from its wait for a source to its callback. Update asks the manager for a
 * source until it gets one, then begin sets that up; later updates move the fade and check whether
 * the source still plays. A stop or volume change with a fade time only notes the fade and leaves
 * the steps to Update, while a stop without one lets go of the source at once. The callback runs
 * in end, not in StopSe.
 */
#include "game/sound/se_player.h"
#include "game/sound/se_manager.h"
#include "game/sound/sound_logger.h"
#include "game/sound/sound_manager.h"
#include <algorithm>

namespace game {
SePlayer::SePlayer(SeManager& m, SeType type, int32_t num, std::string asset, std::string name, float vol, float fadein,
                   bool loops, Callback callback)
    : manager(&m),
      seType(type),
      playNum(num),
      cueSheetName(std::move(asset)),
      objName(std::move(name)),
      volume(vol),
      isLoop(loops),
      callbackFunc(std::move(callback)),
      fadeinTime(fadein) {
    std::ranges::replace(cueSheetName, '/', '_');
    fadeBaseVolume = fadeinTime > 0 ? 0 : GetBaseVolume();
}

float SePlayer::GetBaseVolume() const {
    if (SeManager::IsMute()) return 0;
    return volume * (seType == SeType::VOICE ? SeManager::MasterVoiceVolume() : SeManager::MasterVolume());
}
bool SePlayer::IsBusy() const { return isWaitSource || isLoop || (source && source->IsPlaying()); }

// ---- each frame
bool SePlayer::Update(float delta) {
    // As long as no source is free this stays true, so the sound goes on waiting and asks again
    // with the next update.
    if (!source) {
        if (isStop || !isWaitSource || cueSheetName.empty() || objName.empty()) return false;
        source = manager->EntrySource(*this);
        if (source) begin();
        return true;
    }
    if (!fade(delta)) return false;
    if (source->IsPlaying()) return true;
    if (!isLoop) return false;
    source->Play();
    return true;
}
void SePlayer::begin() {
    isWaitSource = false;
    source->cueSheet = cueSheetName;
    source->cueName = objName;
    // A fade that was asked for during the wait starts here, from fadeBaseVolume.
    source->volume(fadeinTime > 0 || fadeoutTime > 0 ? fadeBaseVolume : GetBaseVolume());
    fadeChangeVolume = GetBaseVolume() - fadeBaseVolume;
    playTime = -1;
    source->pitch(changePitchRequest ? pitchValue : 0);
    changePitchRequest = false;
    bool isThere = SoundManager::Instance()->IsExistsSound(cueSheetName, objName);
    (seType == SeType::VOICE ? SoundLogger::addLogVoice : SoundLogger::addLogSe)(cueSheetName, objName, isThere);
    if (isThere) source->Play();
}
bool SePlayer::fade(float delta) {
    if (fadeinTime <= 0 && fadeoutTime <= 0) return true;
    // The first step sets the time to 0 and leaves delta out, so a long frame before it doesn't
    // shorten the fade.
    playTime = playTime < 0 ? 0 : playTime + delta;
    float now = 0;
    if (fadeoutTime > 0) {
        if (playTime >= fadeoutTime) {
            source->Stop();
            source = nullptr;
            return false;
        }
        // Fading out from 0.8 over 2 seconds, 0.5 seconds in: 0.8 * (1 - 0.25) = 0.6.
        now = fadeBaseVolume * (1 - playTime / fadeoutTime);
    } else if (playTime >= fadeinTime) {
        fadeinTime = 0;
        // Worked out afresh, so a master volume that changed during the fade counts from here on.
        now = GetBaseVolume();
    } else {
        now = fadeBaseVolume + fadeChangeVolume * playTime / fadeinTime;
    }
    source->volume(SeManager::IsMute() ? 0 : now);
    return true;
}

// ---- ending
void SePlayer::StopSe(float time) {
    // A second fade-out can't prolong the first, but a time of 0 still cuts it short.
    if (isStop || (time > 0 && fadeoutTime > 0)) return;
    if (time > 0) {
        fadeoutTime = time;
        fadeinTime = 0;
        if (source) fadeBaseVolume = source->volume();
        playTime = -1;
        return;
    }
    fadeinTime = fadeoutTime = 0;
    isStop = true;
    isLoop = false;
    if (source) source->Stop();
    source = nullptr;
    if (manager) manager->ReleaseSource(*this);
}
void SePlayer::end() {
    // After a fade-out isStop is still unset, so this call hands the source back to the manager;
    // after a plain stop it returns at once.
    StopSe(0);
    isWaitSource = false;
    callOnce(callbackFunc);
}

// ---- tuning
bool SePlayer::ChangeVolume(float newVolume, float fadeTime) {
    if (isStop || fadeoutTime > 0) return false;
    volume = newVolume;
    fadeinTime = std::max(fadeTime, 0.0f);
    // A sound that still waits takes neither branch: begin works out the change once there is a
    // source.
    if (fadeinTime > 0 && source) {
        fadeBaseVolume = source->volume();
        fadeChangeVolume = GetBaseVolume() - fadeBaseVolume;
        playTime = -1;
    } else if (fadeinTime <= 0) {
        fadeBaseVolume = GetBaseVolume();
        MuteSe();
    }
    return true;
}
void SePlayer::Pitch(float pitch) {
    pitchValue = pitch;
    changePitchRequest = true;
}
void SePlayer::SetPause(bool isPause) {
    if (source) source->Pause(isPause);
}
void SePlayer::MuteSe() {
    if (source) source->volume(GetBaseVolume());
}
}
