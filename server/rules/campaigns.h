#pragma once
// Campaigns that run now and make things cheaper or better.
#include "server/call.h"

namespace server {
namespace campaign {
enum Target : int64_t {
    CombineQp = 1,
    CombineExp = 2,
    LargeSuccess = 4,
    LimitQp = 6,
    SkillQp = 8,
    DeviceQp = 10,
    QuestAp = 12,
    EquipCombineQp = 16,
    EquipCombineExp = 17,
    EquipLargeSuccess = 18,
    QuestApFirstTime = 25,
    ExchangeExp = 27,
};
}
// A price or an amount as the campaigns of this kind leave it for the servant.
int64_t withCampaigns(const Call& call, campaign::Target target, int64_t svtId, int64_t amount,
                      bool isRoundedUp = false);
// What experience becomes for the one whom the player exchanges.
int64_t withExchange(const Call& call, const Row& servant, int64_t exp);
int64_t actionCostOf(const Call& call, const Row& quest, int64_t phase);
}
