// What a servant sells for, costs to raise, and how far it can grow.
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/servant/combine.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_growth.h"
#include "game/masterdata/tables/servant/servant_limit.h"
#include "game/userdata/user_servant.h"

namespace game {

// The factor for all three selling prices. A servant counts by its treasure device level, any
// other card by its limitCount plus one, so that a card at 0 still counts once. A card at 4 with a
// sellMana of 3 brings 5 * 3 = 15.
int32_t UserServantEntity::getMagnification(const ServantEntity& servant) const {
    auto combine = table<CombineMaster>().getEntityFromId(servant.combineMaterialId);
    // Cards of this combine type sell for the single price whatever their state.
    if (combine && combine->GetCombineType() == CombineEntity::CombineType::DEFAULT_MAX_LIMIT_COUNT) return 1;
    return servant.IsServant() ? treasureDeviceLv1 : limitCount + 1;
}
int32_t UserServantEntity::getSellQp() const { return getMagnification(*servant()) * servant()->sellQp; }
int32_t UserServantEntity::getSellMana() const { return getMagnification(*servant()) * servant()->sellMana; }
int32_t UserServantEntity::getSellRarePri() const { return getMagnification(*servant()) * servant()->sellRarePri; }

// The price depends on the rarity and the present level, so it has to be asked again after each
// level gained. No row means no cost.
int32_t UserServantEntity::getCombineQp() const {
    auto price = table<CombineQpMaster>().getEntityFromId(getRarity(), lv);
    return price ? price->qp : 0;
}
int32_t UserServantEntity::getCombineQpSvtEq() const {
    auto price = table<CombineQpSvtEquipMaster>().getEntityFromId(getRarity(), lv);
    return price ? price->qp : 0;
}
int32_t UserServantEntity::getCombineQpSvtExceed() const {
    return table<ServantExceedMaster>().getEntityFromId(getRarity(), exceedCount)->qp;
}
bool UserServantEntity::getExpInfo(int32_t& exp, int32_t& lateExp, float& barExp) const {
    // These stay as the answer at the highest level: nothing left to gain and a full bar.
    exp = lateExp = 0;
    barExp = 1;
    if (lv < getLevelMax())
        table<ServantExpMaster>().getProgress(servant()->expType, lv, this->exp, exp, lateExp, barExp);
    return true;
}
int32_t UserServantEntity::getAddTotalExp(int32_t materialId) const {
    auto combine = table<CombineMaster>().getEntityFromId(materialId);
    // Only this combine type passes on the experience gathered so far; an unknown material or
    // another type gives 0.
    return combine && combine->GetCombineType() == CombineEntity::CombineType::ADD_TOTAL_EXP ? exp : 0;
}
// Both are the base values of the present stage, not a difference between two stages.
void UserServantEntity::getStatusUpInfo(int32_t& hpUp, int32_t& atkUp) const {
    hpUp = stage()->hpBase;
    atkUp = stage()->atkBase;
}

// ---- bonus steps
static Ref<ServantRarityEntity> capsOf(const UserServantEntity& row) { // no steps for a rarity without a row
    auto caps = table<ServantRarityMaster>().getEntityFromId(row.getRarity());
    return caps ? caps : make<ServantRarityEntity>();
}
// Anything but a servant gives four zeros and false. For a servant the answer is true even if its
// rarity has no row, because capsOf then supplies an empty one.
bool UserServantEntity::GetAdjustMax(int32_t& hp, int32_t& atk, int32_t& secondHp, int32_t& secondAtk) const {
    auto caps = servant()->IsServant() ? capsOf(*this) : nullptr;
    hp = caps ? caps->hpAdjustMax : 0;
    atk = caps ? caps->atkAdjustMax : 0;
    secondHp = caps ? caps->hpAdjustSecondMax : 0;
    secondAtk = caps ? caps->atkAdjustSecondMax : 0;
    return bool(caps);
}
// Steps can go on past the first limit up to the second, hence >= here and == for the second. With
// limits of 100 and 200, 150 steps have reached the first but not the second.
bool UserServantEntity::isAdjustHpMax() const { return adjustHp >= capsOf(*this)->hpAdjustMax; }
bool UserServantEntity::isSecondAdjustHpMax() const { return adjustHp == capsOf(*this)->hpAdjustSecondMax; }
bool UserServantEntity::isAdjustAtkMax() const { return adjustAtk >= capsOf(*this)->atkAdjustMax; }
bool UserServantEntity::isSecondAdjustAtkMax() const { return adjustAtk == capsOf(*this)->atkAdjustSecondMax; }
void UserServantEntity::getAdjustMaxData(int32_t& hpData, int32_t& atkData) const {
    auto caps = capsOf(*this);
    // Gives the next limit as points, not as steps: with limits of 100 and 200 and 10 points a
    // step, 60 steps give 1000 and 120 steps give 2000. HP and attack are judged apart, so one can
    // aim at its second limit while the other is still below its first.
    hpData = (isAdjustHpMax() ? caps->hpAdjustSecondMax : caps->hpAdjustMax) * BalanceConfig::StatusUpAdjustHp;
    atkData = (isAdjustAtkMax() ? caps->atkAdjustSecondMax : caps->atkAdjustMax) * BalanceConfig::StatusUpAdjustAtk;
}
}
