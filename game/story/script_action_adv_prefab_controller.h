#pragma once
// Scenes with actors that a story shows in place of its own stage: a template of the asset storage with actors, cameras
// and light.
//
//     controller->Setup("harbour", [] { … });       // fetches the scene; a missing one is told too
//     controller->Prepare("Arrival");               // its cameras draw into renderTexture from here on
//     controller->PlayAnimator("captain", "salute"); // until CheckGoNext("captain")
//
// Actors are known by their names, without those that this player doesn't see.
#include "engine/scene/graph.h"
#include "engine/view/light.h"
#include "game/assets/asset_data.h"
#include "game/common/base_mono_behaviour.h"

namespace engine {
class Animator;
class RenderTexture;
}

namespace game {
class ScriptActionAdvPrefabActorController : public BaseMonoBehaviour {
public:
    enum class DisplayCond : int32_t { Always = 0, Male = 2, Female = 4 };
    std::string ActorName;
    DisplayCond displayCond = DisplayCond::Always;
    Ptr<GameObject> FollowTarget; // it goes where this is
    Vec3 followOffsetPosition{}, followOffsetAngle{};
    bool IsGoNext = true; // the story may go on: its animation has reached such a state

    bool SetDisplay(int32_t genderType);
    void SetGender(int32_t genderType);
    bool PlayAnimator(const std::string& trigger);
    void GoNext() { IsGoNext = true; }
    void Show() { gameObject().isActive(true); }
    void Hide() { gameObject().isActive(false); }
    void Pause(bool isPaused);

    // ---- what its clips call
    void PlaySE(const std::string& se);
    void PlayVoice(const std::string& voice); // with its caption
    void ShowActor(const std::string& actorName);
    void HideActor(const std::string& actorName);

    void lateUpdate() override;
    COMPONENT(ScriptActionAdvPrefabActorController)

private:
    Animator* animator() const;
};

// A step of an actor's states: the story may go on.
class ScriptActionAdvPrefabActorGoNextState : public Action {
public:
    void enter() override;
    COMPONENT(ScriptActionAdvPrefabActorGoNextState)
};

// Takes cameras along with an animated place, whose scale may tell their lenses: nearest, farthest, angle.
class ScriptActionAdvPrefabCameraLocator : public BaseMonoBehaviour {
public:
    Ptr<GameObject> Locator, targetRig;
    bool scaleToCameraParameter = false;
    void lateUpdate() override;
    COMPONENT(ScriptActionAdvPrefabCameraLocator)
};

// The light of the scene, as long as it is there.
class ScriptActionAdvPrefabLightSetting : public BaseMonoBehaviour {
public:
    Colour ambientColor{0.5f, 0.5f, 0.5f, 1}, fogColor{0.5f, 0.5f, 0.5f, 1};
    bool fog = true;
    Fog::Mode fogMode = Fog::Mode::Linear;
    float fogDensity = 1, fogStartDistance = 0, fogEndDistance = 100;
    void start() override;
    void destroyed() override;
    COMPONENT(ScriptActionAdvPrefabLightSetting)

private:
    std::function<void()> restore;
};

class ScriptActionAdvPrefabController : public BaseMonoBehaviour {
public:
    using Text = const std::string&;
    static std::string GetAssetName(Text baseName) { return "ADV/" + baseName; }
    bool isSetup = false;
    Ptr<RenderTexture> renderTexture;

    void Setup(Text assetName);
    bool IsLoading() const { return isLoading; }
    void Prepare(Text objectName); // the same one again stays as it is
    void PlayAnimator(Text actorName, Text trigger);
    bool IsGoNext() const;
    bool CheckGoNext(Text actorName) const; // also of an actor that isn't there
    void SetShow(Text actorName);
    void SetHide(Text actorName);
    void Pause(bool isPaused);
    void Release();
    void destroyed() override { Release(); }
    COMPONENT(ScriptActionAdvPrefabController)

private:
    ScriptActionAdvPrefabActorController* actor(Text actorName) const;
    Ref<AssetData> assetData;
    Ptr<GameObject> demoRootObject;
    std::map<std::string, Ptr<ScriptActionAdvPrefabActorController>> actorDict;
    bool isPaused = false, isLoading = false;
};
}
