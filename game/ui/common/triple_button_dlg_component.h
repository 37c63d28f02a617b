/*
 * Declares a dialog that hands its caller a ResultClicked and leaves the rest to it. Open() shows
 * it with its texts and sounds, the OnClick methods feed the callback, and Close() clears it and
 * hides it. The message has two layouts, chosen by whether there is a title.
 */
#pragma once
// A question with three answers. The callback hears the first one; setCallback() waits for another. It stays until its
// caller closes it.
#include "game/common/kinds/system_se_kind.h"
#include "game/ui/common/base_dialog.h"

namespace game {
class TripleButtonDlgComponent : public BaseDialog {
public:
    enum class ResultClicked : int32_t { RIGHT, MIDDLE, CANCEL };
    using CallbackFunc = std::function<void(ResultClicked result)>;
    // Open() has no default arguments for these, so a caller who wants them passes them.
    static constexpr int32_t DEFAULT_FONT_SIZE = 30, DEFAULT_POSITION_Y = 10, DEFAULT_SPACING_Y = 10;

    // Without a title the message starts from a y larger by 20 and is 40 higher.
    Vec3 messagePosNormal{0, 10, 0}, messagePosNoTitle{0, 30, 0};
    int32_t messageHeightNormal = 280, messageHeightNoTitle = 320;
    Wired<Label> confirmTitleLabel, confirmDetailLabel, rightBtnLb, middleBtnLb, closeBtnLb;
    Wired<GameObject> rightBtn, middleBtn, closeBtn;

    void Init();
    void Open(const std::string& title, const std::string& msg, const std::string& closeBtnText,
              const std::string& middleBtnText, const std::string& rightBtnText, CallbackFunc callback,
              int32_t fontSize, int32_t positionY, int32_t spacingY, bool canMaskTouchClose = false,
              SystemSeKind middleSe = SystemSeKind::DECIDE2, SystemSeKind rightSe = SystemSeKind::DECIDE2);
    void Close(Callback callback = nullptr);
    // Replaces a callback that is still waiting without calling it.
    void setCallback(CallbackFunc callback) { callbackFunc_ = std::move(callback); }
    void setStateRightButton(bool disabled);
    void setStateMiddleButton(bool disabled);
    void setStateLeftButton(bool disabled); // the one that cancels
    void DisableButtons();
    // Null is allowed for the object and does nothing.
    void SetEnableButton(GameObject* buttonObj, bool isEnable);
    void SetBackKeyForAndroid();

    // Registers the back key anew by the close label's present text; Open() does so again once the
    // new text is set.
    void enable() override { SetBackKeyForAndroid(); }
    void OnClickRight();
    void OnClickMiddle();
    void OnClickCancel();
    COMPONENT(TripleButtonDlgComponent)

private:
    void answer(ResultClicked result);
    CallbackFunc callbackFunc_;
    Callback closeCallbackFunc_;
    SystemSeKind rightSeNo_ = SystemSeKind::DECIDE2, middleSeNo_ = SystemSeKind::DECIDE2;
};
}
