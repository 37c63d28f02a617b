#pragma once
// What the parts of BattleBuffData share.
#include "game/battle/battle_buff_data.h"
#include "game/masterdata/tables/battle/buff.h"
#include <algorithm>

namespace game::buffLists {
using BuffData = BattleBuffData::BuffData;
using Buffs = BattleBuffData::Buffs;

inline bool contains(const Buffs& list, In<BuffData> entry) { return std::ranges::find(list, entry) != list.end(); }
inline bool addOnce(Buffs& list, In<BuffData> entry) {
    if (contains(list, entry)) return false;
    list.add(entry);
    return true;
}
inline bool removeFrom(Buffs& list, In<BuffData> entry) {
    return !list.isEmpty() && std::erase(list.items(), entry) > 0;
}
inline bool isType(In<BuffData> entry, BuffList::TYPE type) { return entry->type() == type; }
}
