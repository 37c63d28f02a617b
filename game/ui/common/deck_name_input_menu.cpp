/*
 * Runs a dialog in which one name is edited. Open() fills the input, and each edit ends in
 * ChangeInput(), which keeps the text, picks the hint and switches the decide button. Taps count
 * only in the INPUT state, which begins once the opening has ended. An answer leaves through
 * report(), while Close() resets the dialog and then calls its own callback.
 */
#include "game/ui/common/deck_name_input_menu.h"
#include "engine/view/label.h"
#include "engine/view/text_input.h"
#include "game/masterdata/localization_manager.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/user_name_entry_component.h"
#include "game/ui/parts/ui_common_button.h"

namespace game {
FIELDS(DeckNameInputMenu, titleLabel, explanationLabel, nameInput, decideButton, decideLabel, cancelLabel, clearLabel,
       initLabel)
CALLABLE(DeckNameInputMenu, OnChangeInput, OnClickDecide, OnClickCancel, OnClickClear, OnClickInit)
FIELDS(SupportDeckNameInputMenu)

DeckNameInputMenu::Words DeckNameInputMenu::words() const {
    return {"PARTY_ORGANIZATION_INPUT_DECK_NAME_TITLE", "PARTY_ORGANIZATION_INPUT_DECK_NAME_EXPLANATION",
            "PARTY_ORGANIZATION_NAME_CLEAR", "PARTY_ORGANIZATION_NAME_INIT"};
}
DeckNameInputMenu::Words SupportDeckNameInputMenu::words() const {
    return {"SUPPORT_SELECT_INPUT_DECK_NAME_TITLE", "SUPPORT_SELECT_INPUT_DECK_NAME_EXPLANATION",
            "SUPPORT_SELECT_NAME_CLEAR", "SUPPORT_SELECT_DECK_NAME_INIT"};
}

void DeckNameInputMenu::wake() {
    BaseDialog::wake();
    nameInput->onChange.add(this, "OnChangeInput");
}
void DeckNameInputMenu::Init() {
    state = State::INIT;
    gameObject().isActive(false);
    BaseDialog::Init();
}
void DeckNameInputMenu::Open(const std::string& deckName, const std::string& initName, CallbackFunc callback) {
    auto own = words();
    gameObject().isActive(true);
    baseName = deckName;
    this->initName = initName;
    callbackFunc = std::move(callback);
    show(titleLabel, text(own.title));
    show(decideLabel, text("COMMON_CONFIRM_DECIDE"));
    show(cancelLabel, text("COMMON_CONFIRM_CANCEL"));
    show(clearLabel, text(own.clear));
    show(initLabel, text(own.init));
    // baseName must be set by now, since ChangeInput() compares with it: the name as it was leaves
    // the decide button disabled.
    fill(deckName);
    state = State::OPEN;
    BaseDialog::Open([this] {
        // Close() may have come while the window was still opening; its CLOSE must not turn back
        // into INPUT.
        if (state == State::OPEN) state = State::INPUT;
    });
}
void DeckNameInputMenu::Close(Callback callback) {
    closeCallbackFunc = std::move(callback);
    state = State::CLOSE;
    BaseDialog::Close([this] {
        // Resetting comes before the callback, so a callback that opens the dialog again is not
        // undone by it.
        Init();
        callOnce(closeCallbackFunc);
    });
}

void DeckNameInputMenu::fill(const std::string& name) {
    nameInput->value(name);
    // Called directly, so that hint and button fit the new text whether or not setting the value
    // raises onChange.
    ChangeInput(name);
}
void DeckNameInputMenu::OnChangeInput() { ChangeInput(nameInput->value()); }

void DeckNameInputMenu::ChangeInput(const std::string& inputName) {
    changeName = inputName;
    bool isGood = UserNameEntryComponent::isAcceptable(inputName) || (inputName.empty() && mayBeEmpty());
    // With "A" as baseName, typing "A" again disables the button, and "B" enables it if it is
    // acceptable.
    bool isValid = isGood && inputName != baseName;
    show(explanationLabel, UserNameEntryComponent::hint(inputName, words().explanation));
    if (decideButton) decideButton->SetState(isValid ? Button::State::Normal : Button::State::Disabled, true);
}

void DeckNameInputMenu::report(bool result, const std::string& name) {
    // The member is emptied before the call: a second tap finds nothing to call, and a new
    // callback that is set during the call survives.
    if (auto callback = std::exchange(callbackFunc, nullptr)) callback(result, name);
}
void DeckNameInputMenu::OnClickDecide() {
    if (state != State::INPUT || (decideButton && !decideButton->isEnabled())) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE2);
    report(true, LocalizationManager::ReplaceNameTag(changeName, true));
}
void DeckNameInputMenu::OnClickCancel() {
    if (state != State::INPUT) return;
    SoundManager::playSystemSe(SystemSeKind::CANCEL);
    report(false, "");
}
void DeckNameInputMenu::OnClickClear() {
    if (state != State::INPUT) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    fill("");
}
void DeckNameInputMenu::OnClickInit() {
    if (state != State::INPUT) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    fill(initName);
}
}
