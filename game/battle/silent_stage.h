#pragma once
// A battle without pictures: every action takes effect at once, and a program plays for the player. For tests, for
// measuring, and wherever only the outcome counts.
#include "game/battle/battle_stage.h"

namespace game {
class SilentStage : public BattleStage {
public:
    // The player's turn: use skills, choose the target; endSelectSkillFaze() goes on to the cards. It is asked again
    // after every skill.
    std::function<void(SilentStage&)> tactics;
    // Three places out of the cards offered: five from the hand, then a treasure device or nothing for each slot. An
    // absent list: back to the skills.
    std::function<Ids(const Cards&)> choose = firstCards;
    // After a defeat: true for going on.
    std::function<bool()> continues = [] { return false; };
    bool isServed = false;                              // reports the result to the server
    int32_t actions = 0;                                // shown so far
    std::function<void(const BattleActionData&)> watch; // sees each before it takes effect

    static Ids firstCards(const Cards& cards); // treasure devices first, then the hand from the left

    bool hasServer() const override { return isServed; }
    void playerTactics() override;
    void setCommandCard(const Cards& cards, int32_t maxCommand) override;
    void startContinue(bool isProgress) override;
    COMPONENT(SilentStage)

protected:
    void perform(const Ref<BattleActionData>& record) override;
};
}
