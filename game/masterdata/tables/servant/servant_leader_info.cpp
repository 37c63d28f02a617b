#include "game/masterdata/tables/servant/servant_leader_info.h"
#include "engine/core/log.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/battle/command_code.h"
#include "game/masterdata/tables/battle/skill_info.h"
#include "game/masterdata/tables/battle/treasure_dvc.h"
#include "game/masterdata/tables/battle/treasure_dvc_info.h"

namespace game {
REFLECT(EquipTargetInfo, userId, userSvtId, svtId, limitCount, lv, exp, hp, atk, skillId1, skillId2, skillId3, skillLv1,
        skillLv2, skillLv3, updatedAt)
REFLECT(ServantLeaderInfo, supportDeckId, userId, classId, userSvtId, svtId, limitCount, lv, exp, hp, atk, adjustAtk,
        adjustHp, skillId1, skillId2, skillId3, skillLv1, skillLv2, skillLv3, classPassive, treasureDeviceId,
        treasureDeviceLv, exceedCount, equipTarget1, updatedAt, imageLimitCount, dispLimitCount, commandCardLimitCount,
        iconLimitCount, portraitLimitCount, randomLimitCountTargets, npcFlag, commandCode, commandCardParam)

static List<int32_t> slots(std::vector<int32_t> values) {
    values.resize(size_t(BalanceConfig::SvtSkillListMax));
    return List<int32_t>(std::move(values));
}
List<int32_t> ServantLeaderInfo::getSkillIdList() const { return slots({skillId1, skillId2, skillId3}); }
List<int32_t> ServantLeaderInfo::getSkillLevelList() const { return slots({skillLv1, skillLv2, skillLv3}); }

int32_t ServantLeaderInfo::getLevelMax() const {
    engine::notBuilt("ServantExceedMaster.getEntityFromId");
    return 0;
}
void ServantLeaderInfo::getSkillInfo(List<Ref<SkillInfo>>& skillInfoList) const {
    skillInfoList = List<Ref<SkillInfo>>::sized(size_t(BalanceConfig::SvtSkillListMax));
    engine::notBuilt("ServantSkillMaster.getEntityFromSkillId");
}
bool ServantLeaderInfo::getTreasureDeviceInfo(Ref<TreasureDvcInfo>& tdInfo) const {
    tdInfo = make<TreasureDvcInfo>();
    engine::notBuilt("ServantTreasureDvcMaster.getEntityFromSvtIdDvcId");
    return false;
}
bool ServantLeaderInfo::getTreasureDeviceInfo(int32_t& tdLv, int32_t& tdMaxLv) const {
    auto device = DataManager::getMasterData<TreasureDvcMaster>().getEntityFromId(treasureDeviceId);
    tdLv = treasureDeviceLv;
    tdMaxLv = device ? device->maxLv : 0;
    return bool(device);
}
int32_t ServantLeaderInfo::getTreasureDeviceLevelIcon() const {
    int32_t level, highest;
    if (!getTreasureDeviceInfo(level, highest)) return 0;
    return level >= highest ? 2 : level > 1 ? 1 : 0;
}
}
