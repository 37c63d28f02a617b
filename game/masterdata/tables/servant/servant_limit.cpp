/*
 * Answers questions about a servant's stages: which image index replaces the usual one, which
 * frame a reward gets, and which pictures the player may see yet. The spoiler table ties a servant
 * and stage to release conditions. A forbidden choice is lowered step by step until one is
 * allowed, after the player's options have been applied.
 */
#include "game/masterdata/tables/servant/servant_limit.h"
#include "game/common/kinds/image_limit_count.h"
#include "game/common/kinds/rarity.h"
#include "game/common/option_manager.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/script.h"
#include "game/masterdata/tables/system/common_release.h"
#include <algorithm>

namespace game {
REFLECT(ServantLimitEntity, svtId, limitCount, rarity, lvMax, weaponGroup, hpBase, hpMax, atkBase, atkMax,
        criticalWeight, power, defense, agility, magic, luck, treasureDevice, policy, personality, deity,
        stepProbability, weaponScale, weaponColor, effectFolder, strParam)
TABLE(ServantLimitMaster, "mstSvtLimit")
REFLECT(ServantLimitSpoilerProtectionEntity, svtId, limitCount, commonReleaseId)
TABLE(ServantLimitSpoilerProtectionMaster, "mstSvtLimitSpoilerProtection")

static constexpr const char* NameImage = "saintGraphImageId";
bool ServantLimitEntity::IsNeedChangeSaintGraphName() const {
    // Only the key's presence counts, so this can be true while GetSaintGraphNameIndex still
    // returns its default.
    return script::has(JsonManager::getDictionary(strParam), NameImage);
}
int32_t ServantLimitEntity::GetSaintGraphNameIndex(int32_t defaultValue) const {
    auto parameters = JsonManager::getDictionary(strParam);
    auto value = script::find(parameters, NameImage);
    auto index = value && *value ? script::readNumber(value->text()) : std::nullopt;
    // An absent, unreadable or negative value gives the default; 0 is a valid index.
    return index && *index >= 0 ? *index : defaultValue;
}
int32_t ServantLimitMaster::GetRewardRarityType(int32_t svtId, int32_t limitCount) const {
    return Rarity::getFrameTypeImage(getEntityFromId(svtId, limitCount)->rarity, 0);
}

// A stage may have several rows, one for each condition, so the whole table is read.
List<int32_t> ServantLimitSpoilerProtectionMaster::GetSpoilerProtectionData(int32_t svtId, int32_t limitCount) const {
    std::vector<int32_t> releases;
    for (auto& row : rows()) {
        if (row.svtId == svtId && row.limitCount == limitCount) releases.push_back(row.commonReleaseId);
    }
    return List<int32_t>(std::move(releases));
}
bool ServantLimitSpoilerProtectionMaster::IsSpoilerLimitCount(int32_t svtId, int32_t limitCount) const {
    auto releases = GetSpoilerProtectionData(svtId, limitCount);
    auto& conditions = table<CommonReleaseMaster>();
    // True means that the stage may be shown: it has no conditions, or at least one of them is
    // open.
    return releases.isEmpty() || std::ranges::any_of(releases, [&](int32_t id) { return conditions.IsOpen(id); });
}
int32_t ServantLimitSpoilerProtectionMaster::ChangeLimitCountBySpoilerProtection(int32_t svtId,
                                                                                 int32_t limitCount) const {
    auto isCostume = [&] { return limitCount >= ImageLimitCount::COSTUME_IMAGE_LIMIT_COUNT; };
    auto highest = BalanceConfig::ServantLimitMax;
    // Comes before the next line, so a refused costume that became the highest stage can still be
    // lowered once more.
    if (isCostume() && !OptionManager::GetFriendCostume()) limitCount = highest;
    if (!OptionManager::GetFriendImageLimitCount() && limitCount == highest) --limitCount;
    while (!IsSpoilerLimitCount(svtId, limitCount)) {
        // A locked costume first becomes the highest stage, then goes down by one. If 3 and 2 are
        // locked, 3 ends at 1, which is accepted without asking.
        limitCount = isCostume() ? highest : limitCount - 1;
        if (limitCount <= 1) break; // the first stages are shown whatever happens
    }
    return limitCount;
}
}
