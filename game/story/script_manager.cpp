/*
 * Prepares the story player in two stages. Initialize brings the scene to rest, reads the script's
 * code words and requests the list of existing scripts; the player counts as busy until
 * EndLoadScriptFileListAssetData has run. InitSetting then puts back, before each story, what the
 * last one may have changed: flags, log, buttons, speeds and loaded assets. It relies on
 * Initialize, which creates the render effect controller it uses.
 */
#include "game/story/script_manager.h"
#include "engine/core/log.h"
#include "engine/device/preferences.h"
#include "engine/view/camera.h"
#include "engine/view/label.h"
#include "engine/view/panel.h"
#include "engine/view/pointer.h"
#include "engine/view/renderer.h"
#include "engine/view/sprite.h"
#include "game/assets/asset_manager.h"
#include "game/common/option_manager.h"
#include "game/common/ui/android_back_key_manager.h"
#include "game/figure/ex_ui_mesh_renderer.h"
#include "game/figure/ex_ui_sprite_renderer.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/script.h"
#include "game/mission/mission_notify_manager.h"
#include "game/sound/sound_manager.h"
#include "game/story/script_action_adv_prefab_controller.h"
#include "game/story/script_action_render_effect_controller.h"
#include "game/story/script_back_log.h"
#include "game/story/script_chara_data.h"
#include "game/story/script_dialogs.h"
#include "game/story/script_log_message.h"
#include "game/story/script_message_manager.h"
#include "game/story/script_select_dialog.h"
#include "game/story/script_viewer.h"
#include "game/story/script_voice_text.h"
#include "game/ui/parts/ui_common_button.h"

