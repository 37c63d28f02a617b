/*
 * Builds a scene with its own actors, cameras and light beneath this object, and lets the story
 * drive the actors by name. Setup must have delivered its data before Prepare can build anything.
 * Prepare then points the cameras at renderTexture and fills actorDict, through which the later
 * calls find their actors. A trigger starts an actor's animation, and a state of its animator
 * reports through IsGoNext that the story may move on. Release takes down scene, texture and data,
 * and also runs when the controller is destroyed.
 */
#include "game/story/script_action_adv_prefab_controller.h"
#include "engine/scene/animator.h"
#include "engine/view/camera.h"
#include "game/assets/asset_manager.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/servant/servant_voice.h"
#include "game/sound/sound_manager.h"
#include "game/story/script_manager.h"
#include "game/story/script_replace_string.h"

namespace game {
FIELDS(ScriptActionAdvPrefabController)
FIELDS(ScriptActionAdvPrefabActorController, ActorName, displayCond, FollowTarget, followOffsetPosition,
       followOffsetAngle)
CALLABLE(ScriptActionAdvPrefabActorController, PlaySE, PlayVoice, ShowActor, HideActor)
FIELDS(ScriptActionAdvPrefabActorGoNextState)
FIELDS(ScriptActionAdvPrefabCameraLocator, Locator, targetRig, scaleToCameraParameter)
FIELDS(ScriptActionAdvPrefabLightSetting, ambientColor, fog, fogColor, fogMode, fogDensity, fogStartDistance,
       fogEndDistance)

// ---- the scene
void ScriptActionAdvPrefabController::Setup(Text assetName) {
    isSetup = false;
    auto whenLoaded = whileAlive([this](const Ref<AssetData>& data) {
        isLoading = false;
        isSetup = data && !data->IsEmpty(); // else the game starts anew
        // Kept even when it is empty, so that Release can hand it back.
        assetData = data;
    });
    // Set before the call, so that an answer that comes within the call can clear it again.
    isLoading = true;
    if (!AssetManager::loadAssetStorage(GetAssetName(assetName), whenLoaded)) isLoading = false;
}
void ScriptActionAdvPrefabController::Prepare(Text objectName) {
    static constexpr int32_t Width = 1267, Height = 576; // as wide as the widest screen
    // One texture serves all scenes in turn; it stays until Release.
    if (!renderTexture) renderTexture = RenderTexture::temporary(Width, Height, true);
    if (demoRootObject && demoRootObject->name() == objectName) return;
    destroy(demoRootObject);
    actorDict.clear();
    demoRootObject = assetData ? createObject(assetData->GetObject<GameObject>(objectName), &gameObject()) : nullptr;
    if (!demoRootObject) return;
    // The early return above compares this name, so the new object has to carry the one that was
    // asked for.
    demoRootObject->name(objectName);
    demoRootObject->isActive(true);
    int32_t layer = layerOf("StoryActors");
    demoRootObject->layerOfAll(layer);
    for (auto camera : demoRootObject->allBelow<Camera>()) {
        camera->target(renderTexture);
        // A camera of the scene draws this layer alone, which is why all objects of the scene were
        // put on it.
        camera->layers(1u << layer);
    }
    auto gender = ScriptReplaceString::GetPlayerGenderIndex();
    for (auto each : demoRootObject->allBelow<ScriptActionAdvPrefabActorController>()) {
        // An actor that this player doesn't see gets no place in actorDict. Commands to it then do
        // nothing, and the story doesn't wait for it.
        if (!each->SetDisplay(gender)) continue;
        each->SetGender(gender);
        // Of two seen actors with the same name the later one takes the place, and commands reach
        // only that one.
        actorDict[each->ActorName] = each;
        // The pause may have begun before this scene was built.
        if (isPaused) each->Pause(true);
    }
}
void ScriptActionAdvPrefabController::Release() {
    destroy(demoRootObject);
    demoRootObject = nullptr;
    actorDict.clear();
    ScriptManager::closeCaptions();
    // The members are emptied by the exchange, so a second Release, such as the one from
    // destroyed(), gives nothing back twice.
    if (auto texture = std::exchange(renderTexture, {})) RenderTexture::release(texture);
    if (auto held = std::exchange(assetData, {})) AssetManager::releaseAsset(held);
    isSetup = false;
}

// ---- its actors
ScriptActionAdvPrefabActorController* ScriptActionAdvPrefabController::actor(Text actorName) const {
    auto found = actorDict.find(actorName);
    return found == actorDict.end() ? nullptr : found->second.get();
}
void ScriptActionAdvPrefabController::PlayAnimator(Text actorName, Text trigger) {
    if (auto wanted = actor(actorName)) wanted->PlayAnimator(trigger);
}
bool ScriptActionAdvPrefabController::IsGoNext() const {
    // Without actors this is true, so an empty scene doesn't hold up the story.
    return std::ranges::all_of(actorDict, [](auto& each) { return !each.second || each.second->IsGoNext; });
}
bool ScriptActionAdvPrefabController::CheckGoNext(Text actorName) const {
    auto wanted = actor(actorName);
    return !wanted || wanted->IsGoNext;
}
void ScriptActionAdvPrefabController::SetShow(Text actorName) {
    if (auto wanted = actor(actorName)) wanted->Show();
}
void ScriptActionAdvPrefabController::SetHide(Text actorName) {
    if (auto wanted = actor(actorName)) wanted->Hide();
}
void ScriptActionAdvPrefabController::Pause(bool on) {
    isPaused = on;
    for (auto& [name, each] : actorDict) {
        if (each) each->Pause(on);
    }
}

// ---- one actor
Animator* ScriptActionAdvPrefabActorController::animator() const { return get<Animator>(); }
bool ScriptActionAdvPrefabActorController::SetDisplay(int32_t genderType) {
    // The conditions are not the gender numbers: Male is 2, but so is genderType for a female
    // player. Comparing them directly would show her the male actors, hence one test for each. Any
    // other genderType sees only the actors that are there for everybody.
    bool isSeen = displayCond == DisplayCond::Always || (displayCond == DisplayCond::Male && genderType == 1) ||
                  (displayCond == DisplayCond::Female && genderType == 2);
    gameObject().isActive(isSeen);
    return isSeen;
}
void ScriptActionAdvPrefabActorController::SetGender(int32_t genderType) {
    if (animator()) animator()->integer("gender", genderType);
}
bool ScriptActionAdvPrefabActorController::PlayAnimator(const std::string& trigger) {
    if (!animator()) return false;
    // A state that lets the story go on must be there, or it would wait for ever.
    IsGoNext = animator()->actions<ScriptActionAdvPrefabActorGoNextState>().empty();
    // Comes after IsGoNext is set; otherwise a state reached at once could call GoNext and have
    // its answer overwritten.
    animator()->trigger(trigger);
    return true;
}
void ScriptActionAdvPrefabActorController::Pause(bool isPaused) {
    // Going on sets the speed to 1, whatever it was before the pause.
    if (animator()) animator()->speed(isPaused ? 0 : 1);
}
void ScriptActionAdvPrefabActorController::lateUpdate() {
    if (!FollowTarget) return;
    // The offset is added along the axes of the world and doesn't turn with the target. The angles
    // below are added one axis at a time.
    gameObject().position(FollowTarget->position() + followOffsetPosition);
    gameObject().eulerAngles(FollowTarget->eulerAngles() + followOffsetAngle);
}
void ScriptActionAdvPrefabActorController::PlaySE(const std::string& se) { SoundManager::playSe(se); }
void ScriptActionAdvPrefabActorController::PlayVoice(const std::string& voice) {
    SoundManager::playVoice(voice, [] {
        if (!SoundManager::isBusyVoice("")) ScriptManager::closeCaptions(); // else the next one has begun
    });
    auto sounds = SoundManager::Instance();
    auto sheet = sounds ? sounds->GetCueSheet(voice) : "";
    // Captions are found by voice and cue sheet together; without a sheet there is nothing to look
    // up, and the voice plays without one.
    if (sheet.empty()) return;
    auto caption = table<CampaignVoiceCaptionsMaster>().getEntityFromId(voice, sheet);
    if (caption) ScriptManager::setCaptions(caption->text);
}
void ScriptActionAdvPrefabActorController::ShowActor(const std::string& actorName) {
    // Prepare hangs the scene below the controller's object, so an actor finds the controller by
    // looking upwards. The call goes through actorDict and so cannot bring out an actor that was
    // left out for this player.
    if (auto scene = gameObject().getAbove<ScriptActionAdvPrefabController>()) scene->SetShow(actorName);
}
void ScriptActionAdvPrefabActorController::HideActor(const std::string& actorName) {
    if (auto scene = gameObject().getAbove<ScriptActionAdvPrefabController>()) scene->SetHide(actorName);
}
void ScriptActionAdvPrefabActorGoNextState::enter() {
    if (auto actor = machine().get<ScriptActionAdvPrefabActorController>()) actor->GoNext();
    finish();
}

// ---- what else a scene has
void ScriptActionAdvPrefabCameraLocator::lateUpdate() {
    if (!Locator || !targetRig) return;
    targetRig->position(Locator->position());
    targetRig->rotation(Locator->rotation());
    if (!scaleToCameraParameter) return;
    // A local scale of (0.3, 1000, 60) gives a nearest distance of 0.3, a farthest of 1000 and an
    // angle of 60.
    auto lens = Locator->localScale();
    for (auto camera : targetRig->allBelow<Camera>()) {
        camera->nearest(lens.x);
        camera->farthest(lens.y);
        camera->fieldOfView(lens.z);
    }
}
void ScriptActionAdvPrefabLightSetting::start() {
    // The light belongs to no single scene, so its present values are copied before the lines
    // below replace them.
    restore = [ambient = SceneLight::ambient(), mist = SceneLight::fog()] {
        SceneLight::ambient(ambient);
        SceneLight::fog(mist);
    };
    SceneLight::ambient(ambientColor);
    SceneLight::fog({fog, fogColor, fogStartDistance, fogEndDistance, fogMode, fogDensity});
}
void ScriptActionAdvPrefabLightSetting::destroyed() {
    // Empty if start never ran; then nothing was changed either.
    if (restore) restore();
}
}
