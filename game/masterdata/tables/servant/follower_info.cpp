/*
 * Finds the place of a class in one of a supporter's two lists and answers questions about the
 * servant there. Lookups by index go through getServantLeaderInfo(), which checks the range and
 * gives null outside it. at() and equipAt() turn that null into an empty record, so that getters
 * can chain calls, while the picture getters test for null themselves. The methods that change
 * something work on both lists, in place.
 */
#include "game/masterdata/tables/servant/follower_info.h"
#include "game/common/option_manager.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/quest/quest.h"
#include "game/masterdata/tables/quest/quest_restriction_info.h"
#include <algorithm>

namespace game {
REFLECT(FollowerInfo, userId, userName, userLv, type, userSvtLeaderHash, eventUserSvtLeaderHash, tutorial1, message,
        npcFollowerSvtId, npcInitIdx)

FollowerInfo::Which FollowerInfo::GetReturnTypeByQuestId(int32_t questId) {
    auto quest = table<QuestMaster>().getEntityFromId(questId);
    // A quest without a row counts as an ordinary one.
    return quest && quest->IsNeedUseEventQuestSupport() ? Which::EventQuest : Which::MainQuest;
}

// ---- places
int32_t FollowerInfo::getIndexForSupport(int32_t classId, Which which) const {
    auto list = orEmpty(GetServantLeaderInfoByReturnType(which));
    // Places can be null, so the record is tested before its class is read. The first match wins:
    // one in the third place gives 2.
    auto found = std::ranges::find_if(list, [&](auto& info) { return info && info->classId == classId; });
    return found == list.end() ? -1 : int32_t(found - list.begin());
}
int32_t FollowerInfo::getIndex(int32_t classId, Which which) const {
    if (IsNpc()) return GetServantLeaderInfoByReturnType(which).isEmpty() ? -1 : 0; // its one servant fits everywhere
    auto index = getIndexForSupport(classId, which);
    // When the class has no place the index is -1, and getSvtId() then reads an empty record. One
    // test therefore covers both a missing place and a place without a servant.
    return getSvtId(index, which) >= 1 ? index : -1;
}
Ref<ServantLeaderInfo> FollowerInfo::getServantLeaderInfo(int32_t index, Which which) const {
    auto& list = GetServantLeaderInfoByReturnType(which);
    return list && index >= 0 && size_t(index) < list.size() ? list[size_t(index)] : nullptr;
}
Ref<EquipTargetInfo> FollowerInfo::getEquipTarget1(int32_t index, Which which) const {
    return at(index, which)->equipTarget1;
}
Ref<ServantLeaderInfo> FollowerInfo::at(int32_t index, Which which) const {
    auto info = getServantLeaderInfo(index, which);
    // An empty place gets a new record on each call, so writing to the result there does not reach
    // the list.
    return info ? info : make<ServantLeaderInfo>();
}
Ref<EquipTargetInfo> FollowerInfo::equipAt(int32_t index, Which which) const {
    auto equip = getEquipTarget1(index, which);
    return equip ? equip : make<EquipTargetInfo>();
}
int64_t FollowerInfo::getUpdatedAt() const { return at(0, Which::MainQuest)->updatedAt; }

// ---- pictures: 0 where nobody stands
#define PICTURE(Name, question)                                                                                        \
    int32_t FollowerInfo::Name(int32_t index, Which which) const {                                                     \
        auto info = getServantLeaderInfo(index, which);                                                                \
        return info ? info->question : 0;                                                                              \
    }
// These look the record up directly instead of through at(), so the record's own stage logic does
// not run on an empty one.
PICTURE(getFrameType, getFrameType())
PICTURE(getDispLimitCount, getDispLimitCount())
PICTURE(getMaxDispLimitCount, getMaxDispLimitCount())
PICTURE(getCommandCardLimitCount, getCommandCardLimitCount())
PICTURE(getCardImageLimitCount, getCardImageLimitCount())
PICTURE(getMaxCardImageLimitCount, getMaxCardImageLimitCount(false))
PICTURE(getIconImageLimitCount, getIconLimitCount())

// ---- quests
bool FollowerInfo::getQuestRestriction(const Ref<QuestRestrictionInfo>& info, int32_t index, Which which) const {
    // The game's own supports are exempt from this check, but not from the unique servant checks
    // below.
    return !IsNpc() && at(index, which)->getQuestRestriction(info);
}
bool FollowerInfo::getUniqueSvtRestriction(const Ref<QuestRestrictionInfo>& info, int32_t index, Which which) const {
    return at(index, which)->getUniqueSvtRestriction(info);
}
bool FollowerInfo::getUniqueSvtRestriction(const Ref<QuestRestrictionInfo>& info,
                                           const Ref<PartyListViewItem>& partyItem, int32_t num, int32_t index,
                                           Which which) const {
    return at(index, which)->getUniqueSvtRestriction(info, partyItem, num);
}

// ---- changes
void FollowerInfo::SetEquipInfoForNpc(const Ref<EquipTargetInfo>& equip) {
    // Only place 0 is set, the one that getIndex() gives for the game's own supports. Both lists
    // must already have a record there.
    userSvtLeaderHash[0]->equipTarget1 = equip;
    eventUserSvtLeaderHash[0]->equipTarget1 = equip;
}
void FollowerInfo::ChangeLimitCountBySpoilerProtection() {
    // With the setting on, the stages stay as they are. With it off, the records themselves are
    // changed, so later getters see the changed stages.
    if (OptionManager::GetSpoilerSetting()) return;
    for (auto list : {&userSvtLeaderHash, &eventUserSvtLeaderHash}) {
        for (auto& info : orEmpty(*list)) info->ChangeLimitCountBySpoilerProtection();
    }
}
}
