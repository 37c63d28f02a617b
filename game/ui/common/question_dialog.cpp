/*
 * Leads a window from INIT through OPEN, INPUT, SELECTED and CLOSE back to INIT. ask() takes a
 * free window, restores the layout's words, fills it and opens it; answer() hands one result to
 * the stored callback; Close() ends in Init(), which frees the window for the next caller.
 */
#include "game/ui/common/question_dialog.h"
#include "engine/core/log.h"
#include "engine/view/label.h"
#include "engine/view/pointer.h"
#include "game/common/ui/android_back_key_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/sound/sound_manager.h"
#include "game/ui/parts/ui_common_button.h"

namespace game {
FIELDS(QuestionDialog, titleLabel, messageLabel, decideLabel, cancelLabel, closeLabel, decideButton, cancelButton,
       closeButton)
CALLABLE(QuestionDialog, OnClickDecide, OnClickCancel, OnClickClose)

void QuestionDialog::Init() {
    useLayoutWords();
    state = State::INIT;
    gameObject().isActive(false);
    BaseDialog::Init();
}
void QuestionDialog::useLayoutWords() {
    // The first call saves the words before anything overwrites them. Labels and entries are
    // paired by position, so a missing label still gets an empty entry.
    bool isFirst = layoutWords.empty();
    size_t next = 0;
    for (auto label : {titleLabel, messageLabel, decideLabel, cancelLabel, closeLabel}) {
        if (isFirst) layoutWords.push_back(label ? LayoutWords{label->text(), label->words()} : LayoutWords());
        auto& [text, key] = layoutWords[next++];
        if (label && !key.empty())
            label->words(key);
        else
            show(label, text);
    }
}
void QuestionDialog::ask(CallbackFunc callback, const std::function<void()>& fill, MaskType mask) {
    // Comes before the check, since a window that is closing stays in CLOSE until the callback in
    // Close() has run Init().
    endClosing();
    if (state != State::INIT) {
        if (callback) callback(false);
        return;
    }
    gameObject().isActive(true);
    useLayoutWords();
    try {
        fill();
    } catch (const std::exception& failure) {
        engine::log::error(gameObject().name() + " can't be shown: " + failure.what());
        // Hides the window and returns it to INIT, so a failed filling doesn't block the next
        // caller. The callback is moved away only further down and can still be told.
        Init();
        if (callback) callback(false);
        return;
    }
    callbackFunc = std::move(callback);
    state = State::OPEN;
    BaseDialog::Open([this] { state = State::INPUT; }, mask);
}
bool QuestionDialog::askAgain(CallbackFunc callback) {
    if (state != State::SELECTED) return false;
    Pointer::isNew(gameObject());
    callbackFunc = std::move(callback);
    state = State::INPUT;
    return true;
}
void QuestionDialog::Close(Callback callback) {
    closeCallbackFunc = std::move(callback);
    state = State::CLOSE;
    BaseDialog::Close([this] {
        // Runs before the caller's callback, which may therefore ask with this same window again.
        Init();
        callOnce(closeCallbackFunc);
    });
}
void QuestionDialog::answer(std::optional<SystemSeKind> sound, bool isDecide) {
    if (state != State::INPUT) return;
    state = State::SELECTED;
    if (sound) SoundManager::playSystemSe(*sound);
    // The callback is taken out before it is called: if it uses askAgain(), the new callback it
    // stores there isn't wiped afterwards.
    if (auto callback = std::exchange(callbackFunc, nullptr)) callback(isDecide);
}

void QuestionDialog::setButtons(Buttons buttons, bool hasBackKey) {
    if (buttons == Buttons::AsBefore) return;
    bool isQuestion = buttons == Buttons::DecideAndCancel;
    auto set = [](UICommonButton* button, bool isShown) {
        if (!button) return;
        button->gameObject().isActive(isShown);
        if (isShown) button->SetState(Button::State::Normal, true);
    };
    set(decideButton, isQuestion);
    set(cancelButton, isQuestion);
    set(closeButton, !isQuestion);
    // A tap beside the window can stand for the close button, but not for a choice between two.
    SetMaskTouchCloseEnabled(!isQuestion); // there is nothing to decide
    auto back = isQuestion ? cancelButton.get() : closeButton.get();
    if (!hasBackKey || !back) return;
    closeBtnObject(&back->gameObject());
    AndroidBackKeyManager::AddBackBtn(closeBtnObject()); // the window is shown already
}
void QuestionDialog::write(const std::string& key, Buttons buttons) {
    auto text = [&](const char* part) { return game::text(key + part); };
    show(titleLabel, text("_TITLE"));
    show(messageLabel, text("_MESSAGE"));
    if (buttons == Buttons::CloseOnly) return show(closeLabel, text("_CLOSE"));
    // AsBefore gets here too and writes these two texts; only CloseOnly has returned.
    show(decideLabel, text("_DECIDE"));
    show(cancelLabel, text("_CANCEL"));
}
}
