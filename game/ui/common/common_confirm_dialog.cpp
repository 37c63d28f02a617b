#include "game/ui/common/common_confirm_dialog.h"
#include "engine/view/label.h"
#include "game/common/ui/android_back_key_manager.h"
#include "game/common/wrap_control_text.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/localization_manager.h"
#include "game/sound/sound_manager.h"

namespace game {
FIELDS(CommonConfirmDialog, titleLabel, messageLabel, buttonDecideLabel, buttonCancelLabel)
CALLABLE(CommonConfirmDialog, OnClickDecide, OnClickDecide2, OnClickCancel, OnClickClose)

void CommonConfirmDialog::Init() {
    for (auto label : {titleLabel.get(), messageLabel.get(), buttonDecideLabel.get(), buttonCancelLabel.get()})
        show(label, {});
    isButtonEnable = isDecideBtnSe = false;
    gameObject().isActive(false);
    BaseDialog::Init();
}

void CommonConfirmDialog::Setup(Text title, Text message, Text decideTxt, Text cancelTxt, bool isDecideSe,
                                ClickDelegate func, int32_t fontsize, float windowPosY, float messagePosY,
                                int32_t spacingY, Vec2 messageWidgetSize, bool canMaskTouchClose, MaskType maskType) {
    clickFunc = std::move(func);
    show(titleLabel, title);
    if (messageLabel) {
        placeY(messageLabel->gameObject(), messagePosY);
        messageLabel->spacingY(spacingY);
        messageLabel->size(messageWidgetSize);
        messageLabel->fontSize(fontsize ? fontsize : BalanceConfig::DefaultFontSize);
        WrapControlText::textAdjust(messageLabel, message, messageLabel->fontSize());
    }
    show(buttonDecideLabel, decideTxt.empty() ? LocalizationManager::Get("COMMON_CONFIRM_YES") : decideTxt);
    show(buttonCancelLabel, cancelTxt.empty() ? LocalizationManager::Get("COMMON_CONFIRM_NO") : cancelTxt);
    isButtonEnable = false;
    isDecideBtnSe = isDecideSe;
    SetMaskTouchCloseEnabled(canMaskTouchClose);
    if (baseWindow) placeY(*baseWindow, windowPosY);
    BaseDialog::Open([this] { EndOpen(); }, maskType);
}
void CommonConfirmDialog::Open(Text title, Text message, ClickDelegate func, int32_t fontsize, bool canMaskTouchClose,
                               MaskType maskType) {
    Open(title, message, {}, {}, false, std::move(func), fontsize, canMaskTouchClose, maskType);
}
void CommonConfirmDialog::Open(Text title, Text message, bool isDecideSe, ClickDelegate func, int32_t fontsize,
                               bool canMaskTouchClose, MaskType maskType) {
    Open(title, message, {}, {}, isDecideSe, std::move(func), fontsize, canMaskTouchClose, maskType);
}
void CommonConfirmDialog::Open(Text title, Text message, Text decideTxt, Text cancelTxt, ClickDelegate func,
                               int32_t fontsize, bool canMaskTouchClose, MaskType maskType) {
    Open(title, message, decideTxt, cancelTxt, false, std::move(func), fontsize, canMaskTouchClose, maskType);
}
void CommonConfirmDialog::Open(Text title, Text message, Text decideTxt, Text cancelTxt, bool isDecideSe,
                               ClickDelegate func, int32_t fontsize, bool canMaskTouchClose, MaskType maskType) {
    Setup(title, message, decideTxt, cancelTxt, isDecideSe, std::move(func), fontsize, DEFAULT_WINDOW_POSITION_Y,
          DEFAULT_MESSAGE_POSITION_Y, DEFAULT_SPACING_Y, DEFULT_MESSAGE_WIDGET_SIZE, canMaskTouchClose, maskType);
}
void CommonConfirmDialog::OpenDecideDlg(Text title, Text message, Text decideTxt, Text cancelTxt, ClickDelegate func,
                                        int32_t fontsize, float windowPosY, float messagePosY, int32_t spacingY,
                                        bool canMaskTouchClose, MaskType maskType, int32_t messageLabelHeight) {
    Setup(title, message, decideTxt, cancelTxt, true, std::move(func), fontsize, windowPosY, messagePosY, spacingY,
          {DEFULT_MESSAGE_WIDGET_SIZE.x, messageLabelHeight}, canMaskTouchClose, maskType);
}
void CommonConfirmDialog::OpenDecideDlg(Text title, Text message, Text decideTxt, Text cancelTxt, ClickDelegate func,
                                        int32_t fontsize, float messagePosY, int32_t spacingY, Vec2 messageWidgetSize,
                                        bool canMaskTouchClose, MaskType maskType) {
    Setup(title, message, decideTxt, cancelTxt, true, std::move(func), fontsize, DEFAULT_WINDOW_POSITION_Y, messagePosY,
          spacingY, messageWidgetSize, canMaskTouchClose, maskType);
}
void CommonConfirmDialog::EndOpen() { isButtonEnable = true; }
void CommonConfirmDialog::Close(Callback callback) {
    closeCallbackFunc = std::move(callback);
    isButtonEnable = false;
    BaseDialog::Close([this] { EndClose(); });
}
void CommonConfirmDialog::EndClose() {
    Init();
    callOnce(closeCallbackFunc);
}

void CommonConfirmDialog::enable() {
    // Whether a battle is taken up again must be said with a button.
    auto shows = [](Label* label, const char* key) { return label && label->text() == LocalizationManager::Get(key); };
    if (shows(buttonDecideLabel, "BATTLERESUME_CONFIRM_DECIDE") ||
        shows(buttonCancelLabel, "BATTLERESUME_CONFIRM_CANCEL"))
        return;
    for (auto path : {"Window/CancelButton", "ConfirmWindow/CancelButton"})
        AndroidBackKeyManager::AddBackBtn(gameObject(), path);
}

void CommonConfirmDialog::answer(SystemSeKind sound, bool isDecide) {
    if (!isButtonEnable) return;
    SoundManager::playSystemSe(sound);
    isButtonEnable = false;
    if (auto func = clickFunc) func(isDecide); // which may ask the next question
}
void CommonConfirmDialog::OnClickDecide() {
    answer(isDecideBtnSe ? SystemSeKind::DECIDE2 : SystemSeKind::DECIDE, true);
}
void CommonConfirmDialog::OnClickDecide2() { answer(SystemSeKind::DECIDE2, true); }
void CommonConfirmDialog::OnClickCancel() { answer(SystemSeKind::CANCEL, false); }
void CommonConfirmDialog::OnClickClose() { answer(SystemSeKind::DECIDE, false); }
}
