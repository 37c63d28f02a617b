/*
 * Shows a message with three buttons and reports which was pressed. Open() fills in the texts,
 * chooses the message's layout and registers the back key; a click plays its sound and goes to
 * answer(). Clicking doesn't close anything: Close() turns the buttons off, and when it has ended
 * Init() clears and hides the dialog before the caller's callback runs.
 */
#include "game/ui/common/triple_button_dlg_component.h"
#include "engine/view/label.h"
#include "game/common/ui/android_back_key_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/sound/sound_manager.h"
#include "game/ui/parts/ui_common_button.h"

namespace game {
FIELDS(TripleButtonDlgComponent, messagePosNormal, messagePosNoTitle, messageHeightNormal, messageHeightNoTitle,
       confirmTitleLabel, confirmDetailLabel, rightBtnLb, middleBtnLb, closeBtnLb, rightBtn, middleBtn, closeBtn)
CALLABLE(TripleButtonDlgComponent, OnClickRight, OnClickMiddle, OnClickCancel)

void TripleButtonDlgComponent::Init() {
    confirmTitleLabel->text({});
    confirmDetailLabel->text({});
    gameObject().isActive(false);
    BaseDialog::Init();
}
void TripleButtonDlgComponent::Open(const std::string& title, const std::string& msg, const std::string& closeBtnText,
                                    const std::string& middleBtnText, const std::string& rightBtnText,
                                    CallbackFunc callback, int32_t fontSize, int32_t positionY, int32_t spacingY,
                                    bool canMaskTouchClose, SystemSeKind middleSe, SystemSeKind rightSe) {
    gameObject().isActive(true);
    // A callback still waiting from before is replaced without being called.
    callbackFunc_ = std::move(callback);
    middleSeNo_ = middleSe;
    rightSeNo_ = rightSe;
    confirmTitleLabel->text(title);
    auto& message = *confirmDetailLabel;
    // An empty title gives its room to the message: with the default fields it is 320 high instead
    // of 280.
    message.gameObject().localPosition(title.empty() ? messagePosNoTitle : messagePosNormal);
    message.height(title.empty() ? messageHeightNoTitle : messageHeightNormal);
    message.text(msg);
    message.fontSize(fontSize);
    placeY(message.gameObject(), float(positionY));
    message.spacingY(spacingY);
    closeBtnLb->text(closeBtnText);
    middleBtnLb->text(middleBtnText);
    rightBtnLb->text(rightBtnText);
    SetMaskTouchCloseEnabled(canMaskTouchClose);
    // Must follow the button texts, because it decides by what the close label says.
    SetBackKeyForAndroid();
    BaseDialog::Open(nullptr, MaskType::CLEAR);
}
// Runs on opening and again from enable(), so it has to work on whatever text the label holds
// then.
void TripleButtonDlgComponent::SetBackKeyForAndroid() {
    // Whether a story is taken up again must be said with a button.
    if (closeBtnLb->text() == text("TALKRESUME_CONFIRM_CANCEL"))
        AndroidBackKeyManager::RemoveBackBtn(closeBtn);
    else
        AndroidBackKeyManager::AddBackBtn(closeBtn);
}
void TripleButtonDlgComponent::Close(Callback callback) {
    // No further answer should come from the buttons while the window is on its way out.
    DisableButtons();
    AndroidBackKeyManager::RemoveBackBtn(closeBtn);
    closeCallbackFunc_ = std::move(callback);
    BaseDialog::Close([this] {
        Init();
        callOnce(closeCallbackFunc_);
    });
}

// A missing object, or one without a UICommonButton, is passed over.
static void look(GameObject* object, bool isEnabled) {
    if (auto button = object ? object->get<UICommonButton>() : nullptr) button->isEnabled(isEnabled);
}
// These three take `disabled` but look() takes the opposite, hence the negation: true turns the
// button off.
void TripleButtonDlgComponent::setStateRightButton(bool disabled) { look(rightBtn, !disabled); }
void TripleButtonDlgComponent::setStateMiddleButton(bool disabled) { look(middleBtn, !disabled); }
void TripleButtonDlgComponent::setStateLeftButton(bool disabled) { look(closeBtn, !disabled); }
void TripleButtonDlgComponent::DisableButtons() {
    for (auto button : {rightBtn.get(), middleBtn.get(), closeBtn.get()}) SetEnableButton(button, false);
}
void TripleButtonDlgComponent::SetEnableButton(GameObject* buttonObj, bool isEnable) {
    if (auto button = buttonObj ? buttonObj->get<UICommonButton>() : nullptr)
        button->SetButtonEnableWithCollider(isEnable);
}

void TripleButtonDlgComponent::answer(ResultClicked result) {
    // Emptied before the call, so that a callback which calls setCallback() keeps the new one. A
    // later click still plays its sound but reaches nobody until then.
    if (auto once = std::exchange(callbackFunc_, nullptr)) once(result);
}
void TripleButtonDlgComponent::OnClickRight() {
    SoundManager::playSystemSe(rightSeNo_);
    answer(ResultClicked::RIGHT);
}
void TripleButtonDlgComponent::OnClickMiddle() {
    SoundManager::playSystemSe(middleSeNo_);
    answer(ResultClicked::MIDDLE);
}
void TripleButtonDlgComponent::OnClickCancel() {
    // The one sound that Open() can't change.
    SoundManager::playSystemSe(SystemSeKind::CANCEL);
    answer(ResultClicked::CANCEL);
}
}
