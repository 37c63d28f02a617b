// Where a story waits for the player's answer: choices, branches, the name of the main character, notices.
#include "game/assets/atlas_manager.h"
#include "game/common/format_text.h"
#include "game/net/network_manager.h"
#include "game/sound/sound_manager.h"
#include "game/story/script_back_log.h"
#include "game/story/script_chara_data.h"
#include "game/story/script_dialogs.h"
#include "game/story/script_log_message.h"
#include "game/story/script_manager.h"
#include "game/story/script_message_manager.h"
#include "game/story/script_replace_string.h"
#include "game/story/script_select_dialog.h"
#include "game/ui/common/common_ui.h"

namespace game {
using Se = SeManager::SystemSeKind;

// A moment later the script goes on, so that the tap doesn't turn the next page too.
static void pause(ScriptManager& m) {
    ++m.jumpsBack; // nobody answers hundreds of questions
    if (m.state != ScriptManager::State::EXECUTE && m.state != ScriptManager::State::WAIT) return; // it failed or ends
    m.state = ScriptManager::State::WAIT;
    m.waitType = "time";
    m.waitCount = m.defaultKeyDelayTime;
}

// ---- choices
void ScriptManager::OnSelectMenu(int32_t index) {
    bool isThere = index >= 0 && size_t(index) < menuLabelList.size();
    if (state != State::WAIT || !isThere) return;
    SoundManager::playSystemSe(Se::DECIDE2);
    SetSelectLogMessage(menuMessageList[size_t(index)]);
    SaveSwitchSelection(std::to_string(executeWaitIndex), std::to_string(index));
    selectDialog->Close();
    auto label = menuLabelList[size_t(index)];
    menuMessageList.clear();
    menuLabelList.clear();
    menuRouteList.clear();
    menuRouteSelectEndIndex = 0;
    isCancelInput = true;
    JumpScript(label);
    ResumePlaySpeed();
    pause(*this);
}
void ScriptManager::OnSelectSwitchCase(int32_t index) {
    if (state != State::WAIT || index >= int32_t(menuMessageList.size())) return;
    SoundManager::playSystemSe(index < 0 ? Se::CANCEL : Se::DECIDE2);
    if (index >= 0) {
        SetSelectLogMessage(menuMessageList[size_t(index)]);
        if (!isCollection && size_t(index) < menuRouteList.size())
            SetScriptRouteSelectParam(executeIndex, menuRouteList[size_t(index)]);
    }
    selectDialog->SelectDecide(index, whileAlive([this](int32_t chosen) { EndSelectSwitchCase(chosen); }));
}
void ScriptManager::EndSelectSwitchCase(int32_t index) {
    selectDialog->Close();
    if (state != State::WAIT || !waitType.starts_with("switchCase")) return; // it was skipped meanwhile
    menuMessageList.clear();
    isCancelInput = true;
    SaveSwitchSelection(std::to_string(executeIndex), std::to_string(index));
    JumpScriptSwitchCase(index);
    menuRouteList.clear();
    menuRouteSelectEndIndex = 0;
    ResumePlaySpeed();
    pause(*this);
}
void ScriptManager::SetSelectLogMessage(Text message) {
    scriptLoop.SetSwitchCase(executeIndex, message);
    if (!scriptLoop.ShouldAddLogSwitchCase(executeIndex, message)) return;
    logMessage->SetFontType({});
    logMessage->AddText(backLogTalkSelectMessageString, backLogTalkSelectColorString);
    logMessage->SetFontType(messageManager->GetFontType());
    logMessage->AddText(formatText(backLogTalkSelectMessage2String, message), backLogTalkSelectColorString);
    logMessage->ReturnText();
}
bool ScriptManager::CheckSwitchType(const Tokens& pd) {
    auto gender = ScriptReplaceString::GetPlayerGenderIndex();
    if (pd.empty()) return true;
    return pd[0] == "masterMale" ? gender == 1 : pd[0] == "masterFemale" ? gender == 2 : pd[0] != "cancel";
}

// ---- a branch that a skip has reached
static void darken(Callback next) {
    if (auto hub = CommonUI::Instance())
        hub->maskFadeout(MaskFade::Kind::BLACK, 1, std::move(next));
    else
        next();
}
void ScriptManager::JumpSelectBranch() {
    inputTopMode = InputTopMode::INPUT;
    darken(whileAlive([this] { EndFadeoutSkipSelectBranch(); }));
}
void ScriptManager::EndFadeoutSkipSelectBranch() {
    inputTopMode = InputTopMode::NORMAL;
    if (waitType != "selectBranch2") return;
    ResetCharaEffect();
    recoverScreen();
    waitType = "selectBranch3";
}
void ScriptManager::ResetCharaEffect() {
    for (auto& each : charaList) {
        if (!each) continue;
        each->StopBackEffect(true);
        each->StopEffect(true);
        each->StopSpecialEffect();
        each->ShakeStop();
    }
}

// ---- the name
static constexpr auto NameBackground = AtlasManager::SkinType::COMMON_BG_01;
void ScriptManager::OpenNameInput() {
    bool isInOrder = !inputCommandIndex.empty() && inputCommandIndex.front() <= executeIndex;
    if (isCollection && isInOrder) {
        JumpScript("inputName");
        return EndNameInput();
    }
    inputTopMode = InputTopMode::INPUT;
    darken(whileAlive([this] { isCollection ? RecoverScreenNameInput() : EndFadeoutNameInput(); }));
}
void ScriptManager::EndFadeoutNameInput() {
    auto atlases = AtlasManager::Instance();
    if (!atlases || atlases->isLoadedSkinData(NameBackground)) return StartNameInput();
    AtlasManager::LoadUISkin(whileAlive([this] { StartNameInput(); }), NameBackground);
}
void ScriptManager::StartNameInput() {
    PausePlaySpeed(false);
    SoundManager::playBgm("BGM_EVENT_2", 1, 0.1f);
    auto hub = CommonUI::Instance();
    if (!hub) return RecoverScreenNameInput();
    hub->OpenUserNameEntry(whileAlive([this] { EndCloseNameInput(); }));
}
void ScriptManager::EndCloseNameInput() {
    if (auto atlases = AtlasManager::Instance()) atlases->ReleaseUISkin(NameBackground);
    std::string name;
    int32_t gender = 0, month = 0, day = 0;
    NetworkManager::GetSignup(name, gender, month, day);
    ScriptReplaceString::SetPlayerName(name);
    ScriptReplaceString::SetPlayerGenderIndex(gender);
    RecoverScreenNameInput();
}
void ScriptManager::RecoverScreenNameInput() {
    recoverScreen();
    EndNameInput();
}
void ScriptManager::EndNameInput() {
    inputTopMode = InputTopMode::NORMAL;
    if (!inputCommandIndex.empty() && inputCommandIndex.front() <= executeIndex)
        inputCommandIndex.erase(inputCommandIndex.begin());
    waitType = "inputname3";
}

// ---- notices
template<class Dialog>
static void openNotice(ScriptManager& m, Dialog& dialog, const std::string& title, const std::string& message,
                       void (ScriptManager::*answer)()) {
    m.inputTopMode = ScriptManager::InputTopMode::NOTIFICATION;
    m.PausePlaySpeed(false);
    SoundManager::playSystemSe(Se::DECIDE);
    dialog.Open(title, message, m.whileAlive([&m, answer] { (m.*answer)(); }), true);
}
void ScriptManager::OpenNotificationDialog(Text, Text title, Text message) {
    openNotice(*this, *notificationDialog, title, message, &ScriptManager::EndNotificationDialog);
}
void ScriptManager::OpenStoryQuestOpenDialog(Text, Text title, Text message) {
    openNotice(*this, *storyOpenDialog, title, message, &ScriptManager::EndStoryQuestOpenDialog);
}
void ScriptManager::EndNotificationDialog() {
    SoundManager::playSystemSe(Se::DECIDE);
    notificationDialog->Close(whileAlive([this] { EndCloseNotificationDialog(); }));
}
void ScriptManager::EndStoryQuestOpenDialog() {
    SoundManager::playSystemSe(Se::DECIDE);
    storyOpenDialog->Close(whileAlive([this] { EndCloseNotificationDialog(); }));
}
void ScriptManager::EndCloseNotificationDialog() {
    ResumePlaySpeed();
    inputTopMode = InputTopMode::NORMAL;
    waitType = "notification3";
    if (addNotificationMessage.empty()) return;
    waitType = "notification"; // one more
    waitTitle = std::exchange(addNotificationTitle, {});
    waitMessage = std::exchange(addNotificationMessage, {});
    isQuestOpen = std::exchange(addNotificationQuestOpen, false);
}
}
