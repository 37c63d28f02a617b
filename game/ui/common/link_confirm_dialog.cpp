/*
 * Asks whether to open a link, with a message and, if there is one, a picture. Open fills the
 * labels and then either opens at once or waits under a busy sign until showPicture has the
 * texture. The buttons answer only between the end of the opening and the start of Close, which
 * isButtonEnable_ keeps track of. A click tells the caller through clickFunc_ but does not close
 * the window: that takes a call to Close, which ends in Init and leaves everything empty for the
 * next Open.
 */
#include "game/ui/common/link_confirm_dialog.h"
#include "engine/device/device.h"
#include "engine/scene/tween.h"
#include "engine/view/label.h"
#include "game/common/wrap_control_text.h"
#include "game/masterdata/localization_manager.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/common/linkable.h"

namespace game {
FIELDS(LinkConfirmDialog, messageLabel, okBtnLabel, cancelBtnLabel, lnkTexture)
CALLABLE(LinkConfirmDialog, OnClickOk, OnClickCancel)

void LinkConfirmDialog::Init() {
    if (refuseInit) return;
    Release();
    linkUrl_.clear();
    gameObject().isActive(false);
    BaseDialog::Init();
}
void LinkConfirmDialog::Release() {
    for (auto label : {messageLabel.get(), okBtnLabel.get(), cancelBtnLabel.get()}) show(label, {});
    DestroyBannerWWW();
    if (lnkTexture) lnkTexture->Release();
}

void LinkConfirmDialog::Open(const std::string& message, ClickDelegate func, const std::string& linkUrl,
                             const std::string& linkTexture, int32_t panelDepth, int32_t maxLine,
                             int32_t messageFontSize) {
    // Has to come first: the end of a close runs Init, which would empty the labels and linkUrl_
    // that are set below.
    endClosing();
    clickFunc_ = std::move(func);
    messageLabel->size({MESSAGE_BASE_SIZE_X, MESSAGE_BASE_SIZE_Y});
    messageLabel->maxLineCount(maxLine);
    // A size of 0 stands for the usual one.
    messageLabel->fontSize(messageFontSize ? messageFontSize : MESSAGE_FONT_SIZE);
    WrapControlText::textAdjust(messageLabel, message, messageLabel->fontSize());
    messageLabel->gameObject().localPosition(MESSAGE_BASE_POS);
    linkUrl_ = linkUrl;
    okBtnLabel->text(text("COMMON_CONFIRM_TO_WEBVIEW"));
    cancelBtnLabel->text(text("COMMON_CONFIRM_CLOSE"));
    usePanelDepth(panelDepth);
    isButtonEnable_ = false;
    SetMaskTouchCloseEnabled(true);
    // Hides the picture of the last time until a new one has arrived.
    if (lnkTexture) lnkTexture->gameObject().isActive(false);
    if (!lnkTexture || linkTexture.empty()) return open();

    busy_ = BusySign(ConnectMark::Mode::LOAD);
    // The object is active while the picture loads, but its window stays hidden, so nobody sees it
    // half filled.
    gameObject().isActive(true);
    baseWindow->isActive(false);
    // Copies the address, since the reference may be gone by the time the texture comes.
    loadBanner(linkTexture, [this, linkTexture](Ptr<Texture> texture) { showPicture(texture, linkTexture); });
}
void LinkConfirmDialog::open() {
    BaseDialog::Open([this] { isButtonEnable_ = true; }, MaskType::CLEAR);
}
void LinkConfirmDialog::showPicture(Ptr<Texture> texture, const std::string& address) {
    auto& picture = lnkTexture->gameObject();
    lnkTexture->SetTexture(texture);
    picture.isActive(true);
    lnkTexture->SetUp(0, address);
    baseWindow->isActive(true);
    // Scale and place are set to their start first, because the tweens are given only the end.
    // Both take OPEN_TIME and so arrive together.
    picture.localScale(DIALOG_TEXTURE_START_SCALE);
    ScaleTween::begin(picture, OPEN_TIME, DIALOG_TEXTURE_END_SCALE);
    picture.localPosition(DIALOG_TEXTURE_START_POSITION);
    PositionTween::begin(picture, OPEN_TIME, DIALOG_TEXTURE_END_POSITION);
    busy_ = {};
    open();
}
void LinkConfirmDialog::Close(Callback callback) {
    closeEndFunc_ = std::move(callback);
    isButtonEnable_ = false;
    BaseDialog::Close([this] {
        // Init comes before the callback, so a caller who opens the window again from there does
        // not have the new content wiped.
        Init();
        callOnce(closeEndFunc_);
    });
}

void LinkConfirmDialog::OnClickOk() {
    if (!isButtonEnable_) return;
    // Copied before the caller is told, because a Close from there may lead to Init, which clears
    // linkUrl_. clickFunc_ is copied as well, so it may be replaced while it runs.
    auto address = linkUrl_;
    if (auto func = clickFunc_) func(true);
    if (!address.empty()) Device::get().openUrl(address);
}
void LinkConfirmDialog::OnClickCancel() {
    if (!isButtonEnable_) return;
    SoundManager::playSystemSe(SystemSeKind::CANCEL);
    if (auto func = clickFunc_) func(false);
}
}
