#pragma once
// The hand of a turn: five cards, and a treasure device for everyone who is ready. The player chooses three; choosing
// the last one begins the attacks. A tap on a chosen card takes it back, with those that came after it.
#include "game/battle/types.h"
#include "game/stage/cards/battle_command_component.h"

namespace game {
class BattlePerformance;

class BattlePerformanceCommandCard : public BaseMonoBehaviour {
public:
    static constexpr int32_t DRAW_COMMAND_MAX = 5, MAX_CARDS = 8;
    static constexpr float EXECUTE_TIME = 0.35f; // between the last choice and the attacks
    WiredList<BattleCommandComponent> cards{MAX_CARDS};
    Wired<Label> selectInfo;

    void setCommandCard(BattlePerformance& perf, const Cards& offered, int32_t maxCount);
    void updateCardMag(); // the target has changed
    void selectCard(int32_t markIndex);
    void back2Tactical();
    void close() { gameObject().isActive(false); }
    bool isOpen() const { return gameObject().isActive() && !isExecuting_; }
    const std::vector<int32_t>& selected() const { return selected_; }
    COMPONENT(BattlePerformanceCommandCard)

private:
    void updateView();
    Task execute();
    Ptr<BattlePerformance> perf_;
    std::vector<int32_t> selected_; // places in the hand, in order
    int32_t maxCount_ = 3;
    bool isExecuting_ = false;
};
}
