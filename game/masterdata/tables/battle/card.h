#pragma once
// What a command card of a kind is worth at its place in the chain. All rates are in thousandths.
#include "game/masterdata/master_table.h"

namespace game {
struct CardEntity : DataEntityBase {
    int32_t id = 0;  // a BattleCommand::TYPE
    int32_t num = 0; // the place in the chain, from 1; 4 for the extra attack
    int32_t adjustAtk = 0, adjustTdGauge = 0, adjustCritical = 0;
    int32_t addAtk = 0, addTdGauge = 0, addCritical = 0; // lent to the whole chain by its first card
    List<int32_t> individuality;

    Key getPrimarykey() const override { return key(id, num); }
    REFLECTED(CardEntity)
};

class CardMaster : public MasterTable<CardEntity> {
public:
    // By kind and place in the chain, from 0. Without a row: 1 for the damage, 0 for gauge and stars.
    static float getAtk(int32_t kind, int32_t index);
    static float getTdGauge(int32_t kind, int32_t index);
    static float getCritical(int32_t kind, int32_t index);
    static List<int32_t> getIndividualities(int32_t kind, int32_t index); // those of the first place without a row
};
}
