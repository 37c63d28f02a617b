#pragma once
// A question whose text may be long: it scrolls, with a line of its own below. Or a picture instead of the text. The
// caller closes it after the answer, which comes once for each opening.
#include "game/common/kinds/system_se_kind.h"
#include "game/ui/common/base_dialog.h"

namespace engine {
class ScrollView;
}
namespace game {
class ScrollConfirmDialog : public BaseDialog {
public:
    using ClickDelegate = std::function<void(bool isDecide)>;
    using Text = const std::string&;
    using Se = SystemSeKind;
    static constexpr int32_t TITLE_WIDTH = 700;
    static constexpr float CANCEL_BUTTON_DEFAULT_POSITION_X = -160, CANCEL_BUTTON_CENTER_POSITION_X = 0;

    void Init();
    void Open(Text title, Text scrollMessage, Text footMessage, ClickDelegate func); // yes or no
    void Open(Text title, Text scrollMessage, Text footMessage, Text decideTxt, Text cancleTxt, ClickDelegate func);
    // `offY`: where the text lies; below 0: so much room above it.
    void OpenDecideDlg(Text title, Text scrollMessage, Text footMessage, Text decideTxt, Text cancleTxt,
                       ClickDelegate func, Se decideSe, float offY);
    void OpenNoticeDlg(Text title, Text scrollMessage, Text footMessage, Text cancleTxt, ClickDelegate func,
                       float offY); // one button
    void OpenImageDlg(Text title, Text imageName, Text footMessage, Text decideTxt, Text cancleTxt, ClickDelegate func,
                      Se decideSe);
    void Close(Callback callback = nullptr);

    void SetDecideButtonActive(bool isActive);
    void SetCanelButtonPositionX(float x);
    void SetTitleText(Text title);
    void ResetScrollPosition(float offY);
    Label* ScrollLabel() const { return scrollLabel; } // may be styled once it is open, for this time
    Label* ButtonDecideLabel() const { return buttonDecideLabel; }
    Label* ButtonCancelLabel() const { return buttonCancelLabel; }
    std::string closeBtnPath() const override { return "Window/CancelButton"; }

    void OnClickDecide();
    void OnClickDecide2();
    void OnClickCancel();
    void OnClickClose();

    Ptr<Label> titleLabel, scrollLabel, messageLabel, buttonDecideLabel, buttonCancelLabel;
    Ptr<ScrollView> scrollView;
    Ptr<Sprite> descriptionSprite;
    Ptr<GameObject> buttonDecideObject, buttonCancelObject;
    COMPONENT(ScrollConfirmDialog)

private:
    void begin(Text title, Text footMessage, Text decideTxt, Text cancleTxt, ClickDelegate func);
    void answer(Se sound, bool isDecide);
    ClickDelegate clickFunc;
    Callback closeCallbackFunc;
    bool isButtonEnable = false, isDecideBtnSe = false;
    int32_t usualWidth = 0, usualFontSize = 0; // of the text; 0 before the first opening
    Se decideSe = Se::DECIDE2;
};
}
