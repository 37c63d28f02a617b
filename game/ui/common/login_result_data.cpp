/*
 * Fills the kinds of bonus that one login reply lacks from another, and strikes given servants
 * from its list of those that left.
 */
#include "game/ui/common/login_result_data.h"
#include <algorithm>

namespace game {
REFLECT(LoginMessageData, title, message)
REFLECT(LoginBonusItemData, name, num)
REFLECT(LoginBonusData, num, items, message, script)
REFLECT(CampaignBonusData, name, detail, addDetail, isDeemedLogin, items, script)
REFLECT(LeaveSvtData, eventId, svtId)
REFLECT(LoginResultData, loginMessages, totalLoginBonus, seqLoginBonus, campaignbonus, addFriendPoint,
        addFollowFriendPoint, topAddFriendPointClass, topAddFriendPointClassEQ, leaveSvt, materialAddSvtIds)

void LoginResultData::MergeLoginBonus(const Ref<LoginResultData>& target) {
    if (!target) return;
    // A kind is taken whole or not at all: with one entry here and two in the target, the one
    // stays and the two are ignored.
    if (!HasTotalLoginBonus() && target->HasTotalLoginBonus()) totalLoginBonus = target->totalLoginBonus;
    if (!HasSeqLoginBonus() && target->HasSeqLoginBonus()) seqLoginBonus = target->seqLoginBonus;
    if (!HasCampaignBonus() && target->HasCampaignBonus()) campaignbonus = target->campaignbonus;
}
void LoginResultData::DeleteLeaveSvtInfo(const List<int32_t>& svtIds) {
    if (svtIds.isEmpty() || leaveSvt.isEmpty()) return;
    auto rest = leaveSvt.items();
    // Only svtId counts, so one id removes its entries for every eventId.
    std::erase_if(rest, [&](auto& entry) { return std::ranges::find(svtIds, entry->svtId) != svtIds.end(); });
    leaveSvt = List(rest);
}
}
