/*
 * Works out from the growth tables what a level or a total of experience would mean for a card,
 * without changing the card. The functions keep no state and don't depend on an order of calls.
 */
#include "game/combine/check_combine_res_status.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_growth.h"
#include "game/masterdata/tables/servant/servant_limit.h"
#include "game/masterdata/tables/servant/servant_skill.h"
#include "game/userdata/user_servant.h"
#include <algorithm>

namespace game {
int32_t CheckCombineResStatus::getIncreLevel(int32_t getExp, int32_t svtExpType, int32_t svtMaxLv, int32_t startLv) {
    return table<ServantExpMaster>().getLevel(getExp, svtExpType, svtMaxLv, startLv);
}
void CheckCombineResStatus::getCombineResStatus(int32_t& hp, int32_t& atk, const UserServantEntity& base,
                                                int32_t level) {
    auto servant = table<ServantMaster>().getEntityFromId(base.svtId);
    auto stage = table<ServantLimitMaster>().getEntityFromId(base.svtId, base.limitCount);
    auto growth = servant ? table<ServantExpMaster>().getEntityFromId(servant->expType, level) : nullptr;
    // The present values are set first, so that a missing row leaves them as the answer.
    hp = base.hp;
    atk = base.atk;
    if (!growth || !stage) return;
    // From 1000 to 9000 with a curve of 250 this gives 1000 + 250 * 8000 / 1000 = 3000.
    // Multiplying before dividing keeps whole numbers from losing the share.
    auto at = [&](int32_t lowest, int32_t highest) { return lowest + growth->curve * (highest - lowest) / LOT_RATE; };
    // The card's own extra points come on top and don't depend on the level.
    hp = at(stage->hpBase, stage->hpMax) + base.adjustHp * BalanceConfig::StatusUpAdjustHp;
    atk = at(stage->atkBase, stage->atkMax) + base.adjustAtk * BalanceConfig::StatusUpAdjustAtk;
}

// Only what the growth itself brings him, not a skill he has had all along.
std::string CheckCombineResStatus::getOpenSkillNameByCombine(const UserServantEntity& base, int32_t level,
                                                             int32_t limitCount) {
    return getSvtEqSkillByCombine(base, level, limitCount);
}
std::string CheckCombineResStatus::getSvtEqSkillByCombine(const UserServantEntity& equip, int32_t level,
                                                          int32_t limitCount) {
    auto skills = equip.getUseSvtEqSkillInfo(level, limitCount);
    // Among equal priorities the first in the list wins. An empty list gives an empty name.
    auto first = std::ranges::max_element(skills, {}, [](auto& skill) { return skill->priority; });
    return first == skills.end() ? "" : (*first)->getSkillName();
}

void CheckCombineResStatus::getExpInfo(int32_t& inLevel, int32_t& missing, float& bar, int32_t total, int32_t lv,
                                       int32_t maxLv, int32_t expType) {
    inLevel = missing = 0;
    // At the top level these values stand: a full bar and nothing missing. The table is asked only
    // below it.
    bar = 1;
    if (lv < maxLv) table<ServantExpMaster>().getProgress(expType, lv, total, inLevel, missing, bar);
}
}
