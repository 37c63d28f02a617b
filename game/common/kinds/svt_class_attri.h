/*
 * Numbers classes, attributes and class groups, and declares the rate lookups, which take plain
 * numbers so that ids from rows need no cast.
 */
#pragma once
// Classes and attributes, which decide how hard two fighters hit each other.
#include "game/common/kinds/kind.h"

namespace game {
struct SvtClassAttri {
    enum class TYPE : int32_t {
        SABER = 1,
        ARCHER,
        LANCER,
        RIDER,
        CASTER,
        ASSASIN,
        BERSERKER,
        SHIELDER,
        RULER,
        ALTEREGO,
        AVENGER,
        BEAST,
        MOONCANCER = 23,
        FOREIGNER = 25,
        OTHER = 1000,
        ALL
    };
    static constexpr int32_t MAX_EXP_UP_RARITY = 5;
    static float getMagnification(int32_t attackingClassId, int32_t defendingClassId);
    static constexpr int32_t getClassId(TYPE type) { return int32_t(type); }
    // SABER to BERSERKER, 1 to 7, are the ordinary classes. SHIELDER at 8 is extra, and so are 0
    // and OTHER.
    static constexpr bool IsExtraClass(int32_t classId) { return classId < 1 || classId > 7; }
};
struct SvtAttri {
    // BEAST is 5 here but 12 as a class, so the two numberings must not be mixed.
    enum class TYPE : int32_t { HUMAN = 1, SKY, GROUND, STAR, BEAST, VOID = 10 };
    static float getMagnification(int32_t attackingAttribute, int32_t defendingAttribute);
};
struct SvtClassGroupType {
    enum class TYPE : int32_t { NORMAL = 1, OTHER, ALL };
};
}
