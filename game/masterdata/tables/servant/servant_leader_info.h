#pragma once
// A servant as another player or the game lends it, with the equipment that it wears. Replies hold these records inside
// other players' rows; screens also make them for servants that the player does not own.
#include "game/masterdata/json_manager.h"

namespace game {
struct CommandCodeStatus;
struct SkillInfo;
struct TreasureDvcInfo;

struct EquipTargetInfo : Record {
    int64_t userId = 0, userSvtId = 0;
    int32_t svtId = 0, limitCount = 0, lv = 0, exp = 0, hp = 0, atk = 0; // svtId below 1: no equipment
    int32_t skillId1 = 0, skillId2 = 0, skillId3 = 0, skillLv1 = 0, skillLv2 = 0, skillLv3 = 0;
    int64_t updatedAt = 0;
    int32_t getServantLevel() const { return lv; }
    REFLECTED(EquipTargetInfo)
};

struct ServantLeaderInfo : Record {
    int32_t supportDeckId = 1;
    int64_t userId = 0;
    int32_t classId = 0; // the place in the support deck
    int64_t userSvtId = 0;
    int32_t svtId = 0, limitCount = 0, lv = 0, exp = 0, hp = 0, atk = 0, adjustAtk = 0, adjustHp = 0;
    int32_t skillId1 = 0, skillId2 = 0, skillId3 = 0, skillLv1 = 0, skillLv2 = 0, skillLv3 = 0;
    List<int32_t> classPassive;
    int32_t treasureDeviceId = 0, treasureDeviceLv = 0, exceedCount = 0;
    Ref<EquipTargetInfo> equipTarget1;
    int64_t updatedAt = 0;
    int32_t imageLimitCount = 0, dispLimitCount = 0, commandCardLimitCount = 0, iconLimitCount = 0;
    int32_t portraitLimitCount = 0; // the owner's choices of pictures: 0 none, 1 to 10 a stage from 1, above a costume
    List<int32_t> randomLimitCountTargets;
    int32_t npcFlag = 0;
    List<Ref<CommandCodeStatus>> commandCode;
    List<int32_t> commandCardParam; // in the order of the servant's cards

    int32_t getServantLevel() const { return lv; }
    int32_t getLevelMax() const;
    List<int32_t> getSkillIdList() const;
    List<int32_t> getSkillLevelList() const;
    void getSkillInfo(List<Ref<SkillInfo>>& skillInfoList) const;
    bool getTreasureDeviceInfo(Ref<TreasureDvcInfo>& tdInfo) const;
    bool getTreasureDeviceInfo(int32_t& tdLv, int32_t& tdMaxLv) const;
    int32_t getTreasureDeviceLevelIcon() const; // 2 at the highest level, 1 above the first
    REFLECTED(ServantLeaderInfo)
};
}
