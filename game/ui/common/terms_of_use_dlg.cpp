/*
 * Asks for consent to a set of terms and takes one answer. A state guards the order of calls:
 * Open() is accepted in INIT, clicks count in INPUT, and the first answer moves on to SELECTED.
 * Close() ends in Init(), which brings INIT back, so the dialog must be closed before it can be
 * opened again.
 */
#include "game/ui/common/terms_of_use_dlg.h"
#include "engine/device/preferences.h"
#include "engine/view/label.h"
#include "game/masterdata/balance_config.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/web_view_manager.h"

namespace game {
FIELDS(TermsOfUseDlg, titleLabel, messageLabel, showLabel, decideLabel, cancelLabel)
CALLABLE(TermsOfUseDlg, OnClickShow, OnClickDecide, OnClickCancel)

void TermsOfUseDlg::Init() {
    for (auto label : {titleLabel.get(), messageLabel.get(), decideLabel.get(), cancelLabel.get()}) show(label, {});
    state_ = State::INIT;
    BaseDialog::Init();
}
void TermsOfUseDlg::Open(const std::string& title, const std::string& message, const std::string& showMessage,
                         const std::string& cancelMessage, const std::string& decideMessage,
                         NetworkManager::WebViewAddressType address, const std::string& webViewTitle,
                         CallbackFunc callback, bool canMaskTouchClose) {
    // Stands before the check, as the end of a close runs Init() and so brings INIT back.
    endClosing();
    if (state_ != State::INIT) {
        // A refused opening is answered at once as if declined; what is on show keeps its own
        // texts and callback.
        if (callback) callback(false);
        return;
    }
    callbackFunc_ = std::move(callback);
    gameObject().isActive(true);
    show(titleLabel, title);
    show(messageLabel, message);
    show(showLabel, showMessage);
    show(cancelLabel, cancelMessage);
    show(decideLabel, decideMessage);
    wvAddress_ = address;
    wvTitle_ = webViewTitle;
    SetMaskTouchCloseEnabled(canMaskTouchClose);
    state_ = State::OPEN;
    // Clicks during the opening are dropped, because INPUT is set when it has ended.
    BaseDialog::Open([this] { state_ = State::INPUT; }, MaskType::CLEAR);
}
void TermsOfUseDlg::Close(Callback callback) {
    closeCallbackFunc_ = std::move(callback);
    state_ = State::CLOSE;
    BaseDialog::Close([this] {
        // Goes before the callback, which therefore finds INIT and may open the dialog again.
        Init();
        callOnce(closeCallbackFunc_);
    });
}

void TermsOfUseDlg::answer(bool result) {
    // The field is emptied before the call, so a callback set meanwhile isn't lost.
    if (auto once = std::exchange(callbackFunc_, nullptr)) once(result);
}
void TermsOfUseDlg::OnClickShow() {
    if (state_ != State::INPUT) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    // The state stays INPUT: the player can still answer, or look again.
    WebViewManager::OpenView(wvTitle_, NetworkManager::getWebViewAddress(wvAddress_), nullptr);
}
void TermsOfUseDlg::OnClickDecide() {
    if (state_ != State::INPUT) return;
    state_ = State::SELECTED;
    SoundManager::playSystemSe(SystemSeKind::DECIDE2);
    Preferences::plain().setText("UsePolicyConsent", BalanceConfig::UsePolicyVersion);
    Preferences::plain().save();
    answer(true);
}
void TermsOfUseDlg::OnClickCancel() {
    if (state_ != State::INPUT) return;
    state_ = State::SELECTED;
    SoundManager::playSystemSe(SystemSeKind::CANCEL);
    answer(false);
}
}
