/*
 * Works out what a piece of equipment offers at its present level, from master tables looked up by
 * equipId and lv. Skill levels and progress in experience both go through levelOf, while names,
 * limits and pictures come from the equipment's own master row. New marks are kept for the pair of
 * equipId and lv, so marking one level as seen says nothing about the next.
 */
#include "game/userdata/user_equip.h"
#include "game/common/kinds/gender.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/level_curve.h"
#include "game/masterdata/tables/battle/equip.h"
#include "game/masterdata/tables/battle/equip_exp.h"
#include "game/masterdata/tables/battle/equip_skill.h"
#include "game/userdata/seen_records.h"
#include "game/userdata/user_game.h"

namespace game {
REFLECT(UserEquipEntity, id, userId, equipId, lv, exp, skillLv1, skillLv2, skillLv3)
TABLE(UserEquipMaster, "userEquip")
REFLECT(UserServantCommandCardEntity, userId, svtId, commandCardParam, createdAt, updatedAt)
TABLE(UserServantCommandCardMaster, "userSvtCommandCard")

static Ref<EquipExpEntity> levelOf(int32_t equipId, int32_t lv) {
    return table<EquipExpMaster>().getEntityFromId(equipId, lv);
}
List<int32_t> UserEquipEntity::getSkillLvList() const {
    auto level = levelOf(equipId, lv);
    // Three zeros keep the length at three in both cases, which getSkillLv relies on when it
    // indexes the list.
    if (!level) return {0, 0, 0};
    return {level->skillLv1, level->skillLv2, level->skillLv3};
}
int32_t UserEquipEntity::getSkillLv(int32_t index) const {
    return index >= 0 && index < 3 ? getSkillLvList()[size_t(index)] : 0;
}
List<int32_t> UserEquipEntity::getSkillIdList() const {
    List<int32_t> ids;
    for (int32_t num = 1; num <= BalanceConfig::UserEquipSkillListMax; ++num) {
        auto skill = table<EquipSkillMaster>().getEntityFromId(equipId, num);
        // 0 means that no skill exists under this number, -1 that there is one but not at this
        // level. Both are added so that skill number n stays at index n - 1.
        ids.add(!skill ? 0 : skill->isUse(lv) ? skill->skillId : -1);
    }
    return ids;
}
void UserEquipEntity::getEquipInfo(int32_t& condUsrLv, int32_t& maxLv, std::string& equipName, std::string& detail,
                                   int32_t& genderImageId) const {
    auto equip = table<EquipMaster>().getEntityFromId(equipId);
    condUsrLv = equip ? equip->condUserLv : 0;
    maxLv = equip ? equip->maxLv : 0;
    equipName = equip ? equip->name : "";
    detail = equip ? equip->detail : "";
    // Stays 0 for missing equipment or a gender that is neither of the two below.
    genderImageId = 0;
    if (!equip) return;
    auto gender = UserGameMaster::getSelfUserGame()->genderType;
    if (Gender::Type::MALE == gender) genderImageId = equip->maleImageId;
    if (Gender::Type::FEMALE == gender) genderImageId = equip->femaleImageId;
}
void UserEquipEntity::getExpInfo(int32_t& exp, int32_t& lateExp, float& barExp) const {
    exp = lateExp = 0;
    barExp = 1;
    // At the highest level the values set above stand: both numbers 0 and the bar full.
    if (lv >= table<EquipMaster>().getEntityFromId(equipId)->maxLv) return;
    // this->exp is the row's own experience; plain exp is the output parameter that hides it.
    progressWithin(levelOf(equipId, lv - 1), levelOf(equipId, lv), this->exp, exp, lateExp, barExp);
}
bool UserEquipEntity::IsNew() const { return userId == game::userId() && UserEquipNewManager::IsNew(equipId, lv); }
void UserEquipEntity::SetOld() const { UserEquipNewManager::SetOld(equipId, lv); }

std::vector<Ref<UserEquipEntity>> UserEquipMaster::getList(int64_t userId) const {
    auto list = getEntitys();
    std::erase_if(list, [&](auto& row) { return row->userId != userId; });
    return list;
}
void UserEquipMaster::continueDeviceEquipLvInfo() const {
    for (auto& row : rows()) row.SetOld();
}
}
