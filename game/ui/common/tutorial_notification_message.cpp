/*
 * Shows tutorial texts and holds back taps until the window has finished opening. Opening stores
 * the callback and the flag, then sets the text; the end of the opening lets taps count. A tap
 * locks the button, reports the flag to the server and goes on from the answer. There the two
 * classes differ: the message calls its caller and stays open, while the dialog closes itself.
 * Both reset through Init at the end of Close, before the caller is told.
 */
#include "game/ui/common/tutorial_notification_message.h"
#include "engine/scene/resources.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/net/network_manager.h"
#include "game/net/requests/tutorial_set_request.h"
#include "game/sound/sound_manager.h"

namespace game {
FIELDS(TutorialNotificationMessage, messageLabel, touchBase, touchPrefab)
CALLABLE(TutorialNotificationMessage, OnClickClose)
FIELDS(TutorialNotificationDialog, messageLabel)
CALLABLE(TutorialNotificationDialog, OnClickClose)

namespace {
// Tells the server that the player has seen it; goes on whatever the answer is.
void report(TutorialFlag::Id flagId, Callback next) {
    // Without a flag there is nothing to send, and next runs at once, inside the tap that led
    // here.
    if (flagId == TutorialFlag::Id::NULL_) return next();
    NetworkManager::getRequest<TutorialSetRequest>([next](const std::string&) {
        next();
    })->beginRequest(int32_t(flagId));
}
}

void TutorialNotificationMessage::removeTouchIcon() {
    destroy(touchObject_);
    touchObject_ = nullptr;
    touchObjPos_ = {};
}
// Runs before first use and again at the end of each Close. It brings the mask back to full alpha:
// the Open with a touch position lowers it to 0.01, and the other one relies on finding it
// restored.
void TutorialNotificationMessage::Init() {
    show(messageLabel, {});
    removeTouchIcon();
    if (maskSprite) maskSprite->alpha(1);
    isButtonEnable_ = false;
    gameObject().isActive(false);
    BaseDialog::Init();
}
void TutorialNotificationMessage::setTutorialMaskActive(bool active) {
    if (maskSprite) maskSprite->gameObject().isActive(active);
}
void TutorialNotificationMessage::showMessage(const std::string& message, Vec2 messagePos, int32_t fontSize) {
    if (!messageLabel) return;
    auto& object = messageLabel->gameObject();
    // The layout's position and font size are noted once, while -1 still marks them as unknown.
    // Later calls start from these; otherwise offsets would add up, and a label at y 100 moved by
    // 50 twice would end at 200 instead of 150.
    if (messageDefaultFontSize_ < 0) {
        messageDefaultPosition_ = Vec2(object.localPosition());
        messageDefaultFontSize_ = messageLabel->fontSize();
    }
    // Text and font size are set before the background, which is measured from the printed text:
    // 400 wide gives 490, while 200 would give 290 and is raised to 360.
    messageLabel->text(message);
    messageLabel->fontSize(fontSize > 0 ? fontSize : messageDefaultFontSize_);
    object.localPosition(Vec3(messageDefaultPosition_ + messagePos, 0));
    // No wider than its text: what is explained lies beside it.
    if (auto back = object.child("back"))
        back->get<Widget>()->width(std::max(int32_t(messageLabel->printedSize().x) + 90, 360));
}

void TutorialNotificationMessage::Open(const std::string& message, TutorialFlag::Id flagId, Callback selectCallback,
                                       MaskType maskType, Vec2 messagePos, int32_t fontSize) {
    selectCallbackFunc_ = std::move(selectCallback);
    flagId_ = flagId;
    touchObjPos_ = {};
    showMessage(message, messagePos, fontSize);
    setTutorialMaskActive(true);
    isButtonEnable_ = false;
    BaseDialog::Open([this] { EndOpen(); }, maskType);
}
// Nothing is reported for this kind: the flag is cleared, so a tap leads straight to the callback.
void TutorialNotificationMessage::Open(const std::string& message, Vec2 messagePos, Vec3 touchObjPos, int32_t fontSize,
                                       Callback callback) {
    selectCallbackFunc_ = std::move(callback);
    touchObjPos_ = touchObjPos;
    flagId_ = TutorialFlag::Id::NULL_;
    showMessage(message, messagePos, fontSize);
    setTutorialMaskActive(true);
    if (maskSprite) maskSprite->alpha(0.01f); // unseen, but it holds touches back
    isButtonEnable_ = false;
    BaseDialog::Open([this] { EndOpen(); }, MaskType::MASK);
}
// Passes no end-of-opening callback, so EndOpen does not run: no icon is made and the button stays
// locked. The mask is switched off as well.
void TutorialNotificationMessage::OpenWithArrow(const std::string& message, Vec2 messagePos, int32_t fontSize) {
    selectCallbackFunc_ = nullptr;
    flagId_ = TutorialFlag::Id::NULL_;
    touchObjPos_ = {};
    showMessage(message, messagePos, fontSize);
    setTutorialMaskActive(false);
    isButtonEnable_ = false;
    BaseDialog::Open(nullptr, MaskType::CLEAR);
}
void TutorialNotificationMessage::EndOpen() {
    // An icon that is still there is kept, so a second opening does not put another on top of it.
    if (auto icon = touchObject_ ? nullptr : Resources::object(touchPrefab)) {
        auto& twin = copy(*icon, touchBase);
        // A position of all zeros counts as none given; then the label's own position is added to
        // the prefab's.
        bool isMeant = touchObjPos_ != Vec3() || !messageLabel; // or else it hangs below the words
        twin.localPosition(icon->localPosition() +
                           (isMeant ? touchObjPos_ : messageLabel->gameObject().localPosition()));
        twin.localRotation(Rotation(1, 0, 0, 0));
        touchObject_ = &twin;
    }
    isButtonEnable_ = true;
}
void TutorialNotificationMessage::OnClickClose() {
    if (!isButtonEnable_) return;
    SoundManager::playSystemSe(SystemSeKind::CANCEL);
    // Locked before the request goes out, so further taps during the wait send no second report.
    // The icon goes at once too, not when the answer comes.
    isButtonEnable_ = false;
    removeTouchIcon();
    report(flagId_, whileAlive([this] { callOnce(selectCallbackFunc_); }));
}
void TutorialNotificationMessage::Close(Callback callback) {
    closeCallbackFunc_ = std::move(callback);
    isButtonEnable_ = false;
    BaseDialog::Close([this] {
        // Init comes before the callback, which may open the next message; the other way round,
        // Init would wipe and hide it again.
        Init();
        callOnce(closeCallbackFunc_);
    });
}

void TutorialNotificationDialog::Init() {
    show(messageLabel, {});
    isButtonEnable_ = false;
    gameObject().isActive(false);
    BaseDialog::Init();
}
void TutorialNotificationDialog::Open(const std::string& message, TutorialFlag::Id flagId, Callback func) {
    closeCallbackFunc_ = std::move(func);
    flagId_ = flagId;
    show(messageLabel, message);
    isButtonEnable_ = false;
    BaseDialog::Open([this] { isButtonEnable_ = true; }, MaskType::CLEAR);
}
void TutorialNotificationDialog::OnClickClose() {
    if (!isButtonEnable_) return;
    isButtonEnable_ = false;
    SoundManager::playSystemSe(SystemSeKind::CANCEL);
    // The dialog closes itself when the answer is there, passing on the callback that Open stored.
    report(flagId_, whileAlive([this] { Close(closeCallbackFunc_); }));
}
void TutorialNotificationDialog::Close(Callback callback) {
    // Replaces the callback given to Open. A caller that closes the dialog directly, without an
    // argument, therefore drops that one.
    closeCallbackFunc_ = std::move(callback);
    isButtonEnable_ = false;
    BaseDialog::Close([this] {
        Init();
        callOnce(closeCallbackFunc_);
    });
}
}
