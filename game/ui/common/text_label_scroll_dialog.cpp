/*
 * Shows a title and a long message and closes itself when a button is pressed. Both buttons go
 * through leave(), which plays the sound, waits for the close to end and then calls the action
 * that belongs to the button. Open() starts with Init(), so sounds of one's own must be set after
 * it.
 */
#include "game/ui/common/text_label_scroll_dialog.h"
#include "engine/view/collider.h"
#include "engine/view/label.h"
#include "engine/view/scroll_view.h"
#include "game/masterdata/localization_manager.h"
#include "game/sound/sound_manager.h"

namespace game {
FIELDS(TextLabelScrollDialog, titleLabel, messageLabel, scrollView, closeLabel, decideLabel)
CALLABLE(TextLabelScrollDialog, OnClickCloseButton, OnClickDecideButton)

void TextLabelScrollDialog::Init() {
    BaseDialog::Init();
    titleLabel->text({});
    messageLabel->text({});
    show(closeLabel, text("COMMON_CONFIRM_CLOSE"));
    show(decideLabel, text("COMMON_CONFIRM_DECIDE"));
    closeAction_ = decideAction_ = nullptr;
    decideSE_ = SystemSeKind::DECIDE2;
    closeSE_ = SystemSeKind::CANCEL;
    state_ = State::Close;
}
void TextLabelScrollDialog::Open(const std::string& title, const std::string& message, Callback closeAction,
                                 Callback decideAction) {
    Init();
    BaseDialog::Open(nullptr, MaskType::CLEAR);
    titleLabel->text(title);
    messageLabel->text(message);
    closeAction_ = std::move(closeAction);
    decideAction_ = std::move(decideAction);
    // Needs the new message in place, because it compares the label's height with the panel's.
    ResetScrollPosition();
    state_ = State::Open;
}
void TextLabelScrollDialog::ResetScrollPosition() {
    if (auto collider = messageLabel->get<Collider>()) collider->followsWidget(true);
    auto panel = scrollView->panel();
    // A panel 400 high centres a text of 300; a text of 400 or more begins at the top, as does one
    // without a panel.
    bool isShort = panel && panel->height() > messageLabel->size().y;
    scrollView->contentPivot = isShort ? Pivot::Center : Pivot::Top;
    scrollView->resetPosition();
}

// Takes a pointer to the field, so the action is read when the close has ended.
void TextLabelScrollDialog::leave(State state, SystemSeKind sound, Callback TextLabelScrollDialog::* action) {
    if (state_ != State::Open) return; // on its way out already
    SoundManager::playSystemSe(sound);
    state_ = state;
    BaseDialog::Close([this, action] {
        // Copied out first, since Init() empties both actions. Calling it last lets it open the
        // dialog again.
        auto last = this->*action;
        Init();
        Call(last);
    });
}
void TextLabelScrollDialog::OnClickCloseButton() {
    leave(State::Close, closeSE_, &TextLabelScrollDialog::closeAction_);
}
void TextLabelScrollDialog::OnClickDecideButton() {
    leave(State::Decide, decideSE_, &TextLabelScrollDialog::decideAction_);
}
}
