/*
 * Gives staged effects voices, a speaking figure, and callbacks that a clip triggers at its marks.
 * Sounds and figures come from their managers, and some arrive later than they are asked for. What
 * is pending is therefore kept in a flag, a path or a callback that is cleared when used, so that
 * ending twice does the work once.
 */
#include "game/effect/common_effect_variants.h"
#include "game/assets/stand_figure_manager.h"
#include "game/figure/stand_figure_m.h"
#include "game/sound/sound_manager.h"

namespace game {
FIELDS(CutInEffectComponent, prefabRoots)
CALLABLE(CutInEffectComponent, PlayVoiceFromIdx)
FIELDS(CommunicationCharaEffectComponent, figureBase, noiseEffect1, noiseEffect2)
FIELDS(VoiceEffectComponent, voiceDataStr, voiceId)
FIELDS(TabOpenEffectComponent)
CALLABLE(TabOpenEffectComponent, ChangeUIFunc, AnimEndFunc)
FIELDS(EffectSoundPlayerComponent)
CALLABLE(EffectSoundPlayerComponent, PlaySe)

void CutInEffectComponent::PlayVoiceFromIdx(int32_t idx) {
    if (idx >= 0 && size_t(idx) < voiceStrs.size()) PlayVoice(voiceStrs[size_t(idx)]);
}
GameObject* CutInEffectComponent::GetPrefabRoot(int32_t idx) const {
    // An index outside the list gives nothing, so callers have to check the result.
    return idx >= 0 && size_t(idx) < prefabRoots.size() ? &prefabRoots[size_t(idx)] : nullptr;
}

void CommunicationCharaEffectComponent::SetParam(const Ref<Record>& param) {
    communicationCharaParam = param.as<CommunicationCharaEffectParam>();
    if (!communicationCharaParam) return;
    auto& asked = *communicationCharaParam;
    Stop(false);
    for (auto& noise : {noiseEffect1, noiseEffect2}) {
        if (noise) noise->Stop(false);
    }
    // Set before the figure is asked for, since EndDispFigure does nothing without it, even if the
    // answer comes during the call.
    isLoad = true;
    figure = figureBase
                 ? StandFigureManager::CreateMeshPrefab(figureBase, asked.svtId, asked.limitCount, asked.faceType, 0,
                                                        whileAlive([this] { EndDispFigure(); }))
                 : nullptr;
    if (!figure || !figure->IsLoad()) EndDispFigure(); // also without a picture: the story goes on
}
void CommunicationCharaEffectComponent::EndDispFigure() {
    // Both the loader's callback and SetParam may get here; only the first goes on.
    if (!std::exchange(isLoad, false)) return;
    communicationCharaParam->isStartLoop ? ForceLoop() : ForceStart();
    if (noiseEffect1) noiseEffect1->Stop(true);
    noiseCount = 2;
    callOnce(communicationCharaParam->callback);
}
void CommunicationCharaEffectComponent::SetFace(Face::Type faceType) {
    if (figure) figure->SetFace(faceType, 0.0f);
}
void CommunicationCharaEffectComponent::update() {
    if (isLoad || status == Status::INIT || status == Status::DESTORY) return;
    CommonEffectComponent::update();
    // Counts real time, whatever the speed of the game. A frame of five seconds still makes one
    // noise, because the count starts again at 2.
    noiseCount -= float(world().clock.realDelta);
    if (noiseCount > 0) return;
    if (noiseEffect2) noiseEffect2->ForceStart();
    noiseCount = 2;
}

void VoiceEffectComponent::LoadVoiceAsset(Callback callback) {
    // Releases the voice of an earlier call first, so at most one is held. With "Talk_a" and 7 the
    // new path is "Talk_a_7".
    destroyed();
    voicePath = voiceDataStr + "_" + std::to_string(voiceId);
    SoundManager::loadAudioAssetStorage(voicePath, std::move(callback), SoundManager::CueType::ALL);
}
void VoiceEffectComponent::destroyed() {
    if (auto path = std::exchange(voicePath, ""); !path.empty()) SoundManager::releaseAudioAssetStorage(path);
}

void TabOpenEffectComponent::PlayAnimation() {
    if (player() && player()->play()) return;
    // Without a clip no mark would ever call these, and the caller would wait forever. The change
    // comes before the end, as it does in a clip.
    ChangeUIFunc(); // nothing to see
    AnimEndFunc();
}
void TabOpenEffectComponent::ChangeUIFunc() {
    if (changeUICallback) changeUICallback();
}
void TabOpenEffectComponent::AnimEndFunc() { callOnce(animEndCallback); }

void EffectSoundPlayerComponent::PlaySe(const std::string& name) {
    auto colon = name.find(':');
    if (colon == name.npos)
        SoundManager::playSe(name);
    else
        SoundManager::playSe(name.substr(0, colon), name.substr(colon + 1, name.find(':', colon + 1) - colon - 1));
}
}
