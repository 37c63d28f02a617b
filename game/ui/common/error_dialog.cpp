/*
 * Shows a failure with its buttons and passes the player's answer on. Both ways to open set the
 * button texts and end in the private open(), which stores the delegate and locks the buttons
 * until the opening has ended. The click handlers ignore taps while locked and otherwise report
 * through answer(). Close() locks them again, resets the labels and then tells its caller.
 */
#include "game/ui/common/error_dialog.h"
#include "engine/device/device.h"
#include "engine/view/collider.h"
#include "engine/view/label.h"
#include "engine/view/pointer.h"
#include "game/boot/management_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/sound/sound_manager.h"

namespace game {
FIELDS(ErrorDialog, titleLabel, messageLabel, decideLabel, cancelLabel, decideTextCode, cancelTextCode)
CALLABLE(ErrorDialog, OnClickDecide, OnClickDecide2, OnClickCancel, OnClickClose, OnDoubleClickGetDevice,
         OnDoubleClickToClearServer)

void ErrorDialog::Init() {
    // The fields are of two pointer types, and a braced list needs one: get() makes them plain
    // pointers.
    for (auto label : {titleLabel.get(), messageLabel.get(), decideLabel.get(), cancelLabel.get()}) show(label, {});
    BaseDialog::Init();
}
void ErrorDialog::Open(const std::string& title, const std::string& message, ClickDelegate func,
                       bool ableToCloseTapOutDialog) {
    // Put in at each opening, because Close() ends in Init(), which resets the labels.
    if (!decideTextCode.empty()) show(decideLabel, text(decideTextCode));
    if (!cancelTextCode.empty()) show(cancelLabel, text(cancelTextCode));
    open(title, message, std::move(func), ableToCloseTapOutDialog);
}
void ErrorDialog::Open(const std::string& title, const std::string& message, const std::string& decideTxt,
                       const std::string& cancleTxt, ClickDelegate func) {
    show(decideLabel, decideTxt);
    show(cancelLabel, cancleTxt);
    open(title, message, std::move(func), false); // the other answer may end the game: no stray tap gives it
}
void ErrorDialog::open(const std::string& title, const std::string& message, ClickDelegate func,
                       bool ableToCloseTapOutDialog) {
    clickFunc_ = std::move(func);
    show(titleLabel, title);
    show(messageLabel, message);
    SetAbleToCloseTapOutDialog(ableToCloseTapOutDialog);
    // Locked before the base opens, not after: without a window the base calls back at once, and a
    // later false would leave the buttons dead.
    isButtonEnable_ = false;
    BaseDialog::Open([this] { isButtonEnable_ = true; }, MaskType::CLEAR);
}
void ErrorDialog::Close(Callback callback) {
    closeEndFunc_ = std::move(callback);
    isButtonEnable_ = false;
    BaseDialog::Close([this] {
        // Reset first, then report: the callback may open the dialog again, and its new texts must
        // not be wiped.
        Init();
        callOnce(closeEndFunc_);
    });
}
void ErrorDialog::wake() {
    BaseDialog::wake();
    auto& title = titleLabel->gameObject(); // for whoever reports a failure
    title.ensure<Collider>();
    PointerListener::on(title).onDoubleClick = [this] { OnDoubleClickGetDevice(); };
}
void ErrorDialog::enable() {
    for (auto path : {"Window/ExitButton", "Window/CloseButton", "Window/CancelButton"})
        if (auto button = gameObject().child(path)) closeBtnObject(button);
    BaseDialog::enable();
}

void ErrorDialog::answer(bool isDecide) {
    // Runs a copy, since opening anew replaces clickFunc_ while it would still be running.
    if (auto func = clickFunc_) func(isDecide); // which may open the dialog anew
}
void ErrorDialog::OnClickDecide() {
    if (!isButtonEnable_) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    answer(true);
}
void ErrorDialog::OnClickDecide2() {
    if (!isButtonEnable_) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE2);
    answer(true);
}
void ErrorDialog::OnClickCancel() {
    if (!isButtonEnable_) return;
    SoundManager::playSystemSe(SystemSeKind::CANCEL);
    answer(false);
}
void ErrorDialog::OnClickClose() {
    if (!isButtonEnable_) return;
    bool isExit = cancelLabel && cancelLabel->text() == "Exit";
    if (!isExit && ManagementManager::IsNetorking) SoundManager::playSystemSe(SystemSeKind::CANCEL);
    answer(false);
}
void ErrorDialog::OnDoubleClickGetDevice() {
    auto identifier = engine::Device::get().identifier();
    // Without an identifier the clipboard keeps what it has.
    if (!identifier.empty()) engine::Device::get().clipboard(identifier);
}
}
