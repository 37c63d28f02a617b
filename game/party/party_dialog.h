#pragma once
// The base of the party's questions and notices. Each answers once, stays until its caller closes it, and then is as
// new.
#include "game/common/kinds/system_se_kind.h"
#include "game/party/party_organization_confirm_item_draw.h"
#include "game/ui/common/base_dialog.h"

namespace game {
class PartyListViewItem;
class UICommonButton;

class PartyDialog : public BaseDialog {
public:
    enum class State : int32_t { INIT, OPEN, INPUT, SELECTED, CLOSE };
    using CallbackFunc = std::function<void(bool isDecide)>;
    using Party = Ref<PartyListViewItem>;
    using Icons = WiredList<PartyOrganizationConfirmItemDraw>;

    Ptr<Label> titleLabel, messageLabel, decideLabel, cancelLabel, closeLabel;
    Ptr<UICommonButton> decideButton, cancelButton, closeButton;

    virtual void Init();
    void Close(Callback callback = nullptr);
    void OnClickDecide() { answer(decideSound, true); }
    void OnClickCancel() { answer(SystemSeKind::CANCEL, false); }
    void OnClickClose() { answer(SystemSeKind::CANCEL, false); }
    COMPONENT(PartyDialog)

protected:
    enum class Buttons { AsBefore, DecideAndCancel, CloseOnly };
    bool begin(CallbackFunc callback); // false: it is open already
    void openWindow();
    void answer(SystemSeKind sound, bool isDecide);
    void setButtons(Buttons buttons, bool hasBackKey = true);
    // Texts by what their names begin with: KEY_TITLE, KEY_MESSAGE and those of the buttons.
    void write(const std::string& key, Buttons buttons);
    static void showParty(const Icons& icons, const Party& party);

    State state = State::INIT;
    SystemSeKind decideSound = SystemSeKind::DECIDE;
    CallbackFunc callbackFunc;
    Callback closeCallbackFunc;
};
}
