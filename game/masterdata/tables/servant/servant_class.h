/*
 * Holds the rows for classes and for command cards, with the small conversions that depend only on
 * a row's own values. Class rows are found by class id, card rows by servant and card together.
 * The master adds lookups that start from a class id.
 */
#pragma once
// Servant classes, and what a servant's command cards do.
#include "game/masterdata/master_table.h"

namespace game {
struct ServantClassEntity : DataEntityBase {
    // The values count up from 0, so MIX is 9; a new group put before MIX shifts those after it,
    // and stored supportGroup numbers with them.
    enum class SupportGroupType : int32_t {
        ALL,
        SABER,
        ARCHER,
        LANCER,
        RIDER,
        CASTER,
        ASSASSIN,
        BERSERKER,
        EXTRA,
        MIX,
        NOT_SUPPORT = 999
    };
    int32_t id = 0, attri = 0;
    std::string name;
    int32_t attackRate = 0, imageId = 0, iconImageId = 0, priority = 0, groupType = 0, frameId = 0, relationId = 0;
    int32_t supportGroup = 0, autoSelSupportType = 0;

    Key getPrimarykey() const override { return key(id); }
    // The rate is stored in thousandths: 950 gives 0.95.
    float getAttackRate() const { return attackRate / 1000.0f; }
    // Accepts 0 (ALL) to 9 (MIX), so NOT_SUPPORT is refused, as are negative tabs.
    static bool IsValidClassOnSellectSupport(int32_t tab) { return tab >= 0 && tab <= int32_t(SupportGroupType::MIX); }
    REFLECTED(ServantClassEntity)
};
class ServantClassMaster : public MasterTable<ServantClassEntity> {
public:
    uint32_t priority() const override { return 1039; }
    bool preProcess() override; // hands the card frames to the atlases
    static float getClassAtk(int32_t classId);
    int32_t getRelationId(int32_t classId) const;
    int32_t getSupportGroupType(int32_t classId) const; // a SupportGroupType
};

struct ServantCardEntity : DataEntityBase {
    int32_t svtId = 0, cardId = 0, motion = 0;
    List<int32_t> normalDamage, singleDamage, trinityDamage, unisonDamage, grandDamage; // how hits share the damage
    int32_t attackType = 0;
    List<int32_t> attackIndividuality;
    Key getPrimarykey() const override { return key(svtId, cardId); }
    REFLECTED(ServantCardEntity)
};
class ServantCardMaster : public MasterTable<ServantCardEntity> {};
}
