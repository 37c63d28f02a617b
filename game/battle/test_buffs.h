/*
 * Lets a test put a buff of one kind on a combatant without the game's own data: makeBuffRow hands
 * a row to the buff table, and giveBuff adds a buff that names this row by its id.
 */
#pragma once
// For tests: a buff of any kind, with a table row of its own.
#include "game/battle/battle_servant_data.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/battle/buff.h"

namespace game {
inline int32_t makeBuffRow(BuffList::TYPE type, std::vector<Value::Member> more = {}) {
    // The id follows from the kind, so a second call for a kind hands in a row under the same id.
    int32_t id = 900000 + int32_t(type);
    auto row = Value::dictionary({{"id", id}, {"type", int32_t(type)}, {"maxRate", 5000}});
    for (auto& [column, value] : more) row.set(column, value);
    table<BuffMaster>().Updated(Value::array({row}));
    return id;
}
inline Ref<BattleBuffData::BuffData> giveBuff(In<BattleServantData> combatant, BuffList::TYPE type, int32_t param = 0,
                                              int32_t count = -1) {
    auto buff = make<BattleBuffData::BuffData>();
    buff->buffId = makeBuffRow(type);
    buff->turn = -1;
    buff->count = count;
    buff->param = param;
    combatant->BuffData()->addBuff(buff, true);
    return buff;
}
}
