#pragma once
// A row of class buttons that chooses which of a player's support groups a screen shows.
#include "game/ui/parts/ui_common_button.h"

namespace engine {
class Sprite;
}
namespace game {
class ServantClassCompatibilityIconComponent;

class ClassButtonComponent : public UICommonButton {
public:
    using CallbackFunc = std::function<void(int32_t classPos)>;
    void setClassPos(int32_t position, CallbackFunc callback);
    int32_t ClassPos() const { return classPos; }
    void OnSelectButton();
    void OnClick() override;
    COMPONENT(ClassButtonComponent)

private:
    int32_t classPos = 0;
    CallbackFunc callbackFunc;
};

class ClassButtonControlComponent : public Component {
public:
    using CallbackFunc = std::function<void(int32_t classPos)>;
    Ptr<UICommonButton> tabClassRotation;
    WiredList<ClassButtonComponent> classButton{9};                             // a tenth is the mixed group
    WiredList<Sprite> classCursor{9};                                           // on the selected one
    WiredList<ServantClassCompatibilityIconComponent> classCompatibilityIcon{}; // each may be missing

    // With a quest's phase, each button tells how its class stands there.
    void init(CallbackFunc callback, int32_t questId = 0, int32_t questPhase = 0, bool isDefaultPos = true);
    void setCursor(int32_t position);
    void OnSelectButton(int32_t position);
    void OnRotatetCursor();
    int32_t GetCursorPos() const { return currentCursor; }
    int32_t getChangeCursorPos() const { return currentCursor != oldCursor ? currentCursor : -1; }
    void setUpdateEnable(bool on) { updateEnable = on; }
    int32_t getIconCursorPos(int32_t position) const; // the button of a position; the first for an unknown one
    static bool IsMixSupportGroupType(int32_t position) { return position == 9; }
    COMPONENT(ClassButtonControlComponent)

private:
    int32_t count() const { return haveMixIcon ? 10 : 9; }
    int32_t currentCursor = 0, oldCursor = 0;
    bool updateEnable = false, haveMixIcon = false;
    CallbackFunc callbackFunc;
};
}
