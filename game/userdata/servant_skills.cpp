/*
 * Turns a skill or device row into a record that a screen can show, and keeps a secret device from
 * the player. The describe functions return a record even for a null row, with its isUse left
 * untouched. describeKnownDevice only picks the row and leaves the filling to describeDevice.
 */
#include "game/userdata/servant_skills.h"
#include "game/masterdata/tables/servant/servant_group.h"

namespace game {
List<int32_t> skillSlots(int32_t first, int32_t second, int32_t third, int32_t slots) {
    std::vector<int32_t> values{first, second, third};
    // Fewer slots cut the values off, more are filled with 0: 5, 6, 7 become 5, 6 for two slots
    // and 5, 6, 7, 0 for four.
    values.resize(size_t(slots));
    return List<int32_t>(std::move(values));
}
Ref<SkillInfo> describeSkill(const Ref<ServantSkillEntity>& inUse, int32_t lv, bool isEquip) {
    auto info = make<SkillInfo>();
    info->lv = inUse ? lv : -1;
    if (!inUse) return info;
    info->id = inUse->skillId;
    inUse->getEffectExplanation(info->charge, info->title, info->explanation, lv, isEquip);
    info->strengthStatus = inUse->strengthStatus;
    info->skillRecord = inUse->skillNum;
    info->isUse = true;
    return info;
}
Ref<TreasureDvcInfo> describeDevice(const Ref<ServantTreasureDvcEntity>& inUse, int32_t lv) {
    auto info = make<TreasureDvcInfo>();
    if (!inUse) return info;
    info->id = inUse->treasureDeviceId;
    info->lv = lv;
    info->isUse = inUse->getEffectExplanation(info->name, info->explanation, info->maxLv, info->guageCount,
                                              info->cardId, info->strengthStatus, lv);
    return info;
}
Ref<TreasureDvcInfo> describeKnownDevice(const Ref<ServantTreasureDvcEntity>& inUse, int32_t lv) {
    auto& flags = table<ServantFlagMaster>();
    auto secret = inUse
                      ? flags.getEntity(inUse->svtId, ServantFlagEntity::SvtScriptFlagType::SECRET_TREASURE_DEVICE_GET)
                      : nullptr;
    // Without such a flag, or once it is released, there is nothing to hide.
    if (!secret || table<ServantFlagReleaseMaster>().checkTresureDeviceEffectFlag(inUse->svtId, secret->flagId))
        return describeDevice(inUse, lv);
    auto before = table<ServantTreasureDvcMaster>().getEntityFromSvtIdDvcId(
        inUse->svtId, flags.getBeforeEnhanceTdId(inUse->svtId, secret->flagId));
    // The earlier device must exist and have a lower priority; otherwise the one in use is told
    // after all.
    return describeDevice(before && before->priority < inUse->priority ? before : inUse, lv);
}
}
