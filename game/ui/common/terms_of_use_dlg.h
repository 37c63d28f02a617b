#pragma once
// Terms that the player accepts or declines, with a button that shows them whole. It takes one answer and stays until
// its caller closes it. Accepting is remembered before the callback runs.
#include "game/net/network_manager.h"
#include "game/ui/common/base_dialog.h"

namespace game {
class TermsOfUseDlg : public BaseDialog {
public:
    enum class State : int32_t { INIT, OPEN, INPUT, SELECTED, CLOSE };
    using CallbackFunc = std::function<void(bool result)>;
    Wired<Label> titleLabel, messageLabel, showLabel, decideLabel, cancelLabel;

    void Init();
    void Open(const std::string& title, const std::string& message, const std::string& showMessage,
              const std::string& cancelMessage, const std::string& decideMessage,
              NetworkManager::WebViewAddressType address, const std::string& webViewTitle, CallbackFunc callback,
              bool canMaskTouchClose = false); // ignored unless it is closed
    void Close(Callback callback = nullptr);
    State state() const { return state_; }

    void OnClickShow();
    void OnClickDecide();
    void OnClickCancel();
    COMPONENT(TermsOfUseDlg)

private:
    void answer(bool result);
    std::string wvTitle_;
    NetworkManager::WebViewAddressType wvAddress_ = NetworkManager::WebViewAddressType::TERMS;
    State state_ = State::INIT;
    CallbackFunc callbackFunc_;
    Callback closeCallbackFunc_;
};
}
