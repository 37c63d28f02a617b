#include "game/hub/event_board_game_dice_counter.h"

namespace game {
FIELDS(EventBoardGameDiceCounter, counterSp, spriteName, delayTime)

void EventBoardGameDiceCounter::Setup(int32_t num) {
    if (num < 0 || num > 9) return; // there are pictures of these
    currentNum = num;
    counterSp->spriteName(spriteName + std::to_string(num));
}
void EventBoardGameDiceCounter::CountDown() {
    if (currentNum > 0) run(SetNum(currentNum - 1), "count");
}
Task EventBoardGameDiceCounter::SetNum(int32_t num) {
    currentNum = num; // also when the next step comes before it is shown
    co_await seconds(delayTime);
    Setup(num);
}
}
