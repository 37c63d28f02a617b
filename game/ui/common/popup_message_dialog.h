#pragma once
// A small window as large as its text, centred on where the player touched last but wholly on the screen. The player
// closes it with a tap.
#include "game/ui/common/base_dialog.h"

namespace engine {
class Camera;
}

namespace game {
class PopupMessageDialog : public BaseDialog {
public:
    Wired<Camera> dialogCamera;
    Wired<Label> messageLabel;

    void Open(const std::string& message);
    void OnClickClose();
    COMPONENT(PopupMessageDialog)

private:
    std::optional<Vec2> windowOffsetSize_; // what the frame is larger than its text
    bool isButtonEnable_ = false;
};
}
