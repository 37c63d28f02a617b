/*
 * Fits the frame round the printed text, puts the window at the last touch, shifted to stay on the
 * screen, and lets the base dialog open it. Taps count from the end of the opening until the first
 * close, which isButtonEnable_ keeps track of.
 */
#include "game/ui/common/popup_message_dialog.h"
#include "engine/view/camera.h"
#include "engine/view/label.h"
#include "engine/view/pointer.h"
#include "engine/view/screen.h"
#include "engine/view/sprite.h"
#include "game/common/ui/android_back_key_manager.h"
#include "game/sound/sound_manager.h"

namespace game {
FIELDS(PopupMessageDialog, dialogCamera, messageLabel)
CALLABLE(PopupMessageDialog, OnClickClose)

namespace {
constexpr float Margin = 20;
constexpr Vec2 LargestText{984, 1024};

// With a screen of 1000 and a half size of 200 the centre may lie from -300 to 300, so 450 becomes
// 300.
float keepInside(float at, float halfSize, int32_t screen) {
    float edge = float(screen / 2);
    if (at < halfSize - edge) return halfSize - edge;
    return std::min(at, edge - halfSize);
}
}

void PopupMessageDialog::Open(const std::string& message) {
    auto& frame = baseWindow->ensure<Sprite>();
    // Measured once, from the layout. Both sizes are truncated below, so measuring again at each
    // opening could let the border drift by fractions.
    if (!windowOffsetSize_) windowOffsetSize_ = frame.size() - messageLabel->size();
    // The label still has the last message's size, which could wrap or cut the new text before it
    // is measured.
    messageLabel->size(LargestText);
    messageLabel->text(message);
    auto text = messageLabel->printedSize();
    auto whole = text + *windowOffsetSize_;
    frame.size(glm::trunc(whole));

    auto world = dialogCamera->screenToWorld(Vec3(Pointer::lastTouchPosition(), 0));
    auto parent = baseWindow->parent();
    auto place = parent ? parent->toLocal(world) : world;
    auto half = whole / 2.0f + Margin;
    baseWindow->localPosition(
        {keepInside(place.x, half.x, Screen::DesignWidth), keepInside(place.y, half.y, Screen::DesignHeight), place.z});
    messageLabel->size(glm::trunc(text));
    auto& label = messageLabel->gameObject();
    label.localPosition({-text.x / 2, text.y / 2, label.localPosition().z});
    isButtonEnable_ = false;
    BaseDialog::Open(
        [this] {
            isButtonEnable_ = true;
            AndroidBackKeyManager::AddBackBtn(baseWindow.get());
        },
        MaskType::CLEAR);
}
void PopupMessageDialog::OnClickClose() {
    if (!isButtonEnable_) return;
    SoundManager::playSystemSe(SystemSeKind::CANCEL);
    isButtonEnable_ = false;
    BaseDialog::Close([this] { messageLabel->text({}); });
}
}
