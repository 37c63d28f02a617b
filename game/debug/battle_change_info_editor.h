#pragma once
// Changes the people of a running battle at once, outside its turns. Numbers count as for the rules; who isn't there is
// passed over.
#include "game/battle/battle_data.h"

namespace game {
class BattleLogic;

struct BattleChangeInfoEditor {
    BattleLogic& logic;
    static constexpr int32_t Deadly = 9'999'999, Gauge = 10'000;

    void KillClick();                                   // every enemy
    void DeadClick(int32_t playerindex);                // of the player's list
    void AddNpClick();                                  // to everybody who may gain now
    void enemyNpClick();                                // every enemy may use its treasure device
    void AddAtkClick(int32_t playerindex, int32_t atk); // is set, not added
    void AddMaxHpClick(int32_t playerindex, int32_t hp);
    void AddHpClick(int32_t enemyAtk);
    std::vector<std::string> getServantInfo() const; // "1 SvtID:100100"; empty for the dead

private:
    Ref<BattleServantData> player(int32_t index) const; // nothing outside the list
};
}
