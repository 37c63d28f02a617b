#pragma once
// The base of modal windows: a mask, and a window on it that grows a little and fades in.
//
// A dialog is hidden until Open() and hides itself at the end of Close(). Each takes a callback that runs once, when
// its animation has ended; a later Open() or Close() replaces it. What a layout leaves out is tolerated: without a
// window the dialog opens at once and closes after 0.1 s.
//
// A derived window fills its labels, calls Open(), and takes taps only between the end of the opening and Close().
#include "game/common/base_mono_behaviour.h"

namespace engine {
class Label;
class Panel;
class Sprite;
}

namespace game {
class BaseDialog : public BaseMonoBehaviour {
public:
    enum class MaskType : int32_t { CLEAR, MASK, BLACK };
    static constexpr float OPEN_TIME = 0.26666668f, CLOSE_TIME = 0.26666668f;
    static constexpr float DIALOG_INITIAL_SCALE = 0.9f, DIALOG_CLOSE_SCALE = 0.95f;

    Ptr<Panel> basePanel;
    WiredList<Panel> basePanelList; // those that fade and can be raised; else the target panel
    Ptr<GameObject> baseWindow;     // the body, which grows
    Ptr<Sprite> maskSprite;         // over the whole screen

    bool IsBusy() const { return gameObject().isActive(); } // shown, opening or closing
    Panel* TargetPanel() const;
    void Init();                               // hides it
    void SetMask(bool forceMaskClear = false); // the mask alone, while the content is loaded
    void Open(Callback callback, MaskType type = MaskType::CLEAR);
    void Close(Callback callback);
    void ResetPanelDepth();
    void SetPanelDepth(int32_t depth); // until the next Close()
    void SetMaskSpritePosition(float x, float y, float z);
    void SetMaskTouchCloseEnabled(bool canClose); // by a tap beside the window

    GameObject* closeBtnObject() const { return closeBtnObject_; } // what the device's back key presses
    void closeBtnObject(GameObject* button) { closeBtnObject_ = button; }
    virtual std::string closeBtnPath() const { return {}; }

    GameObject& build() override;
    void wake() override;
    void enable() override;
    void EndOpenBaseDialog();
    void EndCloseBaseDialog();
    COMPONENT(BaseDialog)

protected:
    static void show(Label* label, const std::string& text); // nothing where the layout has no such label
    static void placeY(GameObject& object, float y);
    // For a window that is opened while it still closes: it has closed at once, and whoever waits for that hears it.
    void endClosing() {
        if (isClosing_) EndCloseBaseDialog();
    }
    bool refuseInit = false; // Init() leaves the dialog shown

private:
    GameObject* wayOut();
    void fade(float alpha, float duration);
    Callback baseCallbackFunc_;
    bool isClosing_ = false;
    std::vector<std::pair<Ptr<Panel>, int32_t>> panelDepthList_; // the panels, with the depths that the layout gives
    Ptr<GameObject> closeBtnObject_;
};
}
