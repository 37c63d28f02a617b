#pragma once
// What equipment that is used up costs, and what it gives to the piece that it strengthens. Pieces of the same kind
// raise its limit; a dearer one of these makes all of them as dear.
#include "game/combine/combine_campaigns.h"
#include <map>

namespace game {
class SvtEqCombineData {
public:
    explicit SvtEqCombineData(Ref<UserServantEntity> base);
    void add(const UserServantEntity& material, int32_t times = 1); // below 0 takes it off again
    bool IsLimitTarget(const UserServantEntity& material) const;    // it would raise the limit
    static int32_t limitStepsOf(const UserServantEntity& material); // by how much

    const Ref<UserServantEntity>& baseSvtData() const { return base; }
    int32_t selectSum = 0, getAddExp = 0; // the second: what the pieces had gathered themselves
    int32_t spendQp() const;
    int32_t getExp() const;
    int32_t limitReached() const;
    int32_t levelMaxThen() const;              // at that limit
    int32_t levelReached(int32_t maxLv) const; // with all that is counted

private:
    Ref<UserServantEntity> base;
    CombineCampaigns::List campaigns;
    std::map<int32_t, int32_t> prices; // of pieces that raise the limit, and how many there are
    int32_t exp = 0, limitSteps = 0;
};
}
