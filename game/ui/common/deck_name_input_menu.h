/*
 * Declares the name dialog and a variant for support decks. Wording and the rule for empty names
 * are virtual, so a variant overrides just these and shares the whole flow of states and
 * callbacks.
 */
#pragma once
// The player gives a party or a support deck a name. It is told once; who opened the dialog closes it.
#include "game/ui/common/question_dialog.h"

namespace engine {
class TextInput;
}
namespace game {
class DeckNameInputMenu : public BaseDialog {
public:
    // INIT while hidden, OPEN until the window has opened, INPUT while taps count, CLOSE until
    // Init() brings back INIT.
    enum class State : int32_t { INIT, OPEN, INPUT, CLOSE };
    using CallbackFunc = std::function<void(bool result, const std::string& changeName)>;
    Ptr<Label> titleLabel, explanationLabel;
    Wired<TextInput> nameInput;
    Ptr<UICommonButton> decideButton;
    Ptr<Label> decideLabel, cancelLabel, clearLabel, initLabel;

    std::string closeBtnPath() const override { return "BaseWindow/CancleButton"; }
    void Init();
    void Open(const std::string& deckName, const std::string& initName, CallbackFunc callback);
    void Close(Callback callback = nullptr);
    void OnChangeInput();
    void ChangeInput(const std::string& inputName);
    void OnClickDecide();
    void OnClickCancel();
    void OnClickClear();
    void OnClickInit();
    void wake() override;
    COMPONENT(DeckNameInputMenu)

protected:
    struct Words { // keys of its texts
        const char *title, *explanation, *clear, *init;
    };
    virtual Words words() const;
    virtual bool mayBeEmpty() const { return false; }

private:
    void fill(const std::string& name);
    void report(bool result, const std::string& name);
    State state = State::INIT;
    CallbackFunc callbackFunc;
    Callback closeCallbackFunc;
    // The name a new one must differ from, the text as last edited, and the one that OnClickInit()
    // puts back.
    std::string baseName, changeName, initName;
};

class SupportDeckNameInputMenu : public DeckNameInputMenu {
public:
    COMPONENT(SupportDeckNameInputMenu)

protected:
    Words words() const override;
};
}
