#pragma once
// An item that the player took along to strengthen one battle.
#include "game/masterdata/tables/shop/item.h"

namespace game {
struct BattleBoostItem : Record {
    Ref<ItemEntity> item; // nothing when the item is unknown
    int32_t skillId = 0;

    BattleBoostItem(Ref<ItemEntity> item, int32_t skillId) : item(item), skillId(skillId) {}
    bool checkEffectTiming(int32_t timing) const { // 0: with the player's action, 1: when the battle begins
        return timing == (item ? item->getScript("BOOST_EFFECT_TIMING", 0) : 0);
    }
};
}
