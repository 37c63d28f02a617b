#pragma once
// A question with two answers. After a tap it stays, deaf to further ones, until its caller closes it, or goes by
// itself when nobody does. The callback of a question runs once. Whoever has heard his answer may ask the next question
// at any time; others wait until the window has closed.
#include "game/ui/common/window_options.h"

namespace engine {
class Label;
}

namespace game {
class CommonConfirmDialog : public BaseDialog {
public:
    using ClickDelegate = std::function<void(bool isDecide)>;
    using Text = const std::string&;

    Wired<Label> titleLabel, messageLabel, buttonDecideLabel, buttonCancelLabel;

    Label* ButtonDecideLabel() const { return buttonDecideLabel; }
    Label* ButtonCancelLabel() const { return buttonCancelLabel; }
    void Init();
    void Open(Text title, Text message, ClickDelegate func, const QuestionOptions& options = {});
    void EndOpen();
    void Close(Callback callback = nullptr);
    void EndClose();
    void DropWaiting() { waiting.clear(); } // those who asked are gone

    void enable() override;
    void OnClickDecide();
    void OnClickDecide2();
    void OnClickCancel();
    void OnClickClose();
    COMPONENT(CommonConfirmDialog)

protected:
    ClickDelegate clickFunc;
    Callback closeCallbackFunc;
    bool isButtonEnable = false, isDecideBtnSe = false, isUnanswered = false;

private:
    void CloseForgotten() { Close(); }
    std::deque<Callback> waiting; // further questions
    void answer(SystemSeKind sound, bool isDecide);
};
}
