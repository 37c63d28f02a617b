/*
 * Decides which version of a servant's skill is in use and words skills for the screens.
 * getUseEntityList() asks getUseEntity() slot by slot, which walks the slot's versions from the
 * highest priority down and takes the first that passes both isEnable() (its event) and isUse()
 * (level, stage and quest). isUse() hands its own result on to ServantSkillReleaseMaster, where it
 * is weighed together with the version's release rows. A lookup that finds nothing gives null, and
 * the texts then fall back to an unknown name.
 */
#include "game/masterdata/tables/servant/servant_skill.h"
#include "game/common/helpers/release_groups.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/battle/skill.h"
#include "game/masterdata/tables/battle/skill_lv.h"
#include "game/masterdata/tables/event/event.h"
#include "game/userdata/conditions/cond_type.h"
#include <algorithm>

namespace game {
REFLECT(ServantSkillEntity, svtId, num, priority, skillId, condQuestId, condQuestPhase, condLv, condLimitCount, eventId,
        flag, strengthStatus, skillNum, createdAt, updatedAt)
TABLE(ServantSkillMaster, "mstSvtSkill")
REFLECT(ServantSkillReleaseEntity, svtId, num, priority, idx, condType, condTargetId, condNum, condGroup)
TABLE(ServantSkillReleaseMaster, "mstSvtSkillRelease")

// ---- one version
static Ref<SkillEntity> skillOf(int32_t skillId) { return table<SkillMaster>().getEntityFromId(skillId); }
bool ServantSkillEntity::isEnable(bool isFinishedAt) const {
    // An eventId of 0 or below ties the version to no event, so it is enabled whatever
    // isFinishedAt says. An event that isn't in its table counts as closed.
    if (eventId <= 0) return true;
    auto event = table<EventMaster>().getEntityFromId(eventId);
    return event && event->IsOpen(isFinishedAt);
}
bool ServantSkillEntity::isUse(int64_t userId, int32_t svtLv, int32_t limitCount, int32_t dispLimitCount,
                               int32_t beforeClearQuestId, int32_t specificLimitCount, int64_t userSvtId) const {
    // Level and stage must reach the row's marks, and the quest phase counts when condQuestId is 1
    // or more. With condLv 50 and condLimitCount 2, a servant of level 60 at stage 1 gives false
    // here.
    bool isReleased = svtLv >= condLv && limitCount >= condLimitCount &&
                      (condQuestId < 1 ||
                       CondType::IsQuestPhaseClear(userId, condQuestId, condQuestPhase, beforeClearQuestId, false));
    // A false base result doesn't end the call: it goes in as an argument, so the release rows are
    // looked at together with it. svtLv and limitCount stop here; the release rows see
    // dispLimitCount, specificLimitCount and userSvtId instead.
    return table<ServantSkillReleaseMaster>().isUse(svtId, num, priority, dispLimitCount, beforeClearQuestId,
                                                    isReleased, specificLimitCount, userSvtId);
}
void ServantSkillEntity::getEffectExplanation(int32_t& charge, std::string& title, std::string& explanation,
                                              int32_t skillLv, bool isEquip) const {
    auto skill = skillOf(skillId);
    // -1 stands for no charge turn, both for equipment and for a skill that isn't in the table.
    charge = skill && !isEquip ? skill->getEffectChargeTurn(skillLv) : -1;
    // Equipment asks for its title at level 0, while the explanation below still takes the real
    // skillLv.
    title = skill ? skill->getEffectTitle(isEquip ? 0 : skillLv) : LocalizationManager::GetUnknownName();
    explanation = skill ? skill->getEffectExplanation(skillLv) : "";
}
void ServantSkillEntity::getAcquisitionMethodExplanation(std::string& title, std::string& explanation) const {
    auto skill = skillOf(skillId);
    title = skill ? skill->getEffectTitle(0) : LocalizationManager::GetUnknownName();
    explanation = "";
    if (!skill) return;
    explanation = text("COND_TYPE_TITLE");
    auto add = [&](CondType::Kind kind, int32_t value) {
        // A value of 0 or below means the version doesn't set this condition, so it gets no line.
        if (value <= 0) return;
        if (!explanation.empty()) explanation += '\n';
        explanation += CondType::OpenConditionText(kind, value);
    };
    add(CondType::Kind::SVT_LEVEL, condLv);
    add(CondType::Kind::SVT_LIMIT, condLimitCount);
    add(CondType::Kind::QUEST_CLEAR, condQuestId);
    if (explanation.empty()) explanation = text("COND_TYPE_NONE");
}
std::string ServantSkillEntity::getSkillName() const {
    auto skill = skillOf(skillId);
    return skill ? skill->name : LocalizationManager::GetUnknownName();
}
Ref<SkillLvEntity> ServantSkillEntity::getSkillLvEntity(int32_t skillLv) const {
    return table<SkillLvMaster>().getEntityFromId(skillId, skillLv);
}
int32_t ServantSkillEntity::getFriendPointUpVal(int32_t skillLv) const {
    auto level = getSkillLvEntity(skillLv);
    // A level without a row adds no friend points.
    return level ? level->getFriendPointUpVal() : 0;
}

// ---- the table
std::vector<ServantSkillMaster::Row> ServantSkillMaster::getServantSkillList(int32_t svtId) const {
    auto& found = byServant_.of(*this, svtId);
    // The rows go into a new list, so a caller may sort or cut it without disturbing the index.
    return {found.begin(), found.end()};
}
std::vector<ServantSkillMaster::Row> ServantSkillMaster::getEntityListFromIdNum(int32_t svtId, int32_t num) const {
    auto& found = bySlot_.of(*this, pairKey(svtId, num));
    std::vector<Row> versions(found.begin(), found.end());
    // Sorting works on the copy, not on the index. The lowest priority ends up in front, which
    // getLowPriorityEntity() and the backward search in getUseEntity() both rely on.
    std::ranges::stable_sort(versions, {}, [](auto& row) { return row->priority; });
    return versions;
}
std::vector<ServantSkillMaster::Row> ServantSkillMaster::getEntityListFromSkillId(int32_t svtId, int32_t num,
                                                                                  int32_t skillId) const {
    std::vector<Row> versions;
    // The matches keep the order of the index and aren't sorted by priority, so
    // getEntityFromSkillId() returns the first in that order, not the lowest version.
    for (auto row : bySlot_.of(*this, pairKey(svtId, num))) {
        if (row->skillId == skillId) versions.push_back(row);
    }
    return versions;
}
ServantSkillMaster::Row ServantSkillMaster::getEntityFromSkillId(int32_t svtId, int32_t num, int32_t skillId) const {
    auto versions = getEntityListFromSkillId(svtId, num, skillId);
    return versions.empty() ? nullptr : versions.front();
}
ServantSkillMaster::Row ServantSkillMaster::getLowPriorityEntity(int32_t svtId, int32_t num) const {
    auto versions = getEntityListFromIdNum(svtId, num);
    // Just the lowest version is tried. When its event is closed the result is null, even if a
    // higher version is enabled. Level, stage and quest aren't asked.
    return versions.empty() || !versions.front()->isEnable(false) ? nullptr : versions.front();
}
ServantSkillMaster::Row ServantSkillMaster::getUseEntity(int32_t svtId, int32_t num, int64_t userId, int32_t svtLv,
                                                         int32_t limitCount, int32_t dispLimitCount,
                                                         int32_t beforeClearQuestId, int32_t specificLimitCount,
                                                         int64_t userSvtId, bool finishEvent) const {
    auto versions = getEntityListFromIdNum(svtId, num);
    // The list runs from low to high, so searching from its end finds the highest usable version
    // first. With priorities 1, 2 and 3, where 3 isn't released yet, 2 is returned.
    auto found = std::find_if(versions.rbegin(), versions.rend(), [&](auto& row) {
        return row->isEnable(finishEvent) &&
               row->isUse(userId, svtLv, limitCount, dispLimitCount, beforeClearQuestId, specificLimitCount, userSvtId);
    });
    return found == versions.rend() ? nullptr : *found;
}
std::vector<ServantSkillMaster::Row> ServantSkillMaster::getUseEntityList(int32_t svtId, int64_t userId, int32_t svtLv,
                                                                          int32_t limitCount, int32_t dispLimitCount,
                                                                          int32_t beforeClearQuestId,
                                                                          int64_t userSvtId) const {
    std::vector<Row> inUse;
    // Slots count from 1, so slot n lands at place n - 1. A slot with nothing in use still adds a
    // null, which keeps the later slots in place. The -1 fills specificLimitCount, so that
    // userSvtId reaches its own parameter.
    for (int32_t num = 1; num <= BalanceConfig::SvtSkillListMax; ++num)
        inUse.push_back(
            getUseEntity(svtId, num, userId, svtLv, limitCount, dispLimitCount, beforeClearQuestId, -1, userSvtId));
    return inUse;
}

// ---- more conditions
bool ServantSkillReleaseEntity::isUse(int32_t dispLimitCount, int32_t beforeClearQuestId, int32_t specificLimitCount,
                                      int64_t userSvtId) const {
    using Kind = CondType::Kind;
    auto kind = Kind(condType);
    // For a quest, condTargetId is the quest and condNum its phase. The player comes from
    // userId(), as the caller's user isn't passed down to the release rows.
    if (kind == Kind::QUEST_CLEAR)
        return CondType::IsQuestPhaseClear(userId(), condTargetId, condNum, beforeClearQuestId, false);
    // The form shown must be the very one named. This is an equality, unlike the stage check
    // below, where a higher stage passes too.
    if (kind == Kind::EQUIP_WITH_TARGET_COSTUME) return dispLimitCount == condNum;
    // A stage given by the caller goes before the owned servant's, so this line must stay above
    // the next check. With condNum 3 and specificLimitCount 2 the answer is false, whatever
    // userSvtId has reached. A value of 0 or -1 falls through.
    if (kind == Kind::SVT_LIMIT && specificLimitCount >= 1) return specificLimitCount >= condNum;
    // Stage conditions are asked of one owned servant when it is known. Without one they go to the
    // general check at the end.
    if ((kind == Kind::SVT_LIMIT || CondType::IsLimitCountCondType(kind)) && userSvtId >= 1)
        return CondType::IsOpenForUsrSvt(kind, condNum, userSvtId);
    return CondType::IsOpen(kind, condTargetId, condNum);
}
bool ServantSkillReleaseMaster::isUse(int32_t svtId, int32_t num, int32_t priority, int32_t dispLimitCount,
                                      int32_t beforeClearQuestId, bool isBaseResult, int32_t specificLimitCount,
                                      int64_t userSvtId) const {
    // Rows are fetched by idx within the version's own key, so a version's release rows are told
    // apart by idx alone.
    return passesReleaseGroups(
        isBaseResult, 0, [&](int32_t idx) { return getEntityFromId(svtId, num, priority, idx); },
        [&](auto& row) { return row.isUse(dispLimitCount, beforeClearQuestId, specificLimitCount, userSvtId); });
}
Dict<int32_t, std::vector<Ref<ServantSkillReleaseEntity>>>
ServantSkillReleaseMaster::GetEntitiyListGroup(const ServantSkillEntity& version) const {
    Dict<int32_t, std::vector<Ref<ServantSkillReleaseEntity>>> groups;
    // This walks the whole table, as there is no index by version; svtId, num and priority must
    // all match.
    for (auto& row : rows()) {
        if (row.svtId == version.svtId && row.num == version.num && row.priority == version.priority)
            groups.at(row.condGroup).push_back(&row);
    }
    return groups;
}
std::vector<Ref<ServantSkillReleaseEntity>>
ServantSkillReleaseMaster::GetEntryListFromCondType(int32_t condType) const {
    std::vector<Ref<ServantSkillReleaseEntity>> found;
    for (auto& row : rows()) {
        if (row.condType == condType) found.push_back(&row);
    }
    return found;
}
}
