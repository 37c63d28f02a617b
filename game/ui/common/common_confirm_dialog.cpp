/*
 * Asks one question at a time and queues the others. Open either shows a question or, while
 * another is unanswered, stores it whole in the waiting list. The click handlers meet in answer,
 * which tells the caller and sets a timer that closes the window if he does not. EndClose resets
 * the dialog, tells whoever closed it and then lets the next waiting question in.
 */
#include "game/ui/common/common_confirm_dialog.h"
#include "engine/view/label.h"
#include "game/common/ui/android_back_key_manager.h"
#include "game/common/wrap_control_text.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/localization_manager.h"
#include "game/sound/sound_manager.h"

namespace game {
FIELDS(CommonConfirmDialog, titleLabel, messageLabel, buttonDecideLabel, buttonCancelLabel)
CALLABLE(CommonConfirmDialog, OnClickDecide, OnClickDecide2, OnClickCancel, OnClickClose, CloseForgotten)
static constexpr double Forgotten = 3; // seconds after the answer: whoever asked is gone

void CommonConfirmDialog::Init() {
    for (auto label : {titleLabel.get(), messageLabel.get(), buttonDecideLabel.get(), buttonCancelLabel.get()})
        show(label, {});
    isButtonEnable = isDecideBtnSe = isUnanswered = false;
    gameObject().isActive(false);
    BaseDialog::Init();
}

void CommonConfirmDialog::Open(Text title, Text message, ClickDelegate func, const QuestionOptions& options) {
    endClosing();
    // Title and message are references, so the stored question carries copies: their owners may be
    // gone when its turn comes.
    if (isUnanswered)
        return waiting.push_back([=, this, title = std::string(title), message = std::string(message)] {
            Open(title, message, func, options);
        });
    // The timer of the previous answer may still run and would close this new question.
    cancelCalls("CloseForgotten");
    clickFunc = std::move(func);
    isUnanswered = true;
    show(titleLabel, title);
    if (messageLabel) {
        placeY(messageLabel->gameObject(), options.messageY);
        messageLabel->spacingY(options.spacingY);
        messageLabel->size(options.messageSize);
        // 0 stands for the usual size. It is set before the text is adjusted, since the adjusting
        // uses it.
        messageLabel->fontSize(options.fontSize ? options.fontSize : BalanceConfig::DefaultFontSize);
        WrapControlText::textAdjust(messageLabel, message, messageLabel->fontSize());
    }
    auto orUsual = [](Text own, const char* key) { return own.empty() ? text(key) : own; };
    show(buttonDecideLabel, orUsual(options.decide, "COMMON_CONFIRM_YES"));
    show(buttonCancelLabel, orUsual(options.cancel, "COMMON_CONFIRM_NO"));
    isButtonEnable = false;
    isDecideBtnSe = options.isDecideSe;
    SetMaskTouchCloseEnabled(options.canMaskTouchClose);
    if (baseWindow) placeY(*baseWindow, options.windowY);
    BaseDialog::Open([this] { EndOpen(); }, options.mask);
    if (options.depth) SetPanelDepth(options.depth);
}
void CommonConfirmDialog::EndOpen() { isButtonEnable = true; }
void CommonConfirmDialog::Close(Callback callback) {
    // A window closed by its caller needs no timer; left running, it could close a later question.
    cancelCalls("CloseForgotten");
    closeCallbackFunc = std::move(callback);
    isButtonEnable = isUnanswered = false;
    BaseDialog::Close([this] { EndClose(); });
}
void CommonConfirmDialog::EndClose() {
    Init();
    callOnce(closeCallbackFunc); // which may ask one itself
    // If the callback has asked a question, that one goes first and the queue waits for the next
    // closing. Otherwise just one is let in: with B and C waiting behind A, B opens when A has
    // closed, and C after B.
    if (waiting.empty() || isUnanswered) return;
    auto next = std::move(waiting.front());
    waiting.pop_front();
    next();
}

void CommonConfirmDialog::enable() {
    // Whether a battle is taken up again must be said with a button.
    auto shows = [](Label* label, const char* key) { return label && label->text() == text(key); };
    // For these two texts the back key is not tied to the cancel button.
    if (shows(buttonDecideLabel, "BATTLERESUME_CONFIRM_DECIDE") ||
        shows(buttonCancelLabel, "BATTLERESUME_CONFIRM_CANCEL"))
        return;
    for (auto path : {"Window/CancelButton", "ConfirmWindow/CancelButton"})
        AndroidBackKeyManager::AddBackBtn(gameObject(), path);
}

void CommonConfirmDialog::answer(SystemSeKind sound, bool isDecide) {
    if (!isButtonEnable) return;
    SoundManager::playSystemSe(sound);
    // The flags and the timer are set before the callback. It may open a question, which must not
    // find this one unanswered, or close the window; either cancels the timer. Set afterwards, the
    // timer would hit the new question.
    isButtonEnable = isUnanswered = false;
    callLater("CloseForgotten", Forgotten);
    // Called through a copy, because a new Open replaces clickFunc while the old one is still
    // running.
    if (auto func = clickFunc) func(isDecide); // which may ask the next question
}
void CommonConfirmDialog::OnClickDecide() {
    answer(isDecideBtnSe ? SystemSeKind::DECIDE2 : SystemSeKind::DECIDE, true);
}
void CommonConfirmDialog::OnClickDecide2() { answer(SystemSeKind::DECIDE2, true); }
void CommonConfirmDialog::OnClickCancel() { answer(SystemSeKind::CANCEL, false); }
void CommonConfirmDialog::OnClickClose() { answer(SystemSeKind::DECIDE, false); }
}
