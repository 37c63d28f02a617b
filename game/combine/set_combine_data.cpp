/*
 * Adds up the cards to be used and works out the price, the experience and the level reached. add
 * keeps plain sums; campaigns are applied only on reading, from the list taken at construction, so
 * cost and gain rest on the same campaigns.
 */
#include "game/combine/set_combine_data.h"
#include "game/combine/check_combine_res_status.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/servant/combine.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/userdata/user_servant.h"

namespace game {
using Target = EventInfoData::Target;

SetCombineData::SetCombineData(Ref<UserServantEntity> strengthened)
    : base(std::move(strengthened)),
      campaigns(CombineCampaigns::running()) {}

int32_t SetCombineData::spendQp() const {
    return CombineCampaigns::applied(base->getCombineQp() * selectSum, *base, {Target::COMBINE_QP}, true, campaigns);
}
int32_t SetCombineData::getExp() const {
    return CombineCampaigns::applied(exp, *base, {Target::COMBINE_EXP, Target::EXCHANGE_SVT_COMBINE_EXP}, true,
                                     campaigns);
}
void SetCombineData::add(const UserServantEntity& material, int32_t times) {
    auto kind = table<ServantMaster>().getEntityFromId(material.svtId);
    auto row = table<CombineMaterialMaster>().getEntityFromId(kind->combineMaterialId, material.lv);
    // A material without a row gives no experience but still counts towards the price.
    int32_t worth = row ? row->value : 0;
    constexpr int32_t EveryClass = 3;
    auto group = UserServantEntity::getSvtClassGroupType(kind->classId);
    bool isFitting = group == EveryClass || kind->classId == base->getSvtClassId();
    // Rounds up, in 64 bits so that the product fits. At a rate of 1200, a worth of 101 gives
    // 121.2 and so 122.
    if (isFitting) worth = int32_t((int64_t(worth) * BalanceConfig::SameClassExp + 999) / 1000);
    // At the highest level only the experience is left out; price and bonus steps go on counting.
    if (!base->isLevelMax()) exp += times * worth;
    selectSum += times;
    if (!kind->IsStatusUp()) return;
    int32_t hp = 0, atk = 0;
    material.getStatusUpInfo(hp, atk);
    hpSteps += times * std::max(hp, 0);
    atkSteps += times * std::max(atk, 0);
}
int32_t SetCombineData::levelReached() const {
    if (base->isLevelMax()) return base->lv;
    auto growth = table<ServantMaster>().getEntityFromId(base->svtId)->expType;
    return CheckCombineResStatus::getIncreLevel(base->exp + getExp(), growth, base->getLevelMax(), base->lv);
}
}
