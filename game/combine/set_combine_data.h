#pragma once
// What cards that are used up cost, and what they give to whom they strengthen, with the campaigns that ran when the
// sum began.
#include "game/combine/combine_campaigns.h"

namespace game {
class SetCombineData {
public:
    explicit SetCombineData(Ref<UserServantEntity> base);
    void add(const UserServantEntity& material, int32_t times = 1); // below 0 takes it off again

    const Ref<UserServantEntity>& baseSvtData() const { return base; }
    int32_t selectSum = 0;
    int32_t hpSteps = 0, atkSteps = 0; // of the bonus that a servant can carry
    int32_t spendQp() const;
    int32_t getExp() const;
    int32_t levelReached() const; // with all that is counted

private:
    Ref<UserServantEntity> base;
    CombineCampaigns::List campaigns;
    int32_t exp = 0; // without campaigns
};
}
