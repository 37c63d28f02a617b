#pragma once
// Chance in what servants show. While random pictures are on, each servant keeps the one that was drawn for it.
#include "engine/core/record.h"
#include "game/common/per_player.h"
#include <map>
#include <string>

namespace game {
struct ServantLeaderInfo;
struct UserServantEntity;

struct RandomLimitCountManager {
    static bool EnableRandomLimitCount() { return enableRandomLimitCount; }
    static void EnableRandomLimitCount(bool isOn); // off: all draws are forgotten
    static std::string GenerateKey(int64_t userId, int64_t userSvtId, int32_t groupIndex);
    static bool IsChose(const std::string& key) { return choiceRandomLimitCountDic.contains(key); }
    // A chosen value as the servant's row holds them; -1 when there is nothing to choose.
    static int32_t GetChoiceLimitCount(const UserServantEntity* entity);
    static int32_t GetChoiceLimitCount(const ServantLeaderInfo* info);

private:
    static inline bool& enableRandomLimitCount = perPlayer<bool>();
    static inline std::map<std::string, int32_t>& choiceRandomLimitCountDic =
        perPlayer<std::map<std::string, int32_t>>();
};

// The voice of the last ascension has two versions; they take turns, by servant and by screen.
struct ServantLimitUpVoiceCache {
    enum class Type : int32_t { NONE, MATERIAL, SERVANT_DETAIL };
    static bool IsLimitUpVoiceNormal(Type type, int32_t servantId);
    static void UpdateLimitUpVoice(Type type, int32_t servantId);

private:
    static inline std::map<std::pair<Type, int32_t>, int32_t>& versions =
        perPlayer<std::map<std::pair<Type, int32_t>, int32_t>>();
};
}
