/*
 * Goes through the player's cards and asks of each, with one test for each way to grow, whether
 * its conditions and its price are met. count() adds up the answers. Money, campaigns and the
 * cards in use are taken when the object is made, so a later change to them isn't seen. Costumes
 * and friendship are counted by servant: their tests note in two sets who has counted, and asking
 * again about the same servant then gives false. That is why each counting needs a new object.
 */
#include "game/combine/check_combine_enalble_control.h"
#include "game/combine/special_ascension.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/battle/skill.h"
#include "game/masterdata/tables/battle/treasure_dvc.h"
#include "game/masterdata/tables/battle/treasure_dvc_info.h"
#include "game/masterdata/tables/battle/treasure_dvc_lv.h"
#include "game/masterdata/tables/servant/combine.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_costume.h"
#include "game/masterdata/tables/servant/servant_growth.h"
#include "game/masterdata/tables/shop/privilege.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/userdata/user_account.h"
#include "game/userdata/user_game.h"
#include "game/userdata/user_item.h"
#include "game/userdata/user_servant.h"
#include "game/userdata/user_servant_collection.h"

namespace game {
static int32_t privilegeId() { return ConstantMaster::getValue("COMBINE_LIMIT_SPECIAL_PRIVILEGE_ID"); }
bool IsEnableSpecialAscension() { return table<UserPrivilegeMaster>().IsValid(privilegeId()); }
// The end is the start of the player's own privilege plus its length: from 1000 with a validTime
// of 600 it is 1600. If either row is missing it is 0.
int64_t specialAscensionEnd() {
    auto mine = table<UserPrivilegeMaster>().getEntityFromId(userId(), privilegeId());
    auto privilege = table<PrivilegeMaster>().getEntityFromId(privilegeId());
    return mine && privilege ? mine->startedAt + privilege->validTime : 0;
}

CheckCombineEnalbleControl::CheckCombineEnalbleControl() {
    // Without the player's row the money stays 0, and whatever costs money is out of reach.
    if (auto player = UserGameMaster::getSelfUserGame()) haveQpVal = player->qp;
    for (auto id : orEmpty(table<ServantCostumeMaster>().GetCostumeSvtIdList())) costumeSvtIdList.insert(id);
}
// The two lists are read in pairs, so itemNums must be at least as long as itemIds. Having exactly
// the price is enough. An item without a row counts as not held.
bool CheckCombineEnalbleControl::canPay(int32_t qp, const List<int32_t>& itemIds, const List<int32_t>& itemNums) const {
    if (haveQpVal < qp) return false;
    for (size_t i = 0; i < orEmpty(itemIds).size(); ++i) {
        auto held = table<UserItemMaster>().getEntityFromIdNull(userId(), itemIds[i]);
        if (!held || held->num < itemNums[i]) return false;
    }
    return true;
}
int32_t CheckCombineEnalbleControl::priceOf(int32_t qp, const UserServantEntity& card,
                                            CombineCampaigns::Target kind) const {
    return CombineCampaigns::applied(qp, card, {kind}, false, campaigns);
}
bool CheckCombineEnalbleControl::canPaySkill(const UserServantEntity& card, const ServantEntity& servant,
                                             int32_t lv) const {
    // The row of the present level holds the price of the step to the next: a skill at 6 is priced
    // from row 6.
    auto cost = table<CombineSkillMaster>().getEntityFromId(servant.combineSkillId, lv);
    return cost && !cost->itemIds.isEmpty() &&
           canPay(priceOf(cost->qp, card, CombineCampaigns::Target::SKILL_QP), cost->itemIds, cost->itemNums);
}

CombineEnableData CheckCombineEnalbleControl::count() {
    CombineEnableData data;
    for (auto& card : table<UserServantMaster>().getOrganizationList()) {
        auto servant = table<ServantMaster>().getEntityFromId(card->svtId);
        // Each test adds 0 or 1. A card can be in several sums, but with three skills ready it
        // still adds just 1 to the skills.
        data.limitUpEnableNum += GetIsLimitUpEnable(*card, *servant);
        data.skillUpEnableNum += GetIsSkillUpEnable(*card, *servant);
        data.npUpEnableNum += GetIsNpUpEnable(*card);
        data.lvExceedEnableNum += GetIsLvExceedEnable(*card);
        data.costumeCombineEnableNum += GetIsCombineCostumeEnable(*card);
        data.friendshipExceedEnableNum += GetIsFriendshipExceedEnable(*card, *servant);
    }
    // Stored cards count for costumes only. A servant already counted from the main box has left
    // costumeSvtIdList by now, so a stored copy doesn't count him again.
    for (auto& card : table<UserServantStorageMaster>().getOrganizationList())
        data.costumeCombineEnableNum += GetIsCombineCostumeEnable(*card);
    return data;
}

bool CheckCombineEnalbleControl::GetIsLimitUpEnable(const UserServantEntity& card, const ServantEntity& servant) const {
    if (card.limitCount == servant.limitMax || card.IsHeroine() || !card.isLevelMax()) return false;
    // The row is that of the stage he stands at, so it prices the step away from it. A step that
    // needs no items isn't counted.
    auto cost = table<CombineLimitMaster>().getEntityFromId(servant.combineLimitId, card.limitCount);
    return cost && !cost->itemIds.isEmpty() &&
           canPay(priceOf(cost->qp, card, CombineCampaigns::Target::LIMIT_QP), cost->itemIds, cost->itemNums);
}
bool CheckCombineEnalbleControl::GetIsSkillUpEnable(const UserServantEntity& card, const ServantEntity& servant) const {
    List<int32_t> skills; // worked out only for who can pay
    for (int32_t slot = 0; slot < BalanceConfig::SvtSkillListMax; ++slot) {
        auto lv = card.getSkillLevel(slot);
        if (!canPaySkill(card, servant, lv)) continue;
        if (!skills) skills = card.getSkillIdList();
        auto skill = table<SkillMaster>().getEntityFromId(skills[size_t(slot)]);
        // One skill that can rise settles it. A skill at its maxLv is passed over, and the next
        // slot is tried.
        if (skill && lv < skill->maxLv) return true;
    }
    return false;
}
// Finds the lowest device level among the other copies that may be used up. The list is built once
// per servant and serves all his copies, so it can contain the asking card itself, which is
// skipped only at the end. With card 7 at level 1 and card 9 at level 2, card 7 gets 2 and card 9
// gets 1.
int32_t CheckCombineEnalbleControl::deviceLvOfMaterial(const UserServantEntity& card) {
    auto [known, isNew] = copies.try_emplace(card.svtId);
    auto& free = known->second;
    // An empty list is kept as well, so a servant without free copies isn't searched for again.
    if (isNew) {
        for (auto& copy : table<UserServantMaster>().getCopies(card.svtId)) {
            bool isKept = copy->IsWithdrawal() || copy->IsEventJoin() || copy->IsLock() || copy->IsChoice() ||
                          copy->id == use.favorite || use.parties.contains(copy->id) || use.supports.contains(copy->id);
            if (!isKept) free.push_back({copy->id, copy->treasureDeviceLv1});
        }
        std::ranges::stable_sort(free, {}, &Copy::deviceLv);
    }
    auto other = std::ranges::find_if(free, [&](auto& copy) { return copy.id != card.id; });
    return other == free.end() ? 0 : other->deviceLv;
}
bool CheckCombineEnalbleControl::GetIsNpUpEnable(const UserServantEntity& card) {
    constexpr int32_t tdMaxLv = 5, tdUpMaxQp = 1200000; // more than any level costs
    if (card.IsHeroine() || card.getTreasureDeviceLv() >= tdMaxLv) return false;
    // An event guest gets 0 without a search, and is turned down by the next line.
    auto material = card.IsEventJoin() ? 0 : deviceLvOfMaterial(card);
    if (material <= 0) return false;
    Ref<TreasureDvcInfo> device;
    if (!card.getTreasureDeviceInfo(device) || !device || device->id <= 0 || device->lv >= device->maxLv) return false;
    if (haveQpVal > tdUpMaxQp) return true;
    int32_t price = 0;
    // Sums the steps from the present level up to, but without, the one reached: from 2 to 4 these
    // are rows 2 and 3. A missing row adds nothing.
    for (auto lv = device->lv, last = card.checkTreasureDeviceLevelUp(material); lv < last; ++lv) {
        auto row = table<TreasureDvcLvMaster>().getEntityFromId(device->id, lv);
        if (row) price += row->qp;
    }
    // The campaign is applied once to the whole sum, not to each level.
    return haveQpVal >= priceOf(price, card, CombineCampaigns::Target::TREASURE_DEVICE_QP);
}
bool CheckCombineEnalbleControl::GetIsLvExceedEnable(const UserServantEntity& card) const {
    // Exceeding is open only to somebody at his last stage and his top level, as long as that
    // level can still be raised.
    if (card.IsHeroine() || card.IsEventJoin() || !card.isLimitCountMax() || !card.isLevelMax() || card.isExceedLvMax())
        return false;
    return canPay(card.getCombineQpSvtExceed(), {BalanceConfig::LvExceedItemId}, {BalanceConfig::LvExceedNeedItemNum});
}
bool CheckCombineEnalbleControl::GetIsCombineCostumeEnable(const UserServantEntity& card) {
    if (!costumeSvtIdList.contains(card.svtId)) return false;
    auto& releases = table<ServantCostumeReleaseMaster>();
    for (auto& costume : table<ServantCostumeMaster>().releasedCostumeEntityList(card.svtId, false)) {
        if (table<UserServantCollectionMaster>().IsCostumeAlreadyGet(card.svtId, costume->id)) continue;
        if (!releases.checkItemHaving(card.svtId, costume->id)) continue;
        if (!releases.IsClearCostumeReleaseAllCond(*costume, card.svtId, card.id)) continue;
        // The first costume that can be had takes the servant out, so his other copies don't
        // count. A failed try leaves him in, because the conditions also look at the single card
        // and another copy may meet them.
        costumeSvtIdList.erase(card.svtId);
        return true;
    }
    return false;
}
bool CheckCombineEnalbleControl::GetIsFriendshipExceedEnable(const UserServantEntity& card,
                                                             const ServantEntity& servant) {
    if (BalanceConfig::DisableFriendshipExceed > 0 || card.IsEventJoin() || card.IsHeroine()) return false;
    if (friendshipExceedSvtIdList.contains(card.svtId)) return false;
    auto known = table<UserServantCollectionMaster>().getEntityFromIdNull(userId(), card.svtId);
    // Each exceeding moves the cap up by one. With a maximum of 10 and 2 exceedings he must have
    // reached rank 12, and the price is then read from row 13.
    if (!known || known->friendshipRank < servant.maxFriendshipRank + known->friendshipExceedCount) return false;
    auto cost = table<FriendshipMaster>().getEntityFromId(servant.friendshipId,
                                                          servant.maxFriendshipRank + known->friendshipExceedCount + 1);
    if (!cost || !canPay(cost->qp, cost->itemIds, cost->itemNums)) return false;
    // Rank and exceedings belong to the servant, so each further copy would pass in the same way;
    // this keeps it to one.
    friendshipExceedSvtIdList.insert(card.svtId);
    return true;
}
}
