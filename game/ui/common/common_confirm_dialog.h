#pragma once
// A question with two answers. After a tap it stays, deaf to further ones, until its caller closes it; the callback of
// a question runs at most once. A new Open() may ask the next question at any time.
#include "game/common/kinds/system_se_kind.h"
#include "game/ui/common/base_dialog.h"

namespace engine {
class Label;
}

namespace game {
class CommonConfirmDialog : public BaseDialog {
public:
    using ClickDelegate = std::function<void(bool isDecide)>;
    using Text = const std::string&;
    static constexpr float DEFAULT_WINDOW_POSITION_Y = 0, DEFAULT_MESSAGE_POSITION_Y = 15;
    static constexpr int32_t DEFAULT_SPACING_Y = 0;
    static constexpr Vec2 DEFULT_MESSAGE_WIDGET_SIZE{700, 240};

    Wired<Label> titleLabel, messageLabel, buttonDecideLabel, buttonCancelLabel;

    Label* ButtonDecideLabel() const { return buttonDecideLabel; }
    Label* ButtonCancelLabel() const { return buttonCancelLabel; }
    void Init();
    // An empty button text is "yes" or "no"; a font size of 0 the usual one.
    void Setup(Text title, Text message, Text decideTxt, Text cancelTxt, bool isDecideSe, ClickDelegate func,
               int32_t fontsize, float windowPosY, float messagePosY, int32_t spacingY, Vec2 messageWidgetSize,
               bool canMaskTouchClose = false, MaskType maskType = MaskType::CLEAR);
    void Open(Text title, Text message, ClickDelegate func, int32_t fontsize = 0, bool canMaskTouchClose = false,
              MaskType maskType = MaskType::CLEAR);
    void Open(Text title, Text message, bool isDecideSe, ClickDelegate func, int32_t fontsize = 0,
              bool canMaskTouchClose = false, MaskType maskType = MaskType::CLEAR);
    void Open(Text title, Text message, Text decideTxt, Text cancelTxt, bool isDecideSe, ClickDelegate func,
              int32_t fontsize = 0, bool canMaskTouchClose = false, MaskType maskType = MaskType::CLEAR);
    void Open(Text title, Text message, Text decideTxt, Text cancelTxt, ClickDelegate func, int32_t fontsize = 0,
              bool canMaskTouchClose = false, MaskType maskType = MaskType::CLEAR);
    void OpenDecideDlg(Text title, Text message, Text decideTxt, Text cancelTxt, ClickDelegate func, int32_t fontsize,
                       float windowPosY, float messagePosY, int32_t spacingY, bool canMaskTouchClose = false,
                       MaskType maskType = MaskType::CLEAR, int32_t messageLabelHeight = 240);
    void OpenDecideDlg(Text title, Text message, Text decideTxt, Text cancelTxt, ClickDelegate func, int32_t fontsize,
                       float messagePosY, int32_t spacingY, Vec2 messageWidgetSize, bool canMaskTouchClose = false,
                       MaskType maskType = MaskType::CLEAR);
    void EndOpen();
    void Close(Callback callback = nullptr);
    void EndClose();

    void enable() override;
    void OnClickDecide();
    void OnClickDecide2();
    void OnClickCancel();
    void OnClickClose();
    COMPONENT(CommonConfirmDialog)

protected:
    ClickDelegate clickFunc;
    Callback closeCallbackFunc;
    bool isButtonEnable = false, isDecideBtnSe = false;

private:
    void answer(SystemSeKind sound, bool isDecide);
};
}
