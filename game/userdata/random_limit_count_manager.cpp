/*
 * Draws at random which picture of a servant is shown and keeps the draw, so that later calls with
 * the same key get the same answer until the draws are cleared. Both GetChoiceLimitCount overloads
 * look in one shared map first and gather candidates only on a miss. The voice cache draws just
 * the first version for a screen and servant; after that UpdateLimitUpVoice makes the two
 * alternate.
 */
#include "game/userdata/random_limit_count_manager.h"
#include "engine/core/random.h"
#include "game/common/option_manager.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/servant/servant_costume.h"
#include "game/masterdata/tables/servant/servant_leader_info.h"
#include "game/masterdata/tables/servant/servant_limit.h"
#include "game/userdata/user_servant.h"
#include "game/userdata/user_servant_collection.h"

namespace game {
void RandomLimitCountManager::EnableRandomLimitCount(bool isOn) {
    enableRandomLimitCount = isOn;
    if (!isOn) choiceRandomLimitCountDic.clear();
}
std::string RandomLimitCountManager::GenerateKey(int64_t userId, int64_t userSvtId, int32_t groupIndex) {
    return key(userId, userSvtId, groupIndex).text();
}
// -1 stands for no candidates. The index relies on the upper bound of randomRange being exclusive.
static int32_t drawn(const std::vector<int32_t>& candidates) {
    return candidates.empty() ? -1 : candidates[size_t(engine::randomRange(0, int32_t(candidates.size())))];
}

int32_t RandomLimitCountManager::GetChoiceLimitCount(const UserServantEntity* entity) {
    if (!entity || entity->limitCount == 0) return -1;
    auto highest = BalanceConfig::ServantLimitMax;
    auto groupOf = [&](int32_t costumeId, int32_t unknown) {
        auto row = table<ServantCostumeMaster>().getEntityFromId(entity->svtId, costumeId);
        return row ? row->groupIndex : unknown;
    };
    // A shown costume without a row counts as group 0. A candidate without one gets -1 below
    // instead, so that it does not pass for a plain stage.
    auto group = entity->dispLimitCount > highest ? groupOf(entity->dispLimitCount, 0) : 0;
    // With the group in the key, a servant keeps one draw for each group: going back to a plain
    // stage finds the earlier draw again.
    auto key = GenerateKey(entity->userId, entity->id, group);
    if (auto known = choiceRandomLimitCountDic.find(key); known != choiceRandomLimitCountDic.end())
        return known->second;

    auto collected = table<UserServantCollectionMaster>().getEntityFromId(entity->userId, entity->svtId);
    std::vector<int32_t> candidates; // of the group that shows now; plain stages are in group 0
    for (auto value : entity->GetRandomLimitCountList(collected->getCostumeList(entity->lv, entity->limitCount))) {
        if (value != -1 && (value <= highest ? group == 0 : groupOf(value, -1) == group)) candidates.push_back(value);
    }
    // An empty result is stored too, so -1 stays the answer for this key until the map is cleared.
    return choiceRandomLimitCountDic[key] = drawn(candidates);
}

int32_t RandomLimitCountManager::GetChoiceLimitCount(const ServantLeaderInfo* info) {
    if (!info || info->randomLimitCountTargets.isEmpty()) return -1;
    auto key = GenerateKey(info->userId, info->userSvtId, 0);
    if (auto known = choiceRandomLimitCountDic.find(key); known != choiceRandomLimitCountDic.end())
        return known->second;
    auto highest = BalanceConfig::ServantLimitMax;
    auto& protection = table<ServantLimitSpoilerProtectionMaster>();
    std::vector<int32_t> candidates;
    for (auto value : info->randomLimitCountTargets) {
        bool isShown = OptionManager::GetSpoilerSetting() || protection.IsSpoilerLimitCount(info->svtId, value);
        // These two options can only withhold a value, never bring back one that the line above
        // has ruled out.
        if (value == highest) isShown &= OptionManager::GetFriendImageLimitCount();
        if (value > highest) isShown &= OptionManager::GetFriendCostume();
        if (isShown) candidates.push_back(value);
    }
    return choiceRandomLimitCountDic[key] = drawn(candidates);
}

bool ServantLimitUpVoiceCache::IsLimitUpVoiceNormal(Type type, int32_t servantId) {
    if (type == Type::NONE) return true;
    auto [version, isNew] = versions.try_emplace({type, servantId});
    if (isNew) version->second = engine::randomRange(0, 2);
    return version->second == 0;
}
void ServantLimitUpVoiceCache::UpdateLimitUpVoice(Type type, int32_t servantId) {
    if (type == Type::NONE) return;
    bool isNormal = IsLimitUpVoiceNormal(type, servantId);
    // The bool becomes the number: version 0 is normal, so 1 is stored, and the next call stores
    // 0. A pair not met before is drawn first and then turned.
    versions[{type, servantId}] = isNormal;
}
}
