/*
 * Turns a card kind and a place in the chain into rates and traits. The getters share one row
 * lookup and differ in what they return when it finds nothing.
 */
#include "game/masterdata/tables/battle/card.h"
#include "game/masterdata/data_manager.h"

namespace game {
REFLECT(CardEntity, id, num, adjustAtk, adjustTdGauge, adjustCritical, addAtk, addTdGauge, addCritical, individuality)
TABLE(CardMaster, "mstCard")

static Ref<CardEntity> rowOf(int32_t kind, int32_t index) {
    // Callers count places from 0 and rows from 1, so index 3 finds the extra attack at num 4.
    return table<CardMaster>().getEntityFromId(kind, index + 1);
}

float CardMaster::getAtk(int32_t kind, int32_t index) {
    auto row = rowOf(kind, index);
    return row ? float(row->adjustAtk) / 1000.0f : 1.0f;
}

float CardMaster::getTdGauge(int32_t kind, int32_t index) {
    auto row = rowOf(kind, index);
    return row ? float(row->adjustTdGauge) / 1000.0f : 0.0f;
}

float CardMaster::getCritical(int32_t kind, int32_t index) {
    auto row = rowOf(kind, index);
    return row ? float(row->adjustCritical) / 1000.0f : 0.0f;
}

List<int32_t> CardMaster::getIndividualities(int32_t kind, int32_t index) {
    auto row = rowOf(kind, index);
    // A later place without its own row borrows the traits of the first place; the rates have no
    // such step.
    if (!row) row = rowOf(kind, 0);
    return row ? row->individuality : orEmpty(List<int32_t>());
}
}
