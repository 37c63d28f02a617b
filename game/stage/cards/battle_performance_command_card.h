#pragma once
// The hand: five cards, a treasure device for everyone who is ready, and the extra attack.
//
// While the player looks for skills, the cards lie small beside the attack button: what he holds decides what he uses.
// The button deals them out large; he chooses three, and they go to the rules as places in the list that
// setCommandCard() was given. A card is named by that place, its mark index, everywhere.
//
// The state machine on this object leads through the choice. Beside it lie CardChoice (what is chosen), CardChains
// (what the three make of each other), CardStars (chances of critical hits), HandMarks and CardGuide (the first
// battles).
#include "game/battle/types.h"
#include "game/stage/cards/battle_command_component.h"

namespace engine {
class StateMachine;
}
namespace game {
class BattlePerformance;
class CardChains;
class CardChoice;
class CardGuide;
class CardStars;
class HandMarks;

class BattlePerformanceCommandCard : public BaseMonoBehaviour {
public:
    static constexpr int32_t DRAW_COMMAND_MAX = 5, NP_SLOT = 5, EX_SLOT = 8, SLOTS = 9;
    Wired<StateMachine> commandfsm;
    Template<BattleCommandComponent> commandTemplate;
    Wired<GameObject> commandrootTransform, npTargetTr, extraPos;
    WiredList<GameObject> cardTr{DRAW_COMMAND_MAX}, npcardTr{3}, excardTr{1}, miniPos{4};
    Ptr<GameObject> highSpeedButton, highSpeedArrowOn, highSpeedArrowOff, backTacticalButton;

    // ---- getting ready
    void Initialize(BattlePerformance& director);
    void createCommandCard();
    void initQuest();

    // ---- the turn's cards
    void registCommandCard(const Cards& dealt);
    void setCommandCard(const Cards& list, int32_t maxdrawcount);
    void resetCommandCard();
    void openCommandCard(bool isStatTac); // small, beside the attack button; with stars that fall on them
    void initOpen();                      // large, to be chosen
    void giveoutCard();
    void endMoveCard();
    void startOpenNpCard();
    void endOpenCommandCard() {}
    void setAtkButtonFlg(bool flag);
    void hideCommandCard(bool show);
    void fadeOutAllCard(); // the turn is over
    void InitResult();
    void playAnimation(const std::string& name);

    // ---- the end of the choice
    void checkDrawCount();
    void changeNoSelectCards();
    void comboExecute();
    void clickBackButton();
    void back2Tactical();
    bool isHandingOver() const { return isHandingOver_; } // the rules wait until the chain has been told
    void endHandingOver() { isHandingOver_ = false; }
    bool isPressAtkBtn() const { return isPressAtkBtn_; }

    // ---- speed
    void toggleHighSpeedMode();
    void SetCommandPhaseButtonActive(bool active);

    BattlePerformance& director() const { return *perf_; }
    BattleCommandComponent& view(int32_t slot) const { return *commandCompArray[size_t(slot)]; }
    BattleCommandComponent* viewOf(int32_t markIndex) const; // nothing for one that isn't there
    std::vector<BattleCommandComponent*> views() const;
    const Cards& list() const { return commandlist; }
    CardChoice& choice() const;
    CardChains& chains() const;
    CardStars& stars() const;
    HandMarks& marks() const;
    CardGuide& guide() const;
    COMPONENT(BattlePerformanceCommandCard)

private:
    int32_t panelOf(int32_t uniqueId) const;
    Task revealDevices();
    void stopReveal();
    void showBackButton(bool isShown);
    void showSpeed();
    Ptr<BattlePerformance> perf_;
    Cards commandlist = Cards::empty();
    std::array<Ptr<BattleCommandComponent>, size_t(SLOTS)> commandCompArray;
    bool isPressAtkBtn_ = false, isHandingOver_ = false, isLaidOut_ = false;
};
}
