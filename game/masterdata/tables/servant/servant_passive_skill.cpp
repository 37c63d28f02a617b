/*
 * Decides which passive skills a servant has in use and gathers their texts. A slot can hold
 * several versions, told apart by priority; the usable version with the highest priority wins. A
 * version is judged by its own period, event and base conditions, and that result then goes with
 * its release rows through passesReleaseGroups. getPassiveSkillInfo starts from the skills of the
 * class, lets the winning versions replace them slot by slot, and closes the gaps.
 */
#include "game/masterdata/tables/servant/servant_passive_skill.h"
#include "game/common/helpers/release_groups.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/event/event_filter.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_skill.h"
#include "game/userdata/conditions/cond_type.h"
#include <algorithm>

namespace game {
REFLECT(ServantPassiveSkillEntity, svtId, num, priority, skillId, condQuestId, condQuestPhase, condLv, condLimitCount,
        condFriendshipRank, eventId, flag, startedAt, endedAt)
TABLE(ServantPassiveSkillMaster, "mstSvtPassiveSkill")
REFLECT(ServantPassiveSkillReleaseEntity, svtId, num, priority, idx, condType, condTargetId, condNum, condGroup)
TABLE(ServantPassiveSkillReleaseMaster, "mstSvtPassiveSkillRelease")

bool ServantPassiveSkillEntity::isUse(int64_t userId, int32_t svtLv, int32_t limitCount, int32_t dispLimitCount,
                                      int32_t friendshipRank, int32_t beforeClearQuestId) const {
    auto now = serverTime();
    // Both ends belong to the period: at the very second of endedAt the skill still works.
    if (now < startedAt || now > endedAt) return false;
    if (eventId > 0) {
        auto filter = table<EventFilterMaster>().getEntityFromId(eventId);
        // An event without a filter row does not block the skill; only a filter that is closed
        // does.
        if (filter && !filter->IsOpen()) return false;
    }
    // All base conditions must hold together. A condQuestId below 1 asks for no quest, and
    // thresholds left at 0 are met by any level, stage or rank from 0 up.
    bool isReleased = svtLv >= condLv && limitCount >= condLimitCount && friendshipRank >= condFriendshipRank &&
                      (condQuestId < 1 ||
                       CondType::IsQuestPhaseClear(userId, condQuestId, condQuestPhase, beforeClearQuestId, false));
    // The base result is handed on instead of being returned here, as the release rows have a say
    // in the final answer. They are given the displayed stage, while condLimitCount above is
    // compared with limitCount.
    return table<ServantPassiveSkillReleaseMaster>().isUse(svtId, num, priority, dispLimitCount, beforeClearQuestId,
                                                           isReleased);
}
// Only the skill id is set, so the result serves just for calls that depend on nothing else of a
// servant's skill row.
static ServantSkillEntity plain(int32_t skillId) { // the texts are those of any skill
    ServantSkillEntity skill;
    skill.skillId = skillId;
    return skill;
}
void ServantPassiveSkillEntity::getEffectExplanation(int32_t& charge, std::string& title, std::string& explanation,
                                                     int32_t skillLv, bool isEquip) const {
    plain(skillId).getEffectExplanation(charge, title, explanation, skillLv, isEquip);
}
std::string ServantPassiveSkillEntity::getSkillName() const { return plain(skillId).getSkillName(); }
int32_t ServantPassiveSkillEntity::getFriendPointUpVal(int32_t skillLv) const {
    return plain(skillId).getFriendPointUpVal(skillLv);
}

std::vector<ServantPassiveSkillMaster::Row> ServantPassiveSkillMaster::getServantSkillList(int32_t svtId) const {
    // The index returns a reference to its own list; callers get a copy that they may reorder.
    auto& found = byServant_.of(*this, svtId);
    return {found.begin(), found.end()};
}
std::vector<ServantPassiveSkillMaster::Row> ServantPassiveSkillMaster::getEntityListFromIdNum(int32_t svtId,
                                                                                              int32_t num) const {
    auto& found = bySlot_.of(*this, pairKey(svtId, num));
    std::vector<Row> versions(found.begin(), found.end());
    // The lowest priority comes first; getUseEntity relies on this order when it searches from the
    // back.
    std::ranges::stable_sort(versions, {}, [](auto& row) { return row->priority; });
    return versions;
}
ServantPassiveSkillMaster::Row ServantPassiveSkillMaster::getUseEntity(int32_t svtId, int32_t num, int64_t userId,
                                                                       int32_t svtLv, int32_t limitCount,
                                                                       int32_t dispLimitCount, int32_t friendshipRank,
                                                                       int32_t beforeClearQuestId) const {
    auto versions = getEntityListFromIdNum(svtId, num);
    // Searching backwards finds the highest usable priority first. With priorities 1, 2 and 3 of
    // which 3 is not yet released, version 2 is chosen.
    auto found = std::find_if(versions.rbegin(), versions.rend(), [&](auto& row) {
        return row->isUse(userId, svtLv, limitCount, dispLimitCount, friendshipRank, beforeClearQuestId);
    });
    return found == versions.rend() ? nullptr : *found;
}
std::vector<ServantPassiveSkillMaster::Row>
ServantPassiveSkillMaster::getUseEntityList(int32_t svtId, int64_t userId, int32_t svtLv, int32_t limitCount,
                                            int32_t dispLimitCount, int32_t friendshipRank,
                                            int32_t beforeClearQuestId) const {
    std::vector<Row> inUse;
    // Slots count from 1 but the list from 0, so slot num lands at num - 1. Empty slots are kept
    // as null, since getPassiveSkillInfo matches by position.
    for (int32_t num = 1; num <= BalanceConfig::SvtPassiveSkillListMax; ++num)
        inUse.push_back(
            getUseEntity(svtId, num, userId, svtLv, limitCount, dispLimitCount, friendshipRank, beforeClearQuestId));
    return inUse;
}
void ServantPassiveSkillMaster::getPassiveSkillInfo(List<int32_t>& idList, List<std::string>& titleList,
                                                    List<std::string>& explanationList, int32_t svtId, int64_t userId,
                                                    int32_t svtLv, int32_t limitCount, int32_t dispLimitCount,
                                                    int32_t friendshipRank, int32_t beforeClearQuestId) const {
    auto servant = table<ServantMaster>().getEntityFromId(svtId);
    // Fills the three lists with the class's skills by place. They must reach at least as far as
    // inUse, because the loop below indexes them with its places.
    servant->getClassSkillInfo(idList, titleList, explanationList);
    auto inUse = getUseEntityList(svtId, userId, svtLv, limitCount, dispLimitCount, friendshipRank, beforeClearQuestId);
    size_t filled = 0;
    for (size_t place = 0; place < inUse.size(); ++place) { // one in use takes the place of the class's skill there
        // The texts are copied out here because the same entries are cleared below.
        int32_t id = idList[place], charge;
        auto title = titleList[place], explanation = explanationList[place];
        if (inUse[place]) {
            id = inUse[place]->skillId;
            inUse[place]->getEffectExplanation(charge, title, explanation, 0, servant->IsServantEquip());
        } else if (id < 1) {
            continue;
        }
        // Clearing has to come before writing: while no gap has appeared, filled equals place, and
        // clearing afterwards would erase the entry just stored. Class ids {0, 12, 0} with skill
        // 50 in use at the third place end as {12, 50, 0}.
        idList[place] = 0;
        titleList[place].clear();
        explanationList[place].clear();
        idList[filled] = id;
        titleList[filled] = title;
        explanationList[filled] = explanation;
        ++filled;
    }
    // With nothing to show, the lists themselves are dropped instead of being left full of blank
    // entries.
    if (filled == 0) {
        idList = {};
        titleList = explanationList = {};
    }
}

bool ServantPassiveSkillReleaseEntity::isUse(int32_t dispLimitCount, int32_t beforeClearQuestId) const {
    // This compares the displayed stage, so the skill can come and go with the chosen costume.
    if (CondType::Kind::EQUIP_WITH_TARGET_COSTUME == CondType::Kind(condType)) return dispLimitCount == condNum;
    // For a quest, condNum is the phase. beforeClearQuestId is passed along here, which the
    // general check below has no parameter for.
    if (CondType::Kind::QUEST_CLEAR == CondType::Kind(condType))
        return CondType::IsQuestPhaseClear(userId(), condTargetId, condNum, beforeClearQuestId, false);
    return CondType::IsOpen(condType, condTargetId, condNum);
}
bool ServantPassiveSkillReleaseMaster::isUse(int32_t svtId, int32_t num, int32_t priority, int32_t dispLimitCount,
                                             int32_t beforeClearQuestId, bool isBaseResult) const {
    // The rows of one version are fetched by idx under its slot and priority, and each is judged
    // by its own isUse.
    return passesReleaseGroups(
        isBaseResult, 0, [&](int32_t idx) { return getEntityFromId(svtId, num, priority, idx); },
        [&](auto& row) { return row.isUse(dispLimitCount, beforeClearQuestId); });
}
}
