#pragma once
// What the three chosen cards make of each other, told before they strike: a colour chain, one servant's chain with its
// extra attack, or a chain that somebody breaks who can't act. The bonus takes effect in the middle of it.
#include "game/stage/cards/hand_room.h"

namespace game {
class BattleCommandComponent;
class BattleComboData;

class CardChains : public HandRoom {
public:
    Template<GameObject> cutin; // a band with a word across the screen

    void startComboEffect(); // ends with END_PROC
    void endComboEffect();
    std::string getComboCutIn() const; // a built-in effect that fits the chain; empty for none
    void startMiniCard();

    // ---- while the attacks play; the place is that of the card among the chosen, 3 for the extra attack
    void playCommandEffect(int32_t index, bool flg);
    void playNobleCardEffect(int32_t index);
    void playTypeEffect(bool flg);
    GameObject* getBattleCommandCardObject(int32_t actionIndex) const;
    COMPONENT(CardChains)

private:
    Task showComboEffect(Ref<BattleComboData> combo);
    Task enterExtraAttack();
    void closeRanks(bool isWithExtra);
    Pause hold(float time) const;
    BattleCommandComponent* at(int32_t index) const;
};
}
