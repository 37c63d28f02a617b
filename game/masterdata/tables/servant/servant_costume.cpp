/*
 * Decides which costumes a servant can be listed with, obtain or wear, by joining the costume rows
 * with their release conditions. COSTUME_RELEASE rows form groups, and one group that holds in
 * full is enough; COSTUME_CHANGE rows must hold together. A single condition is mostly passed on
 * to CondType, which judges it against the player's state, while level and stage are judged for
 * one servant of the player. The full check runs the conditions first and then compares the items
 * and QP in the player's hands with the cost.
 */
#include "game/masterdata/tables/servant/servant_costume.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/servant/combine.h"
#include "game/userdata/conditions/cond_type.h"
#include "game/userdata/user_game.h"
#include "game/userdata/user_item.h"
#include "game/userdata/user_servant_collection.h"
#include <algorithm>

namespace game {
REFLECT(ServantCostumeEntity, svtId, id, groupIndex, name, shortName, detail, releaseInfo, costumeReleaseDetail,
        itemGetInfo, priority, flag, costumeCollectionNo, openedAt, endedAt)
TABLE(ServantCostumeMaster, "mstSvtCostume")
REFLECT(ServantCostumeReleaseEntity, svtId, costumeId, releaseType, condType, condTargetId, condNum, priority,
        condGroup)
TABLE(ServantCostumeReleaseMaster, "mstSvtCostumeRelease")

bool ServantCostumeEntity::CheckEnableReleaseTime() const {
    // The start counts and the end does not: with openedAt 100 and endedAt 200, 199 is inside and
    // 200 is outside.
    auto now = serverTime();
    return openedAt <= now && now < endedAt;
}
List<int32_t> ServantCostumeMaster::GetCostumeSvtIdList() const {
    std::vector<int32_t> servants;
    for (auto& row : rows()) {
        // The search keeps each servant once, in the order of its first costume row.
        if (std::ranges::find(servants, row.svtId) == servants.end()) servants.push_back(row.svtId);
    }
    return List<int32_t>(std::move(servants));
}
ServantCostumeMaster::Rows ServantCostumeMaster::releasedCostumeEntityList(int32_t svtId, bool isChkHave) const {
    auto collected = table<UserServantCollectionMaster>().getEntityFromId(userId(), svtId);
    Rows costumes;
    for (auto row : byServant_.of(*this, svtId)) {
        // A costume flagged NOT_RELEASE_COSTUME_HIDE stays out until the player has it, even when
        // the caller did not ask for owned ones only.
        bool mustHave = isChkHave || row->checkFlag(CostumeListType::Flag::NOT_RELEASE_COSTUME_HIDE);
        if (!mustHave || collected->IsCostumeGet(row->id)) costumes.push_back(row);
    }
    // Highest priority first; the stable sort leaves equal priorities in the order of the index.
    std::ranges::stable_sort(costumes, std::ranges::greater(), [](auto& row) { return row->priority; });
    return costumes;
}
std::vector<std::string>
ServantCostumeMaster::GetCostumeNames(const std::vector<std::pair<int32_t, int32_t>>& releases) const {
    std::vector<std::string> names;
    for (auto [svtId, costumeId] : releases) {
        auto row = getEntityFromId(svtId, costumeId);
        // An unknown costume still adds an empty entry, so that names[i] belongs to releases[i].
        names.push_back(row ? row->name : "");
    }
    return names;
}

using Kind = CondType::Kind;
bool ServantCostumeReleaseEntity::IsAvailable() const {
    // For SVT_COSTUME_RELEASED the row's own servant and costume are the arguments, and
    // condTargetId and condNum go unread.
    return Kind(condType) == Kind::SVT_COSTUME_RELEASED ? CondType::IsOpen(condType, svtId, costumeId)
                                                        : CondType::IsOpen(condType, condTargetId, condNum);
}
bool ServantCostumeReleaseEntity::IsCondAboutQuestClear(int32_t questId, int32_t phase) const {
    // Quest 0 is turned away first, because condTargetId is 0 by default and such rows would match
    // it. The kind is checked as well, since for other kinds the target need not be a quest. Only
    // QUEST_CLEAR_PHASE looks at the phase: with condNum 3, clearing phase 2 is no match.
    if (questId == 0 || questId != condTargetId) return false;
    auto kind = Kind(condType);
    return kind == Kind::QUEST_CLEAR || kind == Kind::QUEST_CLEAR_RAW ||
           (kind == Kind::QUEST_CLEAR_PHASE && phase == condNum);
}

ServantCostumeReleaseMaster::Rows ServantCostumeReleaseMaster::GetEntityList(int32_t svtId, int32_t costumeId) const {
    auto& found = byCostume_.of(*this, pairKey(svtId, costumeId));
    // The sort works on a copy, so the order of the rows in the index stays as it is.
    Rows list(found.begin(), found.end());
    std::ranges::stable_sort(list, {}, [](auto& row) { return row->priority; });
    return list;
}
std::vector<ServantCostumeReleaseMaster::Rows>
ServantCostumeReleaseMaster::GetCostumeCondGroupEntityList(int32_t svtId, int32_t costumeId) const {
    auto list = GetEntityList(svtId, costumeId);
    std::erase_if(list, [](auto& row) { return CostumeReleaseType::Kind::COSTUME_RELEASE != row->releaseType; });
    // The rows arrive sorted by priority, and the stable sort keeps that order inside each group.
    // It also puts equal groups side by side, which the split below relies on, as it compares a
    // row only with the group before it.
    std::ranges::stable_sort(list, {}, [](auto& row) { return row->condGroup; });
    // Starting with one empty group means that a costume without COSTUME_RELEASE rows yields one
    // empty group, not an empty result. checkItemHaving then returns true, because all_of holds
    // for an empty group.
    std::vector<Rows> groups(1);
    for (auto& row : list) {
        if (!groups.back().empty() && groups.back().front()->condGroup != row->condGroup) groups.emplace_back();
        groups.back().push_back(row);
    }
    return groups;
}
bool ServantCostumeReleaseMaster::checkItemHaving(int32_t svtId, int32_t costumeId) const {
    return std::ranges::any_of(GetCostumeCondGroupEntityList(svtId, costumeId), [](auto& group) {
        return std::ranges::all_of(group, [](auto& row) { return row->IsAvailable(); });
    });
}
bool ServantCostumeReleaseMaster::IsCostumeReleaseCondClear(const ServantCostumeEntity& costume, int32_t svtId,
                                                            int64_t userSvtId) const {
    return std::ranges::all_of(byCostume_.of(*this, pairKey(svtId, costume.id)), [&](auto row) {
        // Rows about the right to the costume are passed over here; a costume with no
        // COSTUME_CHANGE rows is clear.
        if (CostumeReleaseType::Kind::COSTUME_CHANGE != row->releaseType) return true;
        switch (Kind(row->condType)) {
        case Kind::SVT_LEVEL:
        // Level and stage belong to one servant of the player, hence userSvtId; a date is judged
        // by the costume's own period, not by the row's numbers.
        case Kind::SVT_LIMIT: return CondType::IsOpenForUsrSvt(Kind(row->condType), row->condNum, userSvtId);
        case Kind::DATE: return costume.CheckEnableReleaseTime();
        default: return row->IsAvailable();
        }
    });
}
bool ServantCostumeReleaseMaster::IsClearCostumeReleaseAllCond(const ServantCostumeEntity& costume, int32_t svtId,
                                                               int64_t userSvtId) const {
    if (!IsCostumeReleaseCondClear(costume, svtId, userSvtId)) return false;
    List<int32_t> itemIds, itemNums;
    int32_t qp;
    table<CombineCostumeMaster>().CheckNeedCombineInfo(svtId, costume.id, itemIds, itemNums, qp);
    // An absent item list ends the check here, before qp is read.
    if (!itemIds) return true;
    auto& items = table<UserItemMaster>();
    for (size_t i = 0; i < itemIds.size(); ++i) {
        if (items.getEntityFromId(userId(), itemIds[i])->num < itemNums[i]) return false;
    }
    return qp <= UserGameMaster::getSelfUserGame()->qp;
}
bool ServantCostumeReleaseMaster::isEnableMountCostume(int32_t svtId, int32_t id, int32_t lv,
                                                       int32_t limitCount) const {
    // Level and stage come from the caller, so this can judge values other than the player's
    // current ones. Other condition kinds do not block, and the release type is not looked at. A
    // stage condition of 4 blocks limitCount 3 and lets 4 pass.
    return id >= 1 && std::ranges::none_of(byCostume_.of(*this, pairKey(svtId, id)), [&](auto row) {
               return (Kind(row->condType) == Kind::SVT_LIMIT && row->condNum > limitCount) ||
                      (Kind(row->condType) == Kind::SVT_LEVEL && row->condNum > lv);
           });
}
}
