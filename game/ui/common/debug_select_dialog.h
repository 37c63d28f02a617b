/*
 * Declares two windows, the second being the first with one label more. A callback that takes the
 * chosen number and a flag that starts as false are shared by both.
 */
#pragma once
// Choice windows for the debug screens. Nothing opens them yet.
#include "game/ui/common/base_dialog.h"

namespace engine {
class PopupList;
}

namespace game {
class DummyErrorSelectDialog : public BaseDialog {
public:
    using ClickDelegate = std::function<void(int32_t selectError)>;
    Wired<Label> titleLabel, messageLabel, decideLabel;
    Wired<PopupList> errorInput;
    ClickDelegate clickFunc;
    bool isButtonEnable = false;
    void Init();
    COMPONENT(DummyErrorSelectDialog)
};

class DebugSelectDialog : public DummyErrorSelectDialog {
public:
    Ptr<Label> cancelLabel;
    void Init();
    COMPONENT(DebugSelectDialog)
};
}
