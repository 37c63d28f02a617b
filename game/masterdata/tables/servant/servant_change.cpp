/*
 * Picks, from the rows that rename or revoice a servant, the ones that count for the player right
 * now. Lookups by servant take the rows out of an index, sort a copy by falling priority and walk
 * down it until IsEnable holds. The condition is asked anew on each walk, so the answer follows
 * the player's progress. What a quest clear changes is found in another way, by one pass over the
 * whole table sorted by servant.
 */
#include "game/masterdata/tables/servant/servant_change.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/quest/quest_group.h"
#include "game/userdata/conditions/cond_type.h"
#include <algorithm>

namespace game {
REFLECT(ServantChangeEntity, svtId, condType, condTargetId, condValue, priority, name, ruby, battleName, svtVoiceId,
        limitCount, beforeTreasureDeviceIds, afterTreasureDeviceIds, flag, battleSvtId)
TABLE(ServantChangeMaster, "mstSvtChange")

bool ServantChangeEntity::IsEnable() const { return CondType::IsOpen(condType, condTargetId, condValue); }

// The lists are parallel: the id is looked up in one, and the entry at the same place in the other
// is returned. With searched {101, 102} and other {201, 202}, id 102 sits at place 1 and gives
// 202. A missing list, an unlisted id or a second list that is too short gives the id back
// unchanged.
static int32_t partner(int32_t id, const List<int32_t>& searched, const List<int32_t>& other) {
    if (!searched || !other) return id;
    auto found = std::ranges::find(searched, id);
    auto place = size_t(found - searched.begin());
    return found != searched.end() && place < other.size() ? other[place] : id;
}
int32_t ServantChangeEntity::GetAfterTreasureDeviceId(int32_t treasureDeviceId) const {
    return partner(treasureDeviceId, afterTreasureDeviceIds, beforeTreasureDeviceIds);
}
int32_t ServantChangeEntity::GetBeforeTreasureDeviceId(int32_t treasureDeviceId) const {
    return partner(treasureDeviceId, beforeTreasureDeviceIds, afterTreasureDeviceIds);
}

ServantChangeMaster::Rows ServantChangeMaster::GetEntityList(int32_t svtId) const {
    auto& found = byServant_.of(*this, svtId);
    Rows list(found.begin(), found.end());
    // Sorts a copy, so the index keeps its own order; the stable sort leaves rows of equal
    // priority in that order.
    std::ranges::stable_sort(list, std::ranges::greater(), [](auto& row) { return row->priority; });
    return list;
}
Ref<ServantChangeEntity> ServantChangeMaster::GetHiddenEntity(int32_t svtId) const {
    auto list = GetEntityList(svtId);
    // The top row counts here whether or not its condition holds.
    return list.empty() ? nullptr : list.front();
}
Ref<ServantChangeEntity> ServantChangeMaster::GetEnableEntity(int32_t svtId) const {
    for (auto& row : GetEntityList(svtId)) {
        if (row->IsEnable()) return row;
    }
    return nullptr;
}
Ref<ServantChangeEntity> ServantChangeMaster::TrueNameEntity(int32_t battleSvtId) const {
    auto& found = byBattleServant_.of(*this, battleSvtId);
    // Priority plays no part: the first row that the index holds for the battle id wins.
    return found.empty() ? nullptr : found.front();
}
bool ServantChangeMaster::IsNameTrue(int32_t svtId) const {
    auto change = GetEnableEntity(svtId);
    // With no change in force the name counts as true; otherwise the flag of the change in force
    // decides.
    return !change || change->HasFlag(ServantChangeEntity::FlagType::TRUE_NAME_IS_KNOWN);
}
ServantChangeMaster::Rows ServantChangeMaster::getSortedEntityList() const {
    auto list = getEntitys();
    // Negating the priority puts the highest first in an ascending sort; widening it beforehand
    // keeps the lowest int32_t from overflowing.
    std::ranges::stable_sort(list, {}, [](auto& row) { return std::pair(row->svtId, -int64_t(row->priority)); });
    return list;
}

// Whether clearing the quest can end the change: its condition asks that the quest is not cleared yet.
static bool endsWith(const ServantChangeEntity& row, int32_t questId, int32_t questPhase, bool isQuestClear) {
    using Kind = CondType::Kind;
    switch (Kind(row.condType)) {
    case Kind::NOT_QUEST_GROUP_CLEAR: {
        auto& groups = table<QuestGroupMaster>();
        auto quests = groups.GetQuestIdListByGroupId(row.condTargetId, QuestGroupType::Type::QUEST_RELEASE);
        return std::ranges::find(quests, questId) != quests.end();
    }
    case Kind::QUEST_NOT_CLEAR: return isQuestClear && row.condTargetId == questId;
    // For the counted kinds a matching quest is enough here; whether the count has really ended
    // the change is left to the caller's IsEnable check.
    case Kind::QUEST_CHALLENGE_NUM_EQUAL:
    case Kind::QUEST_CHALLENGE_NUM_BELOW:
    case Kind::QUEST_CLEAR_NUM_EQUAL:
    case Kind::QUEST_CLEAR_NUM_BELOW: return row.condTargetId == questId;
    case Kind::NOT_QUEST_CLEAR_PHASE: return row.condTargetId == questId && row.condValue == questPhase;
    default: return false;
    }
}
std::vector<ServantChangeMaster::Pair>
ServantChangeMaster::GetNameChangeByQuestClear(int32_t questId, int32_t questPhase, bool isQuestClear) const {
    std::vector<Pair> pairs;
    int32_t pending = -1, skip = -1; // whose next change is looked for, and whose are done
    for (auto& row : getSortedEntityList()) {
        // Rows without a reveal are dropped before the state is touched, so they neither open a
        // pair nor complete one.
        if (row->svtId == skip || row->HasFlag(ServantChangeEntity::FlagType::NONE_EFFECT)) continue;
        if (pending > 0) {
            // Lower rows of the same servant are tried until one is enabled. If priority 3 has
            // ended, 2 is closed and 1 holds, the pair is (3, 1); if none holds, the second stays
            // null.
            if (row->svtId == pending) {
                skip = -1;
                if (row->IsEnable()) {
                    pairs.back().second = row;
                    skip = row->svtId;
                    pending = -1;
                }
                continue;
            }
            pending = -1;
        }
        if (endsWith(*row, questId, questPhase, isQuestClear) && !row->IsEnable()) {
            pairs.push_back({row, nullptr});
            pending = row->svtId;
        }
        skip = -1;
    }
    return pairs;
}
ServantChangeMaster::Rows ServantChangeMaster::GetAllChanged(int32_t svtId) const {
    Rows history;
    for (auto& row : GetEntityList(svtId)) {
        // Skipped before its condition is asked, so such a row does not end the history even while
        // it holds.
        if (row->HasFlag(ServantChangeEntity::FlagType::NONE_EFFECT)) continue;
        history.push_back(row);
        if (row->IsEnable()) return history;
    }
    history.push_back(nullptr);
    return history;
}
List<int32_t> ServantChangeMaster::GetEnableSvtVoiceList(int32_t svtId) const {
    std::vector<int32_t> voices;
    auto add = [&](int32_t id) {
        if (std::ranges::find(voices, id) == voices.end()) voices.push_back(id);
    };
    for (auto& row : GetEntityList(svtId)) {
        add(row->svtVoiceId);
        if (row->IsEnable()) return List<int32_t>(std::move(voices));
    }
    // Reached only when no change is in force: the servant's own id then joins the voices of the
    // changes passed on the way.
    add(svtId);
    return List<int32_t>(std::move(voices));
}
void ServantChangeMaster::MargeServantVoiceId(std::unordered_set<int32_t>& voiceIds) const {
    for (auto& row : rows()) {
        if (row.svtVoiceId > 0) voiceIds.insert(row.svtVoiceId);
    }
}
}
