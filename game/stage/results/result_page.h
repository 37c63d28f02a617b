#pragma once
// The base of the result's pages. A page lies on the result's window, whose state machine leads through all of them:
// the machine calls their operations, and they tell it what has happened.
//
// Pages hide themselves, then tell; the machine's own object is never hidden.
#include "game/common/base_mono_behaviour.h"

namespace game {
class BattleResultComponent;
class BattleWindowComponent;

class ResultPage : public BaseMonoBehaviour {
public:
    Wired<BattleWindowComponent> window;
    COMPONENT(ResultPage)

protected:
    BattleResultComponent& parentComp() const;
    void tell(const std::string& event) const; // to the machine
    void begin(float time = 0.15f);            // closed, and hidden
    void leave(std::function<void()> closed);  // closes the window, hides the page, then tells "END_PROC"
};
}
