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
    QuestExp = 13,
    QuestQp = 14,
    EquipCombineQp = 16,
    EquipCombineExp = 17,
    EquipLargeSuccess = 18,
    QuestFriendPoints = 24,
    QuestApFirstTime = 25,
    ExchangeExp = 27,
};
}
// A price or an amount as the campaigns of these kinds leave it for the servant. It is rounded down by each of them, or
// up once, after the last.
int64_t withCampaigns(const Call& call, std::initializer_list<campaign::Target> targets, const Row& servant,
                      int64_t amount, bool isRoundedUp = false);
void offerPlaces(Call& call); // that bring something to whoever goes there, once a day
// What a won quest brings. Of its campaigns of that kind one counts: rather one for who helped than one for all.
int64_t questGain(const Call& call, const Row& quest, int64_t phase, campaign::Target target, int64_t amount,
                  int64_t helper = 0);
Row termsOf(const Call& call, const Row& quest, int64_t phase); // cost and flags: a phase may have its own
int64_t actionCostOf(const Call& call, const Row& quest, int64_t phase);
}
