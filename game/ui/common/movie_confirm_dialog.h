/*
 * Declares a dialog with two layouts, one for each Mode, in which several click handlers share one
 * private way of answering.
 */
#pragma once
// Asks before a quest's movie is played or downloaded. It takes one answer and stays until its caller closes it.
#include "game/ui/common/common_confirm_dialog.h"

namespace game {
class MovieConfirmDialog : public BaseDialog {
public:
    enum class Mode : int32_t { Play, Download };
    using ClickDelegate = CommonConfirmDialog::ClickDelegate;
    // The download layout sets both labels lower and slightly closer together: 42 to -91 is 133
    // units, against 139 from 68 to -71.
    static constexpr float PLAY_MAIN_LABEL_Y = 68, PLAY_SUB_LABEL_Y = -71, DOWNLOAD_MAIN_LABEL_Y = 42,
                           DOWNLOAD_SUB_LABEL_Y = -91;

    Wired<Label> titleLabel, mainLabel, subLabel, buttonDecideLabel, buttonCancelLabel;

    Label* ButtonDecideLabel() const { return buttonDecideLabel; }
    Label* ButtonCancelLabel() const { return buttonCancelLabel; }
    void Init();
    void Open(const std::string& title, const std::string& message, Mode mode, ClickDelegate func,
              bool canMaskTouchClose, MaskType maskType);
    void Close(Callback callback = nullptr);

    void OnClickDecide();
    void OnClickDecide2();
    void OnClickCancel();
    void OnClickClose();
    COMPONENT(MovieConfirmDialog)

private:
    void answer(SystemSeKind sound, bool isDecide);
    ClickDelegate clickFunc_;
    // Held here until the closing has ended, then called once.
    Callback closeCallbackFunc_;
    // The first is true from the end of the opening until an answer or Close(), whichever comes
    // first.
    bool isButtonEnable_ = false, isDecideBtnSe_ = false;
};
}
