// A servant's skills and treasure device.
#include "game/common/kinds/image_limit_count.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/battle/function.h"
#include "game/masterdata/tables/battle/skill_info.h"
#include "game/masterdata/tables/battle/skill_lv.h"
#include "game/masterdata/tables/battle/treasure_dvc_info.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_group.h"
#include "game/masterdata/tables/servant/servant_passive_skill.h"
#include "game/masterdata/tables/servant/servant_skill.h"
#include "game/masterdata/tables/servant/servant_treasure_dvc.h"
#include "game/userdata/servant_skills.h"
#include "game/userdata/user_servant.h"
#include "game/userdata/user_servant_collection.h"
#include <algorithm>

namespace game {

// Counts from 0, while the skill table numbers skills from 1, so callers subtract one. Any other
// index gives 0, which stands for no level.
int32_t UserServantEntity::getSkillLevel(int32_t iIdx) const {
    return iIdx == 0 ? skillLv1 : iIdx == 1 ? skillLv2 : iIdx == 2 ? skillLv3 : 0;
}
List<int32_t> UserServantEntity::getSkillLevelList() const { return skillSlots(skillLv1, skillLv2, skillLv3); }

List<int32_t> UserServantEntity::getSkillIdList(int32_t dispLimitCount, int32_t specificLimitCount,
                                                bool useUserSvtId) const {
    // Any negative stage means the one displayed now, so random pictures can influence which
    // skills are found.
    if (dispLimitCount < 0) dispLimitCount = getDispLimitCount();
    List<int32_t> ids;
    for (int32_t num = 1; num <= BalanceConfig::SvtSkillListMax; ++num) {
        auto skill = table<ServantSkillMaster>().getUseEntity(svtId, num, userId, lv, limitCount, dispLimitCount, -1,
                                                              specificLimitCount, useUserSvtId ? id : -1);
        // A place without a skill gets 0 and is not skipped, so skill num is always at index num -
        // 1.
        ids.add(skill ? skill->skillId : 0);
    }
    return ids;
}
void UserServantEntity::getSkillInfo(List<Ref<SkillInfo>>& skillInfoList, int32_t beforeClearQuestId,
                                     int32_t dispLimitCount, bool useUserSvtId, bool finishEvent) const {
    if (dispLimitCount < 0) dispLimitCount = getDispLimitCount();
    // The lambda picks the skill for each number, and describeSkills joins it with the level. The
    // stage must be settled before this, as the lambda uses the variable by reference.
    skillInfoList = describeSkills(svtId, BalanceConfig::SvtSkillListMax, getSkillLevelList(), [&](int32_t num) {
        return table<ServantSkillMaster>().getUseEntity(svtId, num, userId, lv, limitCount, dispLimitCount,
                                                        beforeClearQuestId, -1, useUserSvtId ? id : -1, finishEvent);
    });
}
void UserServantEntity::getEquipSkillInfo(List<Ref<SkillInfo>>& skillInfoList, bool useUserSvtId) const {
    auto levels = getSkillLevelList();
    skillInfoList = {};
    for (int32_t num = 1; num <= BalanceConfig::SvtEquipSkillListMax; ++num) {
        // Unlike the servant's own skills, the displayed stage is passed on as -1 and not replaced
        // by the current one.
        auto skill = table<ServantSkillMaster>().getUseEntity(svtId, num, userId, lv, limitCount, -1, -1, -1,
                                                              useUserSvtId ? id : -1);
        // The level is taken by position, so the level list must be at least SvtEquipSkillListMax
        // long. A number without a skill still gets its entry.
        skillInfoList.add(describeSkill(skill, levels[num - 1], true));
    }
}
void UserServantEntity::getNextUseSkillInfo(List<int32_t>& idList, List<std::string>& skillNameList, int32_t targetLv,
                                            int32_t targetLimitCnt, bool useUserSvtId) const {
    // Both lists have their full length from the start. A skipped skill leaves 0 and an empty name
    // at its index, and the two lists stay in step.
    idList = List<int32_t>::sized(BalanceConfig::SvtSkillListMax);
    skillNameList = List<std::string>::sized(BalanceConfig::SvtSkillListMax);
    for (int32_t num = 1; num <= BalanceConfig::SvtSkillListMax; ++num) {
        auto skill = table<ServantSkillMaster>().getUseEntity(svtId, num, userId, lv, limitCount, -1, -1, -1,
                                                              useUserSvtId ? id : -1);
        // The skill was picked with the present level and stage; only this test uses the target
        // ones.
        if (!skill || !skill->isUse(userId, targetLv, targetLimitCnt)) continue;
        idList[num - 1] = skill->skillId;
        skillNameList[num - 1] = skill->getSkillName();
    }
}
// Lists what a growth step would newly unlock. A skill that needs limitCount 4 is kept for a card
// at 3 with a target of 4, but dropped if the target is 3 or the card is already at 4.
std::vector<Ref<ServantSkillEntity>> UserServantEntity::getUseSvtEqSkillInfo(int32_t targetLv,
                                                                             int32_t targetLimitCnt) const {
    auto skills = table<ServantSkillMaster>().getServantSkillList(svtId);
    std::erase_if(skills, [&](auto& row) {
        return !row->isEnable(false) || row->isUse(userId, lv, limitCount) ||
               !row->isUse(userId, targetLv, targetLimitCnt);
    });
    return skills;
}
void UserServantEntity::getPassiveSkillInfo(List<int32_t>& idList, List<std::string>& titleList,
                                            List<std::string>& explanationList, int32_t dispLimitCount) const {
    if (dispLimitCount < 0) dispLimitCount = getDispLimitCount();
    table<ServantPassiveSkillMaster>().getPassiveSkillInfo(idList, titleList, explanationList, svtId, userId, lv,
                                                           limitCount, dispLimitCount, getFriendshipRank(), -1);
}
List<int32_t> UserServantEntity::GetEquipCategoryIdList() const {
    auto card = table<ServantMaster>().getEntityFromId(svtId);
    // Only cards of this kind are examined; all others give the same result as a card without
    // categories.
    if (!card || !card->IsKeepServantEquip()) return {};
    List<Ref<SkillInfo>> skills;
    getEquipSkillInfo(skills);
    List<int32_t> categories;
    categories.own();
    for (auto& skill : skills) {
        // Empty skill slots have the id 0.
        auto level = skill->id > 0 ? table<SkillLvMaster>().getEntityFromId(skill->id, skill->lv) : nullptr;
        if (!level) continue;
        for (auto functionId : orEmpty(level->funcId)) {
            auto function = table<FunctionMaster>().getEntityFromId(functionId);
            // Each category is added once, at its first appearance: functions with categories 3, 5
            // and 3 give 3, 5.
            if (function && std::ranges::find(categories, function->categoryId) == categories.end())
                categories.add(function->categoryId);
        }
    }
    // Nothing found gives a default list and not the owned empty one, so this case looks the same
    // as the early return above.
    return categories.isEmpty() ? List<int32_t>() : categories;
}

// ---- the treasure device
bool UserServantEntity::getTreasureDeviceInfo(Ref<TreasureDvcInfo>& tdInfo, int32_t beforeClearQuestId,
                                              int32_t dispLimitCount) const {
    if (dispLimitCount < 0) dispLimitCount = getDispLimitCount();
    auto device = table<ServantTreasureDvcMaster>().getUseEntity(svtId, userId, lv, limitCount, dispLimitCount,
                                                                 getFriendshipRank(), beforeClearQuestId);
    // tdInfo is filled whether or not the device can be used, so a caller may read it after false
    // as well.
    tdInfo = describeKnownDevice(device, treasureDeviceLv1);
    return tdInfo->isUse;
}
// Both outputs are set on every path: tdLv is -1 for anything but a servant, and tdMaxLv stays 0
// when no device is found. The methods below rely on this and may ignore the return value.
bool UserServantEntity::getTreasureDeviceInfo(int32_t& tdLv, int32_t& tdMaxLv) const {
    tdMaxLv = 0;
    tdLv = servant()->IsServant() ? treasureDeviceLv1 : -1;
    if (tdLv <= 0) return false;
    // Can be dereferenced at once because this lookup gives a row even for an unknown servant. The
    // namespace is needed, since the field userId hides the function.
    auto rank = table<UserServantCollectionMaster>().getEntityFromId(game::userId(), svtId)->friendshipRank;
    auto device =
        table<ServantTreasureDvcMaster>().getUseEntity(svtId, userId, lv, limitCount, getDispLimitCount(), rank, -1);
    if (device) tdMaxLv = device->getLevelMax();
    return bool(device);
}
int32_t UserServantEntity::getTreasureDeviceLevelIcon() const {
    int32_t level, highest;
    if (!getTreasureDeviceInfo(level, highest)) return 0;
    // 0 is the first level, 1 a raised one and 2 the highest. The highest is tested first, so a
    // device with a single level gives 2: 1 of 1 is 2, 1 of 5 is 0, 3 of 5 is 1.
    return level >= highest ? 2 : level > 1;
}
// targetLv is the number of levels to add, not the level to reach. At 4 of 5, adding 2 stops at 5.
int32_t UserServantEntity::checkTreasureDeviceLevelUp(int32_t targetLv) const {
    int32_t level, highest;
    getTreasureDeviceInfo(level, highest);
    return std::min(level + targetLv, highest);
}
// Reaching the highest level exactly does not count: at 4 of 5, adding 1 gives false and adding 2
// gives true. Without a device the highest is 0, so any sum above 0 exceeds it.
bool UserServantEntity::IsExceedMaxLv(int32_t targetLv) const {
    int32_t level, highest;
    getTreasureDeviceInfo(level, highest);
    return level + targetLv > highest;
}
}
