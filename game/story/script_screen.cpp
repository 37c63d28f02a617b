// The stage of a story is drawn into a texture, which one mesh shows: so it can be tinted, filtered and kept as a
// still.
#include "engine/view/camera.h"
#include "engine/view/label.h"
#include "engine/view/panel.h"
#include "engine/view/renderer.h"
#include "engine/view/ui_root.h"
#include "game/assets/asset_manager.h"
#include "game/common/common_function.h"
#include "game/effect/common_effect_manager.h"
#include "game/effect/program_effect_manager.h"
#include "game/figure/ex_ui_mesh_renderer.h"
#include "game/figure/ex_ui_sprite_renderer.h"
#include "game/hub/map_camera.h"
#include "game/masterdata/localization_manager.h"
#include "game/story/script_action_adv_prefab_controller.h"
#include "game/story/script_back_log.h"
#include "game/story/script_chara_data.h"
#include "game/story/script_log_message.h"
#include "game/story/script_manager.h"
#include "game/story/script_message_manager.h"
#include "game/story/script_select_dialog.h"
#include "game/story/script_viewer.h"
#include "game/ui/common/common_ui.h"

namespace game {
// ---- the texture
static constexpr int32_t TextureSize = 1024;
static constexpr const char *StageName = "TempScriptActionRednerTexture",
                            *StillName = "captureScriptActionRednerTexture";

// The mask needs a texture with depth, which RenderCameraInit checks. The texture is borrowed and
// has to go back through RenderTexture::release.
Ptr<RenderTexture> ScriptManager::CreateRenderTexture(bool enableMask) const {
    return RenderTexture::temporary(TextureSize, TextureSize, enableMask);
}
// These share one target. That of renderTextureCamera serves as the record of the present stage
// texture, which the functions below read.
static std::array<Camera*, 3> stageCameras(ScriptManager& m) {
    return {m.renderTextureCamera, m.mapCamera, m.ui2dCamera};
}
// Doesn't release the texture used before. The caller must have returned it or keep it himself, as
// RenderCameraSwap does.
static void drawInto(ScriptManager& m, Ptr<RenderTexture> texture) {
    texture->name(StageName);
    for (auto camera : stageCameras(m)) camera->target(texture);
    m.meshRenderBase->SetImage(texture);
}
// The pointer is read before the targets are cleared, and cameras and mesh let go before the
// release, so nothing draws with a texture that is back in the pool. Without a texture it merely
// clears the targets.
static void returnTexture(ScriptManager& m) {
    Ptr<RenderTexture> texture = m.renderTextureCamera->target();
    for (auto camera : stageCameras(m)) camera->target(nullptr);
    if (!texture) return;
    m.meshRenderBase->ClearImage();
    RenderTexture::release(texture);
}
// Such a story begins over the screen that is there, which stays in sight behind a quest's name.
static bool beginsClear(ScriptManager::StartMode mode) {
    using Mode = ScriptManager::StartMode;
    constexpr Mode all[] = {Mode::CLEAR,      Mode::CLEAR_BLACK,      Mode::CLEAR_WHITE,
                            Mode::CLEAR_FULL, Mode::CLEAR_BLACK_FULL, Mode::CLEAR_WHITE_FULL};
    return std::ranges::find(all, mode) != std::end(all);
}
void ScriptManager::RenderCameraInit() {
    auto& camera = *renderTextureCamera;
    camera.layers(1u << layerOf("ScriptStage"));
    margeCamera->gameObject().isActive(true);
    camera.gameObject().isActive(true);
    if (auto root = gameObject().getAbove<UIRoot>()) UIRootReScale::ReScale(root);
    mapCamera->layers(1u << layerOf(MapCamera::LAYER));
    for (auto each : {mapCamera.get(), ui2dCamera.get()}) each->gameObject().isActive(isPlayScenarioWithMap);
    // With a map the stage is drawn after the map's cameras: if ui2dCamera has depth 4, this one
    // gets 5. It then clears the depth alone, as clearing the colour would wipe out the map.
    camera.depth(isPlayScenarioWithMap ? ui2dCamera->depth() + 1 : 1);
    camera.clear(isPlayScenarioWithMap ? Camera::Clear::Depth : Camera::Clear::Colour); // the map stays below
    // A texture that already fits the mask is used on. Otherwise the old one is returned before a
    // new one is taken, so one stage texture is held at a time.
    if (auto old = camera.target(); !old || old->hasDepth() != isMaskEnabled) {
        returnTexture(*this);
        drawInto(*this, CreateRenderTexture(isMaskEnabled));
    }
    // Black is set just for stories that hide what lies below. The others keep the background they
    // find, and ReleaseAsset has left it transparent.
    bool isThrough = startMode == StartMode::THROUGH || startMode == StartMode::THROUGH_BLACK;
    if (!isThrough && !isPlayScenarioWithMap && !beginsClear(startMode))
        camera.background({0, 0, 0, 1}); // else it would show behind the figures
    SetCameraFilter(isThrough && !isPlayScenarioWithMap ? "through" : "");
}
void ScriptManager::RenderCameraQuit() {
    for (auto camera : stageCameras(*this)) camera->gameObject().isActive(false);
    returnTexture(*this);
}
// Hands the present picture to the caller, who now owns it and must release it or swap it in
// again; the stage draws on into swapTexture or a new texture. Without a stage the result is
// empty, and swapTexture isn't taken over.
Ptr<RenderTexture> ScriptManager::RenderCameraSwap(Ptr<RenderTexture> swapTexture) {
    Ptr<RenderTexture> still = renderTextureCamera->target();
    if (!still) return {};
    still->name(StillName);
    drawInto(*this, swapTexture ? swapTexture : CreateRenderTexture(isMaskEnabled));
    return still;
}
// Builds the shader's name from the filter's: "through" gives
// "Custom/Sprite-ScriptActionRenderThrough", while "normal" and the empty name give the plain
// shader. The cast keeps toupper from getting a negative value.
void ScriptManager::SetCameraFilter(Text filterName) {
    auto material = meshRenderBase->material();
    if (!material) return;
    auto name = filterName == "normal" ? "" : filterName;
    if (!name.empty()) name[0] = char(std::toupper(uint8_t(name[0])));
    material->shader(Shader::find("Custom/Sprite-ScriptActionRender" + name));
}
void ScriptManager::tintStage(Colour colour) { meshRenderBase->SetTweenColor(colour); }
// The actors' mesh and the stage's mesh take turns, so hiding one shows the other. If the actors
// aren't shown, nothing is touched.
void ScriptManager::hideActors() {
    auto& actors = meshAdvPrefabRenderBase->gameObject();
    if (!actors.isActive()) return;
    meshAdvPrefabRenderBase->ClearImage();
    meshAdvPrefabRenderBase->SetTweenColor(Colour(0));
    actors.isActive(false);
    meshRenderBase->gameObject().isActive(true);
}
void ScriptManager::clearSpriteMask() {
    spriteMask->texture(nullptr);
    spriteMask->gameObject().isActive(false);
}

// ---- letting go
void ScriptManager::ReleaseAsset() {
    clearSpriteMask();
    for (auto& each : charaList) {
        if (each) each->Destroy();
        each = nullptr;
    }
    pictureFrameSprite->ClearImage();
    pictureFrameSprite->gameObject().isActive(false);
    isBusyPictureFrame = isBusyPictureFrameLoad = isBusyScene = isBusySceneLoad = false;
    for (auto back : {backSprite1.get(), backSprite2.get()}) {
        back->ClearImage();
        back->gameObject().localPosition({});
        back->SetTweenColor({1, 1, 1, 0});
    }
    sceneMainIndex = 0;
    // RenderCameraInit relies on this for stories that begin clear or through, as it sets no
    // background for them.
    renderTextureCamera->background(Colour(0));
    meshCaptureBase->SetTweenColor(Colour(0));
    // The mesh lets go of the still before its texture is released.
    meshCaptureBase->ClearImage();
    if (captureTexture) RenderTexture::release(captureTexture);
    captureTexture = nullptr;
    // Handles that are already null are passed over. reboot makes use of this and empties them
    // first, so that nothing is released to a storage that has forgotten it.
    for (auto asset : {&assetData, &commonAssetData}) {
        if (*asset) AssetManager::releaseAsset(*asset);
        *asset = nullptr;
    }
    flagDataList.clear();
    for (auto part : {&systemPanel->gameObject(), normalOperationBase.get(), &viewer->gameObject()})
        part->isActive(false);
}
// Ends a story from any state without telling anybody: unlike ExitExecuteScript it drops the
// callbacks instead of calling them, and leaves no music assets in the list for later.
void ScriptManager::reboot() {
    state = State::NONE;
    callbackFunc = nullptr; // whoever waited is gone
    onEndRewardSwitchScript = nullptr;
    scriptFileList.clear();
    endMovie();
    hideActors();
    scriptActionAdvPrefabController->Release();
    // The storage forgets its entries by itself.
    assetData = commonAssetData = wipeAssetData = gameDemoAssetData = nullptr;
    clearTexts();
    messageManager->QuitScreen();
    logMessage->Quit();
    selectDialog->Close();
    // Has to come after the asset handles were emptied above.
    ReleaseAsset();
    ReleaseAudioAssetList();
    tintStage(Colour(0));
    RenderCameraQuit();
    for (auto& panel : {systemPanel, blockPanel, actionPanel, renderPanel}) panel->gameObject().isActive(false);
}

// ---- back to how a story begins
template<class T> static void stopTween(GameObject& object) {
    // Stops the tween where it stands and doesn't move it to its end. Callers therefore set the
    // resting value afterwards; set before, it could still be overwritten.
    if (auto tween = object.get<T>()) tween->isEnabled(false);
}
// Ends with InitFade, so the stage is invisible afterwards. Whoever wants to go on with it has to
// tint it again, as recoverScreen does.
void ScriptManager::resetPresentation() {
    InitEffect();
    messageManager->Shake(0, 0, 0, 0);
    Shake(0, 0, 0, 0);
    InitCamera();
    InitCameraRoll();
    InitStretch();
    InitFlash();
    InitWipe();
    InitFade();
}
void ScriptManager::InitEffect() {
    ProgramEffectManager::Destory(specialEffectBase);
    for (auto layer :
         {effectBase.get(), backEffectBase.get(), fowardEffectBase.get(), communicationCharaEffectBase.get()})
        CommonEffectManager::Destroy(layer);
    isLoadCommunicationChara = false;
}
void ScriptManager::Shake(float duration, float cycle, float x, float y) {
    shaking.begin(duration, cycle, x, y);
    OnShake();
}
void ScriptManager::InitCamera() {
    stopTween<ScaleTween>(*cameraScale);
    stopTween<PositionTween>(*cameraPosition);
    cameraScale->localScale(Vec3(1));
    cameraPosition->localPosition({});
    isExecuteCamera = false;
}
void ScriptManager::InitCameraRoll() { SetCameraRoll(0, {}); }
void ScriptManager::InitStretch() {
    auto& stage = stretchBase->gameObject();
    stopTween<ScaleTween>(stage);
    stopTween<PositionTween>(stage);
    stretchName.clear();
    isExecuteStretch = false;
    stage.localScale(Vec3(1));
    stage.localPosition({});
}
void ScriptManager::InitFlash() {
    InitFlashCommand();
    InitFlashDepCommand();
}
void ScriptManager::InitWipe() {
    for (auto wipe : std::initializer_list<ExUIMeshRenderer*>{meshWipeBase, meshExWipeBase}) {
        stopTween<TweenRenderVolume>(wipe->gameObject());
        wipe->ClearImage();
        wipe->SetTweenVolume(0);
        wipe->gameObject().isActive(false);
    }
    // Released after both meshes have cleared their images, and set to null so that a second call
    // releases nothing.
    if (wipeAssetData) AssetManager::releaseAsset(wipeAssetData);
    wipeAssetData = nullptr;
    wipeName.clear();
    isExecuteWipe = isLoadWipe = isWipeFilter = false;
    exWipeType = ExWipeType::None;
}
// Clears the fade's own mesh and also takes the stage's alpha to 0. Both tweens are stopped first,
// since a fade may be running on either.
void ScriptManager::InitFade() {
    for (auto mesh : {meshFadeBase.get(), meshRenderBase.get()}) stopTween<TweenRendererColor>(mesh->gameObject());
    meshFadeBase->SetTweenColor(Colour(0));
    tintStage({1, 1, 1, 0});
    isExecuteFade = false;
    fadeName.clear();
    fadeColor = Colour(0);
}
void ScriptManager::InitMask() {
    auto hub = CommonUI::Instance();
    // During a jump the mask stays, as it hides the entries that rush by; execute takes it away at
    // the line to go on at.
    if (hub && !IsJumpLine()) hub->maskFadeInit();
}

// ---- the chapter's name, when a story has begun behind one that was skipped
void ScriptManager::ShowChapterSubTitle() {
    // The name is shown when a later phase follows a skipped one: with three phases, going from 1
    // to 2 shows it, repeating 2 doesn't. A quest with a single phase never does.
    bool isNew = isSkippedInCollection && questPhaseMax > 1 && preQuestPhase < questPhase;
    chapterSubTitleBase->isActive(isNew);
    if (isNew) {
        chapterSubTitleLabel->text(
            LocalizationManager::Format("SCRIPT_CHAPTER_SUB_TITLE_BASE", chapterSubTitle, questPhase));
        // The tween is reused if there is one, so it must be reset to begin at the start again.
        auto& tween = chapterSubTitleBase->ensure<AlphaTween>();
        tween.value(1);
        tween.isEnabled(true);
        tween.reset();
        tween.play();
        tween.onFinished.set(whileAlive([this] { chapterSubTitleBase->isActive(false); }));
    }
    // Cleared whether the name was shown or not, so one skip announces one chapter at most.
    isSkippedInCollection = false;
    preQuestPhase = questPhase;
}
void ScriptManager::SetIsSkippedInCollectionFalse() {
    // The phases are cleared even if no player exists; the rest needs one.
    questPhase = preQuestPhase = 0;
    auto player = Instance();
    if (!player) return;
    player->isSkippedInCollection = false;
    player->chapterSubTitleBase->isActive(false);
    player->chapterSubTitleLabel->text("");
}
// Ignores both arguments and just hides scriptPlayBase.
void ScriptManager::DebugProcessScript(int32_t, State) {
    if (scriptPlayBase) scriptPlayBase->isActive(false);
}
}
