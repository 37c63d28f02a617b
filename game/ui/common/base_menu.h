#pragma once
// The base of menus that slide in from the side, to where the layout has them.
//
// A menu takes taps while isInput is set: from the end of the slide until Close(). Callbacks are as in BaseDialog.
#include "game/ui/common/base_dialog.h"

namespace game {
class BaseMenu : public BaseMonoBehaviour {
public:
    static constexpr float OPEN_TIME = 0.2f, CLOSE_TIME = 0.2f, OPEN_MOVE_TIME = 0.1f, CLOSE_MOVE_TIME = 0.1f;

    WiredList<Panel> basePanelList;
    Ptr<GameObject> baseWindow;
    Ptr<GameObject> closeTransform; // where the window waits while the menu is closed
    Ptr<GameObject> enterTransform;

    bool IsBusy() const { return gameObject().isActive(); }
    bool IsOpen() const { return isOpen; }
    void Init();
    void Open(Callback callback);
    void Close(Callback callback);
    void Settle(); // what still slides is there at once: who opens or closes a menu never finds it between the two
    void EndOpenBaseDialog();
    void EndCloseBaseDialog();
    COMPONENT(BaseMenu)

protected:
    bool isOpen = false, isInput = false, isSelected = false;

private:
    void keepBasePosition();
    bool isBasePosition_ = false, isSliding_ = false;
    Vec3 basePosition_{};
    Callback baseCallbackFunc_;
};
}
