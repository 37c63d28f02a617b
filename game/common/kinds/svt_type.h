/*
 * Sorts the types of servant rows into groups with constexpr checks that hold no state, so they
 * also work in constant expressions. The groups overlap: COMBINE_MATERIAL passes IsKeepServant,
 * IsExpUp and IsLock alike. A new type belongs to none of them until it is added to their lists.
 */
#pragma once
// What a row of the servant table is: a fighter, material, an enemy, equipment.
#include "game/common/kinds/kind.h"

namespace game {
struct SvtType {
    // Counts on from 1: HEROINE is 2, COMMAND_CODE 11. A type put in the middle would renumber
    // those after it.
    enum class Type : int32_t {
        NORMAL = 1,
        HEROINE,
        COMBINE_MATERIAL,
        ENEMY,
        ENEMY_COLLECTION,
        SERVANT_EQUIP,
        STATUS_UP,
        SVT_EQUIP_MATERIAL,
        ENEMY_COLLECTION_DETAIL,
        ALL,
        COMMAND_CODE
    };
    static constexpr bool IsServant(Type t) {
        return isOneOf(t, {Type::NORMAL, Type::HEROINE, Type::ENEMY, Type::ENEMY_COLLECTION});
    }
    static constexpr bool IsKeepServant(Type t) {
        return isOneOf(t, {Type::NORMAL, Type::HEROINE, Type::COMBINE_MATERIAL, Type::STATUS_UP});
    }
    static constexpr bool IsKeepServantEquip(Type t) {
        return isOneOf(t, {Type::SERVANT_EQUIP, Type::SVT_EQUIP_MATERIAL});
    }
    static constexpr bool IsOrganization(Type t) { return isOneOf(t, {Type::NORMAL, Type::HEROINE}); }
    static constexpr bool IsServantCollection(Type t) {
        return isOneOf(t, {Type::NORMAL, Type::HEROINE, Type::ENEMY_COLLECTION, Type::ENEMY_COLLECTION_DETAIL});
    }
    // True for six types, those of both keep groups; the enemy types, ALL and COMMAND_CODE fail.
    static constexpr bool IsLock(Type t) { return IsKeepServant(t) || IsKeepServantEquip(t); }
    static constexpr bool IsServantEquip(Type t) { return t == Type::SERVANT_EQUIP; }
    static constexpr bool IsCombineMaterial(Type t) { return t == Type::COMBINE_MATERIAL; }
    static constexpr bool IsStatusUp(Type t) { return t == Type::STATUS_UP; }
    static constexpr bool IsSvtEqMaterial(Type t) { return t == Type::SVT_EQUIP_MATERIAL; }
    static constexpr bool IsExpUp(Type t) { return isOneOf(t, {Type::COMBINE_MATERIAL, Type::SVT_EQUIP_MATERIAL}); }
    static constexpr bool IsEnemy(Type t) { return t == Type::ENEMY; }
    static constexpr bool IsEnemy(int32_t type) { return Type::ENEMY == type; }
    static constexpr bool IsEnemyCollectionDetail(Type t) { return t == Type::ENEMY_COLLECTION_DETAIL; }
    // Takes a class id, not a Type: Type::ALL is 10 and would give false here.
    static constexpr bool IsAll(int32_t classId) { return classId == 1001; } // SvtClassAttri::TYPE::ALL
    static constexpr bool IsCommandCode(Type t) { return t == Type::COMMAND_CODE; }
};
}
