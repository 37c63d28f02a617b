#pragma once
// Short messages that explain a step of a tutorial.
#include "game/common/tutorial_flag.h"
#include "game/ui/common/base_dialog.h"

namespace game {
// A text over the screen, with an icon that asks for a tap. The tap is reported when the server knows the flag that
// goes with it; the message stays until its caller closes it.
class TutorialNotificationMessage : public BaseDialog {
public:
    Wired<Label> messageLabel;
    Wired<GameObject> touchBase; // where the icon goes
    std::string touchPrefab = "CommonUI/TouchIcon";

    void Init();
    // `messagePos` moves the label from where the layout has it; a font size below 1 is the layout's.
    void Open(const std::string& message, TutorialFlag::Id flagId, Callback selectCallback, MaskType maskType,
              Vec2 messagePos = {}, int32_t fontSize = -1);
    void Open(const std::string& message, Vec2 messagePos, Vec3 touchObjPos, int32_t fontSize, Callback callback);
    void OpenWithArrow(const std::string& message, Vec2 messagePos, int32_t fontSize); // takes no taps
    void Close(Callback callback = nullptr);
    void setTutorialMaskActive(bool active);
    void OnClickClose();
    COMPONENT(TutorialNotificationMessage)

private:
    void showMessage(const std::string& message, Vec2 messagePos, int32_t fontSize);
    void EndOpen();
    void removeTouchIcon();
    Vec2 messageDefaultPosition_{};
    int32_t messageDefaultFontSize_ = -1;
    Callback selectCallbackFunc_, closeCallbackFunc_;
    bool isButtonEnable_ = false;
    TutorialFlag::Id flagId_ = TutorialFlag::Id::NULL_;
    Ptr<GameObject> touchObject_;
    Vec3 touchObjPos_{};
};

// A message with a close button that closes it.
class TutorialNotificationDialog : public BaseDialog {
public:
    Wired<Label> messageLabel;
    void Init();
    void Open(const std::string& message, TutorialFlag::Id flagId, Callback func);
    void Close(Callback callback = nullptr);
    void OnClickClose();
    COMPONENT(TutorialNotificationDialog)

private:
    Callback closeCallbackFunc_;
    bool isButtonEnable_ = false;
    TutorialFlag::Id flagId_ = TutorialFlag::Id::NULL_;
};
}
