#pragma once
// How many squares an event's piece still has to go. It counts down a moment after each step.
#include "engine/view/sprite.h"
#include "game/common/base_mono_behaviour.h"

namespace game {
class EventBoardGameDiceCounter : public BaseMonoBehaviour {
public:
    Wired<Sprite> counterSp;
    std::string spriteName = "game1_count_"; // and the number
    float delayTime = 0.2f;                  // seconds
    void Setup(int32_t num);
    void CountDown();
    COMPONENT(EventBoardGameDiceCounter)

private:
    Task SetNum(int32_t num);
    int32_t currentNum = 0;
};
}