namespace game {
FIELDS(ScriptManager, messageManager, logMessage, backLogDialog, selectDialog, skipConfirmDialog, notificationDialog,
       storyOpenDialog, systemPanel, blockPanel, actionPanel, renderPanel, normalOperationBase, skipButton,
       backLogButton, autoMessageButton, autoMessageSprite, touchFullScreen, fastPlayMark, chapterSubTitleBase,
       chapterSubTitleLabel, scriptPlayBase, margeCamera, renderTextureCamera, mapCamera, ui2dCamera, stretchBase,
       shakeRoot, cameraScale, cameraPosition, cameraRoll1, cameraRoll2, spriteMask, figureBase, backEffectBase,
       effectBase, fowardEffectBase, specialEffectBase, communicationCharaEffectBase, backSprite1, backSprite2,
       pictureFrameSprite, meshRenderBase, meshCaptureBase, meshAdvPrefabRenderBase, meshFadeBase, meshFlashBase,
       charaMeshFlashBase, meshWipeBase, meshExWipeBase, scriptActionAdvPrefabController, voiceText, viewer)
CALLABLE(ScriptManager, OnClickSkip, OnClickBackLog, OnClickAutoMessage, OnTouchFullScreen, OnSwipeBlockPanel,
         OnMessageManagerEndUpDownAnime, OnShake, OnFlashRequest, OnFlashDepRequest)

ScriptManager::ScriptManager() = default;
// The listener is taken off here, or a later swipe could call into a destroyed object.
ScriptManager::~ScriptManager() { Gestures::unlisten(swipeListener); }

// ---- which stories there are
void ScriptManager::Initialize() {
    state = State::NONE;
    RenderCameraQuit();
    charaList = {};
    flagDataList.clear();
    // Half the width and height, so the range is measured from the middle.
    stretchBaseRange = {float(stretchBase->width() / 2), float(stretchBase->height() / 2)};
    // Each mesh gets a material of its own, so a value set on one wipe does not show on the other.
    for (auto wipe : std::initializer_list<ExUIMeshRenderer*>{meshWipeBase, meshExWipeBase})
        wipe->material(Material::create(Shader::find("Custom/ScriptActionWipe")));
    scriptActionRenderEffectController = make<ScriptActionRenderEffectController>(meshRenderBase->material());
    scriptEncryptSettings = make<ScriptEncryptSettings>();

    std::pair<std::string*, const char*> texts[] = {
        {&codeCommentString, "SCRIPT_ACTION_CODE_COMMENT"},
        {&codeLabelString, "SCRIPT_ACTION_CODE_LABEL"},
        {&codeSceneString, "SCRIPT_ACTION_CODE_SCENE"},
        {&codeTalkString, "SCRIPT_ACTION_CODE_TALK"},
        {&codeSwitchCaseString, "SCRIPT_ACTION_CODE_SWITCH_CASE"},
        {&codeSwitchCaseSplitString, "SCRIPT_ACTION_CODE_SWITCH_CASE_SPLIT"},
        {&codeSwitchEndString, "SCRIPT_ACTION_CODE_SWITCH_END"},
        {&codeInsertString, "SCRIPT_ACTION_CODE_INSERT"},
        {&codeVoiceString, "SCRIPT_ACTION_CODE_VOICE"},
        {&codeReturnString, "SCRIPT_ACTION_CODE_RETURN"},
        {&backLogTalkStartString, "SCRIPT_ACTION_BACK_LOG_TALK_START"},
        {&backLogTalkEndString, "SCRIPT_ACTION_BACK_LOG_TALK_END"},
        {&backLogTalkSelectMessageString, "SCRIPT_ACTION_LOG_SELECT_MESSAGE"},
        {&backLogTalkSelectMessage2String, "SCRIPT_ACTION_LOG_SELECT_MESSAGE2"},
        {&backLogTalkSelectColorString, "SCRIPT_ACTION_LOG_SELECT_COLOR"}};
    // The words are copied once here, so a change of the localized texts takes effect only after
    // the next Initialize. The game:: is needed because the loop's own `text` hides the function.
    for (auto& [text, key] : texts) *text = game::text(key);

    clearTexts();
    logMessage->Quit();
    skipConfirmDialog->Init();
    notificationDialog->Init();
    storyOpenDialog->Init();
    ReleaseAsset();
    messageManager->ResetLongPress();
    messageManager->QuitScreen();
    resetPresentation();
    for (auto& panel : {systemPanel, blockPanel, actionPanel, renderPanel}) panel->gameObject().isActive(false);
    for (auto& camera : {margeCamera, renderTextureCamera, mapCamera, ui2dCamera}) camera->gameObject().isActive(false);
    DebugProcessScript(-1, State::NONE);
    tVoiceWaitCount = 0;
    isPlayTVoice = isEffectMessageStopping = isPlayScenarioWithMap = false;

    // Set before the request, so that an answer arriving at once can clear it again.
    isInitBusy = true;
    // Tied to this object's life, since the list may arrive after it is gone.
    auto whenLoaded = whileAlive([this](const Ref<AssetData>& entry) { EndLoadScriptFileListAssetData(entry); });
    // If the load cannot even start, no callback will come; finishing with an empty list keeps the
    // player from staying busy.
    if (!AssetManager::loadAssetStorage(std::string(textPath) + "ScriptFileList", whenLoaded))
        EndLoadScriptFileListAssetData({});
}
// Also takes a null list, which leaves no known scripts but still ends the initialization.
void ScriptManager::EndLoadScriptFileListAssetData(const Ref<AssetData>& list) {
    scriptFileList.clear();
    auto objects = list ? list->GetObjectNameList() : std::vector<std::string>();
    // Only the first object of the asset is read; a text that cannot be had counts as empty.
    auto text = objects.empty() ? std::nullopt : list->GetDecryptObjectText(objects[0]);
    for (auto name : script::split(text.value_or(""), '\n')) {
        // Names are kept without line ends and ".txt", so "0100.txt\r" is stored as "0100", and
        // IsExistScriptFile has to be asked in that form.
        std::erase(name, '\r');
        while (name.find(".txt") != name.npos) name.erase(name.find(".txt"), 4);
        if (!name.empty()) scriptFileList.insert(name);
    }
    // Released only now that the names have been copied out of it.
    if (list) AssetManager::releaseAsset(list);
    isInitBusy = false;
}
bool ScriptManager::IsExistScriptFile(Text scriptName) {
    // False as well while there is no instance or the list has not arrived, so it says little
    // before isInitBusy is cleared.
    return Instance() && Instance()->scriptFileList.contains(scriptName);
}
std::string ScriptManager::GetKey(Text scriptName) const {
    // Before Initialize there are no settings, and the answer is an empty key; GetEncryptEntity
    // gives null then.
    return scriptEncryptSettings ? scriptEncryptSettings->GetKey(scriptName) : "";
}
Ref<ScriptEncryptEntity> ScriptManager::GetEncryptEntity(Text scriptName) const {
    return scriptEncryptSettings ? scriptEncryptSettings->GetEntity(scriptName) : nullptr;
}

// ---- before each story
void ScriptManager::InitSetting() {
    messageManager->SetTapSkip(false);
    // Flags last for one story: the list is built anew from the parameters, the first of them as
    // PM1, the second as PM2.
    flagDataList.clear();
    for (size_t i = 0; i < parameterList.size(); ++i)
        flagDataList.push_back({"PM" + std::to_string(i + 1), parameterList[i]});
    // The last selected branch is carried over, so a story can ask for it before it offers a
    // choice itself.
    flagDataList.push_back({FLAG_NAME_INPUT_SELECT_BRANCH, GetSelectBranchIndex()});

    backLogDialog->ClearLog();
    logMessage->ClearText();
    messageManager->SetTalkNameBack("");
    messageManager->SetFontType({});
    messageManager->ForceOpen();
    logMessage->SetFontType({});

    systemPanel->gameObject().isActive(true);
    blockPanel->gameObject().isActive(true);
    for (auto part : {&viewer->gameObject(), chapterSubTitleBase.get(), fastPlayMark.get(), touchFullScreen.get()})
        part->isActive(false);
    // A story told over the map goes without the two back sprites.
    for (auto back : {backSprite1.get(), backSprite2.get()}) back->gameObject().isActive(!isPlayScenarioWithMap);
    normalOperationBase->isActive(true);

    for (auto button : {autoMessageButton.get(), backLogButton.get()}) {
        button->SetEnable(!isButtonDisable);
        // Visibility follows isBackLog, while isButtonDisable only greys the buttons out; the back
        // key is bound only when both allow it.
        button->gameObject().isActive(isBackLog);
    }
    if (isBackLog && !isButtonDisable) AndroidBackKeyManager::AddBackBtn(&backLogButton->gameObject());
    bool isAutoWanted = Preferences::plain().getInt("ScriptManagerAutoMessage") != 0;
    // The stored wish is only read: a story without a back log plays without auto mode, and the
    // next one that has it follows the wish again.
    isAutoMessage = isAutoWanted && isBackLog && !isButtonDisable;
    autoMessageSprite->spriteName(isAutoMessage ? "btn_auto_on" : "btn_auto_off");
    // Hidden but enabled, so that showing it later is enough to make it work.
    skipButton->gameObject().isActive(false);
    skipButton->SetEnable(true);
    skipConfirmDialog->Init();
    notificationDialog->Init();
    storyOpenDialog->Init();
    messageManager->ResetLongPress();
    resetPresentation();

    isRequestSkip = isExecuteSkip = isCancelInput = false;
    isTalkMask = isTalkDepth = true;
    talkMaskName.clear();
    playSpeed = PlaySpeed::NORMAL;
    requestPlaySpeed = PlaySpeed::NONE;
    isStartModeEnd = isSkipAudioStop = isRequestEffect = isMaskEnabled = isSpriteMaskLoading = isGetReward = false;
    inputTopMode = InputTopMode::NORMAL;
    // Loops and open answers belong to the entries of one script, so neither may reach into the
    // next.
    scriptLoop = {};
    isSwitchCase = false;
    inputCommandIndex.clear();
    scriptActionRenderEffectController->StopGaussianBlur(0);
    // Read for each story, so a changed option applies from the next one on.
    scenarioSpeed = OptionManager::GetScenarioSpeed();
    scenarioTextWaitTimeSecond = OptionManager::GetScenarioTextWaitTimeSecond();
    DebugProcessScript(-1, State::NONE);

    downloadAssetList.clear();
    // Assets of the previous story are released before their lists are cleared, because these
    // names are what the release calls need.
    if (!fontAssetList.empty()) AssetManager::releaseAssetStorage(fontAssetList);
    fontAssetList.clear();
    for (auto& name : audioAssetList) SoundManager::releaseAudioAssetStorage(name);
    audioAssetList.clear();
    MissionNotifyManager::Instance().Withdraw(); // news wait while IsTelling()
}
bool ScriptManager::IsTelling() {
    auto teller = Instance();
    // Waiting and the view modes count as telling too; after an error it is false, so news is not
    // held back by a story that failed.
    return teller && teller->state != State::NONE && teller->state != State::ERROR;
}
}
