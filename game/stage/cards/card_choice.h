#pragma once
// What the player has chosen: up to three cards, each at the lowest free place, in which order they will strike.
//
// The first one lends its bonus to the others, which glow in its colour until they are chosen too. A tap on a chosen
// card takes it back, and the next choice fills its place. The target can't be changed while a card is chosen. A card
// that can't strike stays where it is, and a window tells why.
#include "game/battle/types.h"
#include "game/stage/cards/hand_room.h"
#include <array>

namespace engine {
class Sprite;
}
namespace game {
class BattleCommandComponent;
class BattleSealedCommandWindowComponent;
class BattleTDConfWIndowComponent;

class CardChoice : public HandRoom {
public:
    static constexpr int32_t CHOSEN = 3;
    Template<GameObject> selectCommandTemplate, chainBonus;
    // Announces the first card's bonus; each has the template of its type.
    Template<GameObject> firstbonus_q, firstbonus_a, firstbonus_b;
    std::string firstaura_q, firstaura_a, firstaura_b; // built-in effects on the cards not yet chosen
    Wired<Sprite> selectinfo_sprite;
    Ptr<GameObject> maskSprite; // over the enemies, who can't be aimed at any more
    Wired<BattleSealedCommandWindowComponent> sealedWindow;
    Wired<BattleTDConfWIndowComponent> tdConfWindow;

    void prepareWindows();
    void begin(int32_t maxdrawcount); // with an empty choice
    void forget();
    void takeAllBack();
    bool isFull() const { return drawcount >= maxdrawcount; }
    int32_t count() const { return drawcount; }
    Ids places() const;                                  // mark indexes, in order
    std::vector<BattleCommandComponent*> chosen() const; // the same cards
    BattleCommandComponent* at(int32_t position) const;

    // ---- taps
    void touchCommandCard(int32_t markindex);
    void selectOK(int32_t markindex);
    void selectAutoCard();
    void checkAutoBattle() { sendEvent("NG"); }
    void changeDirectCommandCardTouch(bool enable); // taps choose at once, without the state machine

    // ---- the first card's bonus
    void cancelFirstBonus();
    void stopFirstBonus();
    void dimEnemies(bool isDim);
    void hideChainBonus();

    // ---- windows. Each tells its end with CLOSE_WINDOW, once.
    void LongPress(int32_t markindex);
    void OpenSealedWindow(int32_t markIndex);
    void OnCloseSealedWindow();
    void OpenTdConfWindow(int32_t markIndex);
    void OnCloseTdConfWindow();
    bool closeWindow(); // false: none is open
    void appPause(bool isPaused) override;
    COMPONENT(CardChoice)

private:
    void pick(BattleCommandComponent& card, int32_t position);
    void unselectCommandCard(BattleCommandComponent& card);
    void selectCommandCard(int32_t left);
    void startFirstBonus(int32_t type);
    void setFirstAura(BattleCommandComponent& card, int32_t type);
    void checkChainBonus();
    std::string whyNot(const BattleCommandComponent& card) const;
    std::array<Ptr<BattleCommandComponent>, size_t(CHOSEN)> selectedcomponents;
    int32_t drawcount = 0, maxdrawcount = CHOSEN, firstAuraType = -1;
    Ptr<GameObject> firstBonusObject, chainBonusObject;
    bool directCommandCardTouchEnable = false;
};
}
