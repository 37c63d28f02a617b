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

// Those that act, in the order of the rules: the active ones first. `each` answers true to stop; the stopping one is
// the result.
template<class F> Ref<BuffData> firstActing(const BattleBuffData& buffs, F each) {
    for (auto* list : {&buffs.activeList, &buffs.passiveList})
        for (auto& entry : *list)
            if (entry->checkAct() && each(entry)) return entry;
    return nullptr;
}
}
