#pragma once
// The base of windows that ask or tell something. A derived Open() gives its callback and fills the window:
//
//     ask(std::move(callback), [&] { write("SHOP_BUY", Buttons::DecideAndCancel); });
//
// The callback hears one answer. The window then stays, deaf to further taps, until its caller closes it, and is as
// new after that. Whoever asks while the window is taken, or whose window can't be filled, hears "cancelled" at once.
#include "game/common/kinds/system_se_kind.h"
#include "game/ui/common/base_dialog.h"

namespace game {
class UICommonButton;

class QuestionDialog : public BaseDialog {
public:
    enum class State : int32_t { INIT, OPEN, INPUT, SELECTED, CLOSE };
    using CallbackFunc = std::function<void(bool isDecide)>;

    Ptr<Label> titleLabel, messageLabel, decideLabel, cancelLabel, closeLabel;
    Ptr<UICommonButton> decideButton, cancelButton, closeButton;

    virtual void Init();
    void Close(Callback callback = nullptr);
    void OnClickDecide() { answer(decideSound, true); }
    void OnClickCancel() { answer(SystemSeKind::CANCEL, false); }
    void OnClickClose() { answer(closeSound, false); }
    COMPONENT(QuestionDialog)

protected:
    enum class Buttons { AsBefore, DecideAndCancel, CloseOnly };
    void ask(CallbackFunc callback, const std::function<void()>& fill, MaskType mask = MaskType::CLEAR);
    bool askAgain(CallbackFunc callback); // it still stands after its answer, and now wants another one
    void answer(std::optional<SystemSeKind> sound, bool isDecide); // none when another window asked, which has sounded
    void setButtons(Buttons buttons, bool hasBackKey = true);
    // Texts by what their names begin with: KEY_TITLE, KEY_MESSAGE and those of the buttons.
    void write(const std::string& key, Buttons buttons);

    void useLayoutWords(); // until others are written: each opening finds the window as the first did
    struct LayoutWords {
        std::string text, key;
    };
    std::vector<LayoutWords> layoutWords;
    State state = State::INIT;
    SystemSeKind decideSound = SystemSeKind::DECIDE, closeSound = SystemSeKind::CANCEL;
    CallbackFunc callbackFunc;
    Callback closeCallbackFunc;
};
}
