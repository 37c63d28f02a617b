// What the player can do while a story runs: skip it, read it again, let it run, cut a voice, push the window aside.
#include "engine/view/pointer.h"
#include "engine/view/sprite.h"
#include "game/common/ui/android_back_key_manager.h"
#include "game/common/ui/touch.h"
#include "game/sound/sound_manager.h"
#include "game/story/script_back_log.h"
#include "game/story/script_dialogs.h"
#include "game/story/script_manager.h"
#include "game/story/script_message_manager.h"
#include "game/story/script_select_dialog.h"
#include "game/ui/parts/ui_common_button.h"

namespace game {
using Se = SeManager::SystemSeKind;

void ScriptManager::showSkipButton() { skipButton->gameObject().isActive(isSkip); }
static void showLogButtons(ScriptManager& m, bool isShown) {
    for (auto button : {m.backLogButton.get(), m.autoMessageButton.get()})
        button->gameObject().isActive(isShown && m.isBackLog);
}

// ---- skipping
void ScriptManager::OnClickSkip() {
    if (inputTopMode != InputTopMode::NORMAL || isSelectBranch || !isSkip || isRequestSkip) return;
    SoundManager::playSystemSe(Se::DECIDE);
    SkipConfirm();
}
void ScriptManager::SkipConfirm() {
    inputTopMode = InputTopMode::SKIP_CONFIRM;
    PausePlaySpeed(false);
    skipConfirmDialog->Open(isCollection, whileAlive([this](auto result) { EndSkipConfirm(int32_t(result)); }));
}
void ScriptManager::EndSkipConfirm(int32_t result) {
    using Kind = ScriptSkipDialog::ResultKind;
    inputTopMode = InputTopMode::NORMAL;
    if (Kind(result) != Kind::CANCEL) {
        SoundManager::stopVoiceAll(0);
        isRequestSkip = true;
        isSkipExit = Kind(result) == Kind::EXIT;
        isSkippedInCollection = isCollection && !isSkipExit;
    }
    skipConfirmDialog->Close();
    ResumePlaySpeed();
}

// ---- the back log
void ScriptManager::OnClickBackLog() {
    if (!isBackLog || !messageManager->IsOpen() || backLogDialog->IsEmptyLog() || inputTopMode != InputTopMode::NORMAL)
        return;
    AndroidBackKeyManager::RemoveBackBtn(&backLogButton->gameObject());
    inputTopMode = InputTopMode::BACK_LOG;
    PausePlaySpeed(false);
    SoundManager::playSystemSe(Se::DECIDE);
    backLogDialog->Open(whileAlive([this] { OnEndBackLog(); }));
}
void ScriptManager::OnEndBackLog() {
    SoundManager::playSystemSe(Se::CANCEL);
    backLogDialog->Close();
    ResumePlaySpeed();
    inputTopMode = InputTopMode::NORMAL;
    AndroidBackKeyManager::AddBackBtn(&backLogButton->gameObject());
    if (isTVoice && !SoundManager::isBusyVoice("")) messageManager->RequestFastMessage();
}

// ---- automatic play
void ScriptManager::OnClickAutoMessage() {
    if (!isBackLog || !messageManager->IsOpen() || inputTopMode != InputTopMode::NORMAL) return;
    isAutoMessage = !isAutoMessage;
    autoMessageSprite->spriteName(isAutoMessage ? "btn_auto_on" : "btn_auto_off");
    SoundManager::playSystemSe(isAutoMessage ? Se::DECIDE : Se::CANCEL);
}

// ---- touches
void ScriptManager::OnTouchFullScreen() {
    if (inputTopMode == InputTopMode::SKIP_VOICE) isRequestVoiceCancel = true;
    if (inputTopMode != InputTopMode::SHOW_BACK) return;
    inputTopMode = InputTopMode::NORMAL;
    messageManager->SetMessageOffMode(false);
    touchFullScreen->isActive(false);
    selectDialog->SetActive(true);
    if (isMessageOffTalkMode) SetTalkName("on");
    ResumePlaySpeed();
}
void ScriptManager::start() {
    swipeListener = Gestures::listen([this](const Ref<Gesture>& swipe) {
        bool isOnStory = swipe->startObject && swipe->startObject->getAbove<ScriptManager>() == this;
        if (isOnStory) OnSwipeBlockPanel(1 << int32_t(swipe->direction));
    });
}
void ScriptManager::OnSwipeBlockPanel(int32_t direction) {
    static constexpr int32_t Up = 1 << int32_t(Gesture::Direction::Up), Down = 1 << int32_t(Gesture::Direction::Down);
    bool isReading = inputTopMode == InputTopMode::NORMAL && state == State::WAIT && !isTVoice &&
                     messageManager->IsWaitTouch() && !messageManager->IsWaitNextTouchDelay();
    if (!isReading || !CTouch::GetIgnoreFingerIDList().empty() || playScriptDataName == "PlayMessage") return;
    if (direction == Down) MessageManagerCloseDown();
    if (direction == Up) MessageManagerOpenUp();
}
void ScriptManager::MessageManagerOpenUp() { messageManager->OpenUp(false); }
void ScriptManager::MessageManagerCloseDown() {
    if (isRequestSkip || state == State::WAIT_EXIT || IsAutoPlay() || SoundManager::isBusyVoice("")) return;
    skipButton->gameObject().isActive(false); // nothing hides the picture
    showLogButtons(*this, false);
    messageManager->CloseDown(false);
}
void ScriptManager::OnMessageManagerEndUpDownAnime() {
    if (messageManager->IsWindowCloseDown()) return;
    showSkipButton();
    showLogButtons(*this, true);
}
}
