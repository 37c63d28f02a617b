#pragma once
// How many of the player's servants could grow now, with the materials and the money that he has, at today's prices.
// What they cost isn't taken off between them. One object serves for one counting.
#include "engine/core/list.h"
#include "engine/core/record.h"
#include "game/cards/card_use.h"
#include "game/combine/combine_campaigns.h"
#include "game/common/kinds/kind.h"
#include <map>
#include <set>
#include <vector>

namespace game {
using namespace engine;
struct ServantEntity;
struct UserServantEntity;

struct CombineEnableData {
    int32_t limitUpEnableNum = 0, skillUpEnableNum = 0, npUpEnableNum = 0, lvExceedEnableNum = 0;
    int32_t costumeCombineEnableNum = 0, friendshipExceedEnableNum = 0; // each servant once, however many copies
};

class CheckCombineEnalbleControl {
public:
    CheckCombineEnalbleControl();
    CombineEnableData count();
    // For the next level of a skill that has this one. What takes money alone is never marked.
    bool canPaySkill(const UserServantEntity& card, const ServantEntity& servant, int32_t lv) const;

    bool GetIsLimitUpEnable(const UserServantEntity& card, const ServantEntity& servant) const;
    bool GetIsSkillUpEnable(const UserServantEntity& card, const ServantEntity& servant) const;
    bool GetIsNpUpEnable(const UserServantEntity& card);
    bool GetIsLvExceedEnable(const UserServantEntity& card) const;
    bool GetIsCombineCostumeEnable(const UserServantEntity& card);
    bool GetIsFriendshipExceedEnable(const UserServantEntity& card, const ServantEntity& servant);

private:
    bool canPay(int32_t qp, const List<int32_t>& itemIds, const List<int32_t>& itemNums) const;
    int32_t priceOf(int32_t qp, const UserServantEntity& card, CombineCampaigns::Target kind) const;
    int32_t deviceLvOfMaterial(const UserServantEntity& card); // 0: there is none
    int32_t haveQpVal = 0;
    std::set<int32_t> costumeSvtIdList;          // who may still count
    std::set<int32_t> friendshipExceedSvtIdList; // who has counted
    const CardUse use;
    const CombineCampaigns::List campaigns = CombineCampaigns::running();
    struct Copy {
        int64_t id;
        int32_t deviceLv;
    };
    std::map<int32_t, std::vector<Copy>> copies; // by servant: those that may be used up, the lowest first
};
}
