/*
 * Drives the windows a story opens: a question with two or three answers, and notices with one
 * button. Open() keeps the caller's callback, fills the labels and lets clicks count once
 * BaseDialog::Open() calls back. A click reports to that callback and leaves the window standing;
 * Close() then resets it through Init() before it tells whoever closed it. A notice passes through
 * its states in that order, so it needs Close() before it can open again.
 */
#include "game/story/script_dialogs.h"
#include "engine/view/label.h"
#include "game/masterdata/localization_manager.h"
#include "game/sound/sound_manager.h"

namespace game {
using Se = SeManager::SystemSeKind;
FIELDS(ScriptSkipDialog, normalBase, exitBase, messageLabel, message2Label, buttonDecideLabel, buttonDecide2Label,
       buttonCancelLabel, buttonCancel2Label, buttonExitLabel)
CALLABLE(ScriptSkipDialog, OnClickDecide, OnClickCancel, OnClickExit)
FIELDS(ScriptNotice, messageLabel, titleLabel, closeLabel)
CALLABLE(ScriptNotice, OnClickClose)
FIELDS(ScriptNotificationDialog, titledMessageLabel)
FIELDS(ScriptStoryOpenDialog, infoLabel)

// ---- whether to skip
void ScriptSkipDialog::Init() {
    for (auto& label : {messageLabel, message2Label, buttonDecideLabel, buttonDecide2Label, buttonCancelLabel,
                        buttonCancel2Label, buttonExitLabel})
        show(label, {});
    isButtonEnable = false;
    gameObject().isActive(false);
    BaseDialog::Init();
}
void ScriptSkipDialog::Open(bool isUseExit, ClickDelegate func) {
    clickFunc = std::move(func);
    normalBase->isActive(!isUseExit);
    exitBase->isActive(isUseExit);
    using Text = LocalizationManager;
    show(isUseExit ? message2Label : messageLabel, Text::Get("SCRIPT_ACTION_SKIP_CONFIRM_DETAIL"));
    show(isUseExit ? buttonDecide2Label : buttonDecideLabel, Text::Get("COMMON_CONFIRM_YES"));
    show(isUseExit ? buttonCancel2Label : buttonCancelLabel, Text::Get("COMMON_CONFIRM_NO"));
    if (isUseExit) show(buttonExitLabel, Text::Get("SCRIPT_ACTION_SKIP_CONFIRM_EXIT"));
    isButtonEnable = false;
    BaseDialog::Open([this] { isButtonEnable = true; }, MaskType::CLEAR);
}
void ScriptSkipDialog::answer(ResultKind result) {
    // Takes the permission and clears it in one step, so a second click, or one before the window
    // is fully open, gives no answer.
    if (!std::exchange(isButtonEnable, false)) return;
    SoundManager::playSystemSe(result == ResultKind::CANCEL ? Se::CANCEL : Se::DECIDE2);
    // Runs a copy, because the receiver may open the window again, and that assigns clickFunc
    // while the call is still going on.
    if (auto func = clickFunc) func(result);
}
void ScriptSkipDialog::OnClickDecide() { answer(ResultKind::SKIP); }
void ScriptSkipDialog::OnClickCancel() { answer(ResultKind::CANCEL); }
void ScriptSkipDialog::OnClickExit() { answer(ResultKind::EXIT); }
void ScriptSkipDialog::Close(Callback callback) {
    closeCallbackFunc = std::move(callback);
    isButtonEnable = false;
    BaseDialog::Close([this] {
        Init();
        callOnce(closeCallbackFunc);
    });
}

// ---- notices
void ScriptNotice::Init() {
    // This virtual call also empties the labels of a derived notice. ScriptNotice::SetMessage()
    // passes over an empty title, so the title is cleared separately below.
    SetMessage({}, {});
    show(titleLabel, {});
    show(closeLabel, {});
    state = State::INIT;
    BaseDialog::Init();
}
void ScriptNotice::SetMessage(const std::string& title, const std::string& message) {
    if (!title.empty()) show(titleLabel, title);
    show(messageLabel, message);
}
void ScriptNotificationDialog::SetMessage(const std::string& title, const std::string& message) {
    show(titleLabel, title);
    // The message goes to one of two labels and the other is emptied, so no text of an earlier
    // notice remains.
    show(messageLabel, title.empty() ? message : "");
    show(titledMessageLabel, title.empty() ? "" : message);
}
void ScriptStoryOpenDialog::SetMessage(const std::string& title, const std::string& message) {
    ScriptNotice::SetMessage(title, message);
    show(infoLabel, message.empty() ? "" : text("SUMMON_OPEN_FRIENDQUEST_INFO"));
}
void ScriptNotice::Open(const std::string& title, const std::string& message, Callback callback,
                        bool canMaskTouchClose) {
    if (state != State::INIT) return;
    callbackFunc = std::move(callback);
    SetMessage(title, message);
    show(closeLabel, text("COMMON_CONFIRM_CLOSE"));
    SetMaskTouchCloseEnabled(canMaskTouchClose);
    state = State::OPEN;
    BaseDialog::Open([this] { state = State::INPUT; }, MaskType::CLEAR);
}
void ScriptNotice::OnClickClose() {
    if (state != State::INPUT) return;
    state = State::SELECTED;
    callOnce(callbackFunc);
}
void ScriptNotice::Close(Callback callback) {
    closeCallbackFunc = std::move(callback);
    state = State::CLOSE;
    BaseDialog::Close([this] {
        // Init() brings the state back to INIT first, so the callback may open the next notice at
        // once; before that its Open() would be ignored.
        Init();
        callOnce(closeCallbackFunc);
    });
}
}
