/*
 * Runs a yes-or-no dialog that shows either scrolling text or a picture. Every opening goes
 * through begin, which stores the click handler, undoes label styling and starts BaseDialog::Open;
 * the opener then fills in the text or the picture. The buttons work once the opening has
 * finished, and the first answer locks them again. An answer closes nothing: the caller calls
 * Close, which ends by restoring the two-button layout through Init.
 */
#include "game/hub/scroll_confirm_dialog.h"
#include "engine/view/label.h"
#include "engine/view/scroll_view.h"
#include "engine/view/sprite.h"
#include "game/assets/atlas_manager.h"
#include "game/header/event_info_counters.h"
#include "game/masterdata/localization_manager.h"
#include "game/sound/sound_manager.h"

namespace game {
FIELDS(ScrollConfirmDialog, titleLabel, scrollLabel, messageLabel, buttonDecideLabel, buttonCancelLabel, scrollView,
       descriptionSprite, buttonDecideObject, buttonCancelObject)
CALLABLE(ScrollConfirmDialog, OnClickDecide, OnClickDecide2, OnClickCancel, OnClickClose)

void ScrollConfirmDialog::Init() {
    for (auto label : {titleLabel, scrollLabel, messageLabel, buttonDecideLabel, buttonCancelLabel}) show(label, {});
    if (descriptionSprite) descriptionSprite->gameObject().isActive(false);
    isButtonEnable = isDecideBtnSe = false;
    decideSe = Se::DECIDE2;
    SetDecideButtonActive(true);
    SetCanelButtonPositionX(CANCEL_BUTTON_DEFAULT_POSITION_X);
    BaseDialog::Init();
}

// ---- opening
void ScrollConfirmDialog::begin(Text title, Text footMessage, Text decideTxt, Text cancleTxt, ClickDelegate func) {
    clickFunc = std::move(func);
    // Both flags drop before BaseDialog::Open, whose callback turns the buttons on. An opener with
    // its own decide sound must set isDecideBtnSe after begin, or it is lost here.
    isButtonEnable = isDecideBtnSe = false;
    // Measured only while usualFontSize is 0; later openings write these values back. The width is
    // kept as a whole number, so 420.6 comes back as 420.
    if (scrollLabel && !usualFontSize) {
        usualWidth = int32_t(scrollLabel->width());
        usualFontSize = scrollLabel->fontSize();
    } else if (scrollLabel) { // the last caller may have styled it
        scrollLabel->width(usualWidth);
        scrollLabel->fontSize(usualFontSize);
    }
    BaseDialog::Open([this] { isButtonEnable = true; }, MaskType::CLEAR);
    SetTitleText(title);
    show(messageLabel, footMessage);
    show(buttonDecideLabel, decideTxt);
    show(buttonCancelLabel, cancleTxt);
}
void ScrollConfirmDialog::Open(Text title, Text scrollMessage, Text footMessage, ClickDelegate func) {
    Open(title, scrollMessage, footMessage, text("COMMON_CONFIRM_YES"), text("COMMON_CONFIRM_NO"), std::move(func));
}
void ScrollConfirmDialog::Open(Text title, Text scrollMessage, Text footMessage, Text decideTxt, Text cancleTxt,
                               ClickDelegate func) {
    begin(title, footMessage, decideTxt, cancleTxt, std::move(func));
    if (scrollLabel) scrollLabel->gameObject().isActive(true);
    if (descriptionSprite) descriptionSprite->gameObject().isActive(false);
    show(scrollLabel, scrollMessage);
    ResetScrollPosition(0);
}
void ScrollConfirmDialog::OpenDecideDlg(Text title, Text scrollMessage, Text footMessage, Text decideTxt,
                                        Text cancleTxt, ClickDelegate func, Se sound, float offY) {
    Open(title, scrollMessage, footMessage, decideTxt, cancleTxt, std::move(func));
    // Open has already laid the text out at 0, so a negative offY leaves the label at height 0 and
    // can change only the pivot.
    ResetScrollPosition(offY);
    isDecideBtnSe = true;
    decideSe = sound;
}
void ScrollConfirmDialog::OpenNoticeDlg(Text title, Text scrollMessage, Text footMessage, Text cancleTxt,
                                        ClickDelegate func, float offY) {
    // Openings don't undo this layout; Init does, at the end of Close. Close a notice before
    // opening a two-button dialog.
    SetDecideButtonActive(false);
    SetCanelButtonPositionX(CANCEL_BUTTON_CENTER_POSITION_X);
    OpenDecideDlg(title, scrollMessage, footMessage, {}, cancleTxt, std::move(func), Se::DECIDE2, offY);
}
void ScrollConfirmDialog::OpenImageDlg(Text title, Text imageName, Text footMessage, Text decideTxt, Text cancleTxt,
                                       ClickDelegate func, Se sound) {
    begin(title, footMessage, decideTxt, cancleTxt, std::move(func));
    isDecideBtnSe = true;
    decideSe = sound;
    if (scrollLabel) scrollLabel->gameObject().isActive(false);
    if (!descriptionSprite) return;
    descriptionSprite->gameObject().isActive(true);
    // The banner is tried only when SetEventUI returns false.
    if (!AtlasManager::SetEventUI(descriptionSprite, imageName)) AtlasManager::SetBanner(descriptionSprite, imageName);
    descriptionSprite->makePixelPerfect();
}

// ---- its parts
void ScrollConfirmDialog::SetDecideButtonActive(bool isActive) {
    if (buttonDecideObject) buttonDecideObject->isActive(isActive);
}
void ScrollConfirmDialog::SetCanelButtonPositionX(float x) {
    if (!buttonCancelObject) return;
    auto place = buttonCancelObject->localPosition();
    buttonCancelObject->localPosition({x, place.y, place.z});
}
void ScrollConfirmDialog::SetTitleText(Text title) {
    show(titleLabel, title);
    if (titleLabel) EventInfoCondenseLabel::condense(*titleLabel, TITLE_WIDTH);
}
void ScrollConfirmDialog::ResetScrollPosition(float offY) {
    if (!scrollView || !scrollLabel || !scrollView->panel()) return;
    // A negative offY adds to the height that must fit. With a panel of 320 and text of 300, an
    // offY of 0 centres the text, while -40 makes 340 and pins it to the top. An exact fit counts
    // as long.
    float room = scrollView->panel()->height(), height = scrollLabel->printedSize().y + std::max(-offY, 0.0f);
    bool isShort = room > height;
    scrollView->contentPivot = isShort ? Pivot::Center : Pivot::Top;
    scrollView->resetPosition();
    if (offY < 0) return;
    auto place = scrollLabel->gameObject().localPosition();
    scrollLabel->gameObject().localPosition({place.x, offY, place.z});
}

// ---- answers
void ScrollConfirmDialog::answer(Se sound, bool isDecide) {
    // Reads and clears the flag in one step, so a second click, or one during opening or closing,
    // does nothing. Clearing it before the handler runs lets the handler open the dialog again
    // without losing the new flag.
    if (!std::exchange(isButtonEnable, false)) return;
    SoundManager::playSystemSe(sound);
    Call(clickFunc, isDecide);
}
void ScrollConfirmDialog::OnClickDecide() { answer(isDecideBtnSe ? decideSe : Se::DECIDE, true); }
void ScrollConfirmDialog::OnClickDecide2() { answer(Se::DECIDE2, true); }
void ScrollConfirmDialog::OnClickCancel() { answer(Se::CANCEL, false); }
void ScrollConfirmDialog::OnClickClose() { answer(Se::DECIDE, false); }
void ScrollConfirmDialog::Close(Callback callback) {
    closeCallbackFunc = std::move(callback);
    isButtonEnable = false;
    // Init comes before the callback, so a callback that opens this dialog again finds the default
    // layout and its new texts aren't wiped.
    BaseDialog::Close([this] {
        Init();
        callOnce(closeCallbackFunc);
    });
}
}
