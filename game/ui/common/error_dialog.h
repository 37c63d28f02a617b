#pragma once
// A message with a decide and a cancel button, as failures are told. It takes taps between the end of its opening and
// Close(), and leaves the closing to its caller.
#include "game/ui/common/base_dialog.h"

namespace engine {
class Label;
}

namespace game {
class ErrorDialog : public BaseDialog {
public:
    using ClickDelegate = std::function<void(bool isDecide)>;

    Wired<Label> titleLabel, messageLabel;
    Ptr<Label> decideLabel, cancelLabel;
    std::string decideTextCode, cancelTextCode; // keys of the buttons' texts; empty: what the layout says

    void Init();
    void Open(const std::string& title = {}, const std::string& message = {}, ClickDelegate func = nullptr,
              bool ableToCloseTapOutDialog = true);
    void Open(const std::string& title, const std::string& message, const std::string& decideTxt,
              const std::string& cancleTxt, ClickDelegate func = nullptr);
    void Close(Callback callback = nullptr);
    void SetAbleToCloseTapOutDialog(bool able) { SetMaskTouchCloseEnabled(able); }

    void wake() override;
    void enable() override;
    void OnClickDecide();
    void OnClickDecide2();
    void OnClickCancel();
    void OnClickClose();
    void OnDoubleClickGetDevice(); // the device's identifier to the clipboard
    void OnDoubleClickToClearServer() {}
    COMPONENT(ErrorDialog)

private:
    void open(const std::string& title, const std::string& message, ClickDelegate func, bool ableToCloseTapOutDialog);
    void answer(bool isDecide);
    ClickDelegate clickFunc_;
    Callback closeEndFunc_;
    bool isButtonEnable_ = false;
};
}
