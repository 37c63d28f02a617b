#pragma once
// How skills and devices are told to the screens: the same for the player's servants, those of others and the
// collection.
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/battle/skill_info.h"
#include "game/masterdata/tables/battle/treasure_dvc_info.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_skill.h"
#include "game/masterdata/tables/servant/servant_treasure_dvc.h"

namespace game {
// One value a slot, as many as the game has slots.
List<int32_t> skillSlots(int32_t first, int32_t second, int32_t third, int32_t slots = BalanceConfig::SvtSkillListMax);

Ref<SkillInfo> describeSkill(const Ref<ServantSkillEntity>& inUse, int32_t lv, bool isEquip); // level -1 without one
Ref<TreasureDvcInfo> describeDevice(const Ref<ServantTreasureDvcEntity>& inUse, int32_t lv);
// For the player, from whom it may still be secret: then it looks like the device before it.
Ref<TreasureDvcInfo> describeKnownDevice(const Ref<ServantTreasureDvcEntity>& inUse, int32_t lv);

// All slots; one without a usable skill tells how its first one is obtained. `inUse(num)` gives a slot's skill.
template<class InUse>
List<Ref<SkillInfo>> describeSkills(int32_t svtId, int32_t slots, const List<int32_t>& levels, InUse inUse) {
    bool isEquip = table<ServantMaster>().getEntityFromId(svtId)->IsServantEquip();
    List<Ref<SkillInfo>> infos;
    for (int32_t num = 1; num <= slots; ++num) {
        auto skill = inUse(num);
        auto info = describeSkill(skill, levels[num - 1], isEquip);
        auto first = skill || isEquip ? nullptr : table<ServantSkillMaster>().getLowPriorityEntity(svtId, num);
        if (first) {
            info->id = first->skillId;
            first->getAcquisitionMethodExplanation(info->title, info->explanation);
        }
        infos.add(info);
    }
    return infos;
}
}
