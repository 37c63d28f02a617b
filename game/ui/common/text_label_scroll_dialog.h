#pragma once
// A title and a long text to scroll, with a close and perhaps a decide button. It closes itself and then tells which
// one was pressed.
#include "game/common/kinds/system_se_kind.h"
#include "game/ui/common/base_dialog.h"

namespace engine {
class ScrollView;
}

namespace game {
class TextLabelScrollDialog : public BaseDialog {
public:
    enum class State : int32_t { Open, Decide, Close };
    Wired<Label> titleLabel, messageLabel;
    Wired<ScrollView> scrollView;
    Ptr<Label> closeLabel, decideLabel;

    std::string closeBtnPath() const override { return "Window/CloseButton"; }
    virtual void Init(); // gives the sounds their standard ones again, as each Open() does
    void Open(const std::string& title, const std::string& message, Callback closeAction,
              Callback decideAction = nullptr);
    void SetCloseSE(SystemSeKind seKind) { closeSE_ = seKind; }
    void SetDecideSE(SystemSeKind seKind) { decideSE_ = seKind; }
    void ResetScrollPosition(); // a short text lies in the middle, a long one begins at its top

    void OnClickCloseButton();
    void OnClickDecideButton();
    COMPONENT(TextLabelScrollDialog)

private:
    void leave(State state, SystemSeKind sound, Callback TextLabelScrollDialog::* action);
    Callback closeAction_, decideAction_;
    State state_ = State::Close;
    SystemSeKind closeSE_ = SystemSeKind::CANCEL, decideSE_ = SystemSeKind::DECIDE2;
};
}
