#pragma once
// Lets a text that is wider than its panel run through it, round after round:
//
//     mover->setMoveTextOver(window, name);
#include "game/common/base_mono_behaviour.h"

namespace engine {
class Label;
class Panel;
}
namespace game {
class MoveLabelTextControl : public BaseMonoBehaviour {
public:
    static constexpr double WAIT_TIME = 2, MOVE_TIME = 10; // seconds before the text runs, and of a round
    void setMoveTextOver(Panel* panel, Label* label);      // whatever ran before stands at its place again
    void onMoveComplete();
    COMPONENT(MoveLabelTextControl)

private:
    Ptr<Label> targetLb;
    Vec3 lbStartPosition{};
};
}
