#pragma once
// Lets the player clear the room away in steps, to look at the favourite alone and then at the room alone: a button,
// and once that is gone a stroke over the screen. A tap, or the back key, brings everything back.
#include "game/common/base_mono_behaviour.h"

namespace game {
class MyRoomDisplay : public BaseMonoBehaviour {
public:
    enum class MVSTATE : int32_t { INIT, SVT_AND_UI, ONLY_SVT, ONLY_BG }; // whole, without the menu, and so on
    static constexpr float MoveTime = 0.2f, BUTTON_OUT_X = -800;          // seconds, units
    Wired<GameObject> svtObj; // the favourite's place, the middle when alone
    Wired<GameObject> buttons;
    Wired<GameObject> changeDispTouch; // takes the taps while there is nothing else to tap

    void reset(); // at once
    bool isWhole() const { return state == MVSTATE::INIT; }
    bool isAlone() const { return state == MVSTATE::ONLY_SVT; } // the favourite, without menu and buttons
    // Whoever stands there has the room for a scene, until reset(). A tap anywhere, or the back key, calls `touched`.
    void lookAlone(std::function<void()> touched);
    void OnClickMoveBg();
    void setDefSvtPos();
    void wake() override;
    void destroyed() override;
    COMPONENT(MyRoomDisplay)

private:
    void ChangeDisp();
    void showBars(bool isShown);
    Task settle();
    MVSTATE state = MVSTATE::INIT;
    int32_t swipes = 0;
    std::function<void()> touched_;
};
}
