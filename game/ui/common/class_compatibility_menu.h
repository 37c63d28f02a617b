#pragma once
// The chart of which class is strong against which; for a quest's phase also the classes of its enemies.
#include "game/ui/common/base_dialog.h"

namespace game {
class ServantClassIconComponent;

class ClassCompatibilityInfoDialog : public BaseDialog {
public:
    enum class State : int32_t { INIT, OPEN, INPUT, SELECTED, CLOSE };
    Wired<Label> titleLabel, messageLabel, closeLabel;
    Wired<GameObject> type1Base, type2Base, closeButton;
    Wired<Sprite> compatibility1Sprite, compatibility2Sprite;
    WiredList<ServantClassIconComponent> classIconList;

    std::string closeBtnPath() const override { return "InfoDialog/CloseButton"; }
    GameObject& build() override;
    void Init();
    void Open(int32_t questId, int32_t questPhase, Callback callback); // ignored unless it is closed
    void Close(Callback callback = nullptr);
    void OnClickClose();
    COMPONENT(ClassCompatibilityInfoDialog)

private:
    bool showEnemies(int32_t questId, int32_t questPhase);
    State state_ = State::INIT;
    Callback callbackFunc_, closeCallbackFunc_;
};

class ClassCompatibilityMenu : public BaseMonoBehaviour {
public:
    enum class State : int32_t { INIT, INPUT, SELECTED, CLOSE };
    Wired<ClassCompatibilityInfoDialog> classCompatibilityConfirmMenu;

    void Open(int32_t questId, int32_t questPhase, Callback callback); // `callback`: the player pressed close
    void Close(Callback callback = nullptr);
    COMPONENT(ClassCompatibilityMenu)

private:
    void EndClose();
    State state_ = State::INIT;
    Callback callbackFunc_, closeCallbackFunc_;
};
}
