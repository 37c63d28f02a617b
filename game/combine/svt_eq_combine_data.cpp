/*
 * Keeps running totals for equipment that is used up and turns them into cost, experience, limit
 * and level for the strengthened piece. The totals change through add, with a negative count to
 * take a piece off again; the other methods work from them on request and change nothing. The
 * campaigns are fetched once at construction, so cost and experience of one object are worked out
 * with the same list.
 */
#include "game/combine/svt_eq_combine_data.h"
#include "game/combine/check_combine_res_status.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/servant/combine.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_limit.h"
#include "game/userdata/user_servant.h"

namespace game {
using Target = EventInfoData::Target;

SvtEqCombineData::SvtEqCombineData(Ref<UserServantEntity> strengthened)
    : base(std::move(strengthened)),
      campaigns(CombineCampaigns::running()) {}

bool SvtEqCombineData::IsLimitTarget(const UserServantEntity& material) const {
    return material.svtId == base->svtId && !base->isLimitCountMax();
}
int32_t SvtEqCombineData::limitStepsOf(const UserServantEntity& material) { return material.limitCount + 1; }
void SvtEqCombineData::add(const UserServantEntity& material, int32_t times) {
    selectSum += times;
    bool isTarget = IsLimitTarget(material);
    if (isTarget) {
        limitSteps += times * limitStepsOf(material);
        auto price = material.getCombineQpSvtEq();
        // A price nobody uses any more must leave the map, or spendQp would still take it for the
        // dearest.
        if ((prices[price] += times) <= 0) prices.erase(price);
    }
    // Once the base is at its level cap, experience is counted from limit-raising pieces alone.
    if (base->isLevelMax() && !isTarget) return;
    auto kind = table<ServantMaster>().getEntityFromId(material.svtId)->combineMaterialId;
    auto row = table<CombineMaterialMaster>().getEntityFromId(kind, material.lv);
    exp += times * (row ? row->value : 0);
    getAddExp += times * material.getAddTotalExp(kind);
}
int32_t SvtEqCombineData::spendQp() const {
    auto each = base->getCombineQpSvtEq();
    // All pieces cost the same, the highest price found: with 100 for the base, 120 and 150 for
    // two limit-raising pieces and three pieces in all, that is 3 * 150 = 450 before campaigns.
    if (!prices.empty()) each = std::max(each, prices.rbegin()->first);
    return CombineCampaigns::applied(each * selectSum, *base, {Target::SVTEQUIP_COMBINE_QP}, true, campaigns);
}
int32_t SvtEqCombineData::getExp() const {
    return CombineCampaigns::applied(exp, *base, {Target::SVTEQUIP_COMBINE_EXP}, true, campaigns);
}
int32_t SvtEqCombineData::limitReached() const {
    // Surplus steps are lost: limit 3 of 4 plus a piece worth 2 steps gives 4.
    return std::min(base->limitCount + limitSteps, base->getLimitCntMax());
}
int32_t SvtEqCombineData::levelMaxThen() const {
    auto row = table<ServantLimitMaster>().getEntityFromId(base->svtId, limitReached());
    return row ? row->lvMax : base->getLevelMax();
}
int32_t SvtEqCombineData::levelReached(int32_t maxLv) const {
    if (base->lv >= maxLv) return base->lv;
    auto growth = table<ServantMaster>().getEntityFromId(base->svtId)->expType;
    return CheckCombineResStatus::getIncreLevel(base->exp + getExp() + getAddExp, growth, maxLv, base->lv);
}
}
