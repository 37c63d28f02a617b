#pragma once
// Lies over what the title asks until the player's finger has rested. Who taps on there while nothing seems to happen
// would answer unread, and lose a battle or a story with that. It goes by itself, whatever he does and whatever becomes
// of the question.
#include "game/common/base_mono_behaviour.h"

namespace game {
class RestedFinger : public BaseMonoBehaviour {
public:
    static void await(); // called when the question has been opened
    void wake() override;
    void update() override;
    COMPONENT(RestedFinger)

private:
    double since = 0, listensAt = 0; // real time
};
}
