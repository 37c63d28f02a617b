#pragma once
// Effects that can do more than play their stages.
#include "game/common/kinds/voice.h"
#include "game/effect/common_effect_component.h"

namespace game {
class UIStandFigureM;

class CutInEffectComponent : public CommonEffectComponent { // a skill's cut-in of several pieces, each with a voice
public:
    WiredList<GameObject> prefabRoots{0}; // where each piece goes
    void SetVoiceStrs(std::vector<std::string> voices) { voiceStrs = std::move(voices); }
    void PlayVoiceFromIdx(int32_t idx);
    GameObject* GetPrefabRoot(int32_t idx) const;
    COMPONENT(CutInEffectComponent)

private:
    std::vector<std::string> voiceStrs;
};

// Somebody who speaks from afar, in the noise of the line. It stands still until the figure is there.
struct CommunicationCharaEffectParam : Record {
    int32_t noiseKind = 0, svtId = 0, limitCount = 0;
    Face::Type faceType{};
    bool isStartLoop = false;       // without its beginning
    std::function<void()> callback; // once the figure is shown
};
class CommunicationCharaEffectComponent : public CommonEffectComponent {
public:
    Ptr<GameObject> figureBase;
    Ptr<CommonEffectComponent> noiseEffect1, noiseEffect2; // one until the figure is there, one now and then
    void SetParam(const Ref<Record>& param) override;
    void SetFace(Face::Type faceType);
    void update() override;
    COMPONENT(CommunicationCharaEffectComponent)

private:
    void EndDispFigure();
    Ref<CommunicationCharaEffectParam> communicationCharaParam;
    Ptr<UIStandFigureM> figure;
    bool isLoad = false;
    float noiseCount = 0; // seconds until the next noise
};

class VoiceEffectComponent : public CommonEffectComponent { // has its voice loaded before it is shown
public:
    std::string voiceDataStr;
    int32_t voiceId = 0;
    void LoadVoiceAsset(Callback callback);
    void destroyed() override;
    COMPONENT(VoiceEffectComponent)

private:
    std::string voicePath;
};

// Its clip says at which moment the caller changes what lies below it, and when it is over.
class TabOpenEffectComponent : public CommonEffectComponent {
public:
    void SetChangeUICallback(Callback callback) { changeUICallback = std::move(callback); }
    void SetAnimationEndCallback(Callback callback) { animEndCallback = std::move(callback); }
    void PlayAnimation();
    void ChangeUIFunc(); // these two are the clip's marks
    void AnimEndFunc();
    void start() override { PlayAnimation(); }
    void update() override {}
    COMPONENT(TabOpenEffectComponent)

private:
    Callback changeUICallback, animEndCallback;
};

class EffectSoundPlayerComponent : public BaseMonoBehaviour { // sounds for any clip: "name" or "bundle:cue"
public:
    void PlaySe(const std::string& name);
    COMPONENT(EffectSoundPlayerComponent)
};
}
