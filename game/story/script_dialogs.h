#pragma once
// The windows that a story opens: whether to skip it, and two kinds of notices.
#include "game/ui/common/base_dialog.h"

namespace game {
class ScriptSkipDialog : public BaseDialog { // tells one answer each time
public:
    enum class ResultKind : int32_t { CANCEL, SKIP, EXIT };
    using ClickDelegate = std::function<void(ResultKind)>;
    Wired<GameObject> normalBase, exitBase; // two buttons; three, with a way out
    Ptr<Label> messageLabel, message2Label, buttonDecideLabel, buttonDecide2Label, buttonCancelLabel,
        buttonCancel2Label, buttonExitLabel;

    void Init();
    void Open(bool isUseExit, ClickDelegate func);
    void Close(Callback callback = nullptr);
    void OnClickDecide();
    void OnClickCancel();
    void OnClickExit();
    COMPONENT(ScriptSkipDialog)

private:
    void answer(ResultKind result);
    ClickDelegate clickFunc;
    Callback closeCallbackFunc;
    bool isButtonEnable = false;
};

// One button, which runs `callback`; whoever opened it closes it there. While one is open a further Open() is ignored.
class ScriptNotice : public BaseDialog {
public:
    enum class State : int32_t { INIT, OPEN, INPUT, SELECTED, CLOSE };
    Ptr<Label> messageLabel, titleLabel, closeLabel;

    void Init();
    void Open(const std::string& title, const std::string& message, Callback callback, bool canMaskTouchClose = true);
    void Close(Callback callback = nullptr);
    void OnClickClose();
    std::string closeBtnPath() const override { return "Window/CloseButton"; }
    COMPONENT(ScriptNotice)

protected:
    virtual void SetMessage(const std::string& title, const std::string& message);

private:
    State state = State::INIT;
    Callback callbackFunc, closeCallbackFunc;
};
class ScriptNotificationDialog : public ScriptNotice {
public:
    Ptr<Label> titledMessageLabel; // below a title; messageLabel without one
    COMPONENT(ScriptNotificationDialog)

protected:
    void SetMessage(const std::string& title, const std::string& message) override;
};
class ScriptStoryOpenDialog : public ScriptNotice { // a quest has opened
public:
    Ptr<Label> infoLabel;
    COMPONENT(ScriptStoryOpenDialog)

protected:
    void SetMessage(const std::string& title, const std::string& message) override;
};
}
