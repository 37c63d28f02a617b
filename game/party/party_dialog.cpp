/*
 * Takes a dialog through its states, from INIT by way of OPEN, INPUT and SELECTED to CLOSE and
 * back to INIT. Opening starts with begin, goes on with the texts, buttons and icons, and ends
 * with openWindow. The first press after that goes through answer to the callback, and the window
 * stays up until Close, which resets everything through Init.
 */
#include "game/party/party_dialog.h"
#include "engine/view/label.h"
#include "game/common/ui/android_back_key_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/party/party_list_view_item.h"
#include "game/sound/sound_manager.h"
#include "game/ui/parts/ui_common_button.h"

namespace game {
FIELDS(PartyDialog, titleLabel, messageLabel, decideLabel, cancelLabel, closeLabel, decideButton, cancelButton,
       closeButton)
CALLABLE(PartyDialog, OnClickDecide, OnClickCancel, OnClickClose)

void PartyDialog::Init() {
    // Empties the labels so that no text of the last use remains where the next write skips a
    // label, such as closeLabel on a question with two buttons.
    for (auto label : {titleLabel, messageLabel, decideLabel, cancelLabel, closeLabel}) show(label, {});
    state = State::INIT;
    gameObject().isActive(false);
    BaseDialog::Init();
}
bool PartyDialog::begin(CallbackFunc callback) {
    if (state != State::INIT && state != State::CLOSE) return false;
    callbackFunc = std::move(callback);
    gameObject().isActive(true);
    return true;
}
void PartyDialog::openWindow() {
    state = State::OPEN;
    // Until the opening has finished the state is OPEN, and answer drops any press.
    BaseDialog::Open([this] { state = State::INPUT; }, MaskType::CLEAR);
}
void PartyDialog::Close(Callback callback) {
    closeCallbackFunc = std::move(callback);
    state = State::CLOSE;
    BaseDialog::Close([this] {
        // The reset comes first, so that the callback can open this same dialog again.
        Init();
        callOnce(closeCallbackFunc);
    });
}
void PartyDialog::answer(SystemSeKind sound, bool isDecide) {
    if (state != State::INPUT) return;
    state = State::SELECTED;
    SoundManager::playSystemSe(sound);
    // The callback leaves the member before it runs, since it may close this dialog or open it
    // with a new one.
    if (auto callback = std::exchange(callbackFunc, nullptr)) callback(isDecide);
}

void PartyDialog::setButtons(Buttons buttons, bool hasBackKey) {
    if (buttons == Buttons::AsBefore) return;
    bool isQuestion = buttons == Buttons::DecideAndCancel;
    auto set = [](UICommonButton* button, bool isShown) {
        if (!button) return;
        button->gameObject().isActive(isShown);
        if (isShown) button->SetState(Button::State::Normal, true);
    };
    set(decideButton, isQuestion);
    set(cancelButton, isQuestion);
    set(closeButton, !isQuestion);
    // The back key stands for cancel on a question and for close on a notice.
    auto back = isQuestion ? cancelButton.get() : closeButton.get();
    if (hasBackKey && back) closeBtnObject(&back->gameObject());
}
void PartyDialog::write(const std::string& key, Buttons buttons) {
    auto text = [&](const char* part) { return LocalizationManager::Get(key + part); };
    show(titleLabel, text("_TITLE"));
    show(messageLabel, text("_MESSAGE"));
    if (buttons == Buttons::CloseOnly) return show(closeLabel, text("_CLOSE"));
    show(decideLabel, text("_DECIDE"));
    show(cancelLabel, text("_CANCEL"));
}
void PartyDialog::showParty(const Icons& icons, const Party& party) {
    for (size_t i = 0; i < icons.size(); ++i)
        icons[i].SetItem(party->GetMember(int32_t(i)), PartyOrganizationConfirmItemDraw::DispMode::VALID);
}
}
