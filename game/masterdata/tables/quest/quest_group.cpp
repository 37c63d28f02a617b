/*
 * Answers which quests belong to an event, a tower floor or another group, from rows that each tie
 * one quest to one group of one type. Lookups by quest, or by group and type, go through two row
 * indexes, while questions about a type alone scan the whole table. Player progress enters through
 * CondType::IsQuestClear, so answers that use it can change between calls while the rows stay the
 * same.
 */
#include "game/masterdata/tables/quest/quest_group.h"
#include "game/masterdata/data_manager.h"
#include "game/userdata/conditions/cond_type.h"
#include "game/userdata/user_quest.h"
#include <algorithm>

namespace game {
REFLECT(QuestGroupEntity, questId, type, groupId)
TABLE(QuestGroupMaster, "mstQuestGroup")

int32_t QuestGroupMaster::GetGroupId(int32_t questId, Type type) const {
    for (auto row : byQuest_.of(*this, questId)) {
        if (type == row->type) return row->groupId;
    }
    return 0;
}
std::vector<int32_t> QuestGroupMaster::GetListOfQuestIdByGroupId(int32_t groupId, Type type) const {
    std::vector<int32_t> ids;
    for (auto row : byGroup_.of(*this, pairKey(groupId, int32_t(type)))) ids.push_back(row->questId);
    return ids;
}
std::vector<Ref<QuestGroupEntity>> QuestGroupMaster::GetEntityListByGroupId(int32_t groupId, Type type) const {
    auto& found = byGroup_.of(*this, pairKey(groupId, int32_t(type)));
    return {found.begin(), found.end()};
}
std::vector<int32_t> QuestGroupMaster::GetQuestIdListByGroupType(Type type) const {
    std::vector<int32_t> ids;
    for (auto& row : rows()) {
        if (type == row.type) ids.push_back(row.questId);
    }
    return ids;
}
// The quest's own id serves as the id of its interlude group, and is then taken out of the result.
std::vector<int32_t> QuestGroupMaster::GetInterludeQuestIdList(int32_t questId) const {
    auto ids = GetListOfQuestIdByGroupId(questId, Type::INTERLUDE);
    std::erase(ids, questId);
    return ids;
}
std::vector<int32_t> QuestGroupMaster::GetClearedGroupOpenQuestListByEventId(int32_t eventId) const {
    // A quest of the event pairs with its release group; the later of the two rows stands for the pair.
    std::vector<int32_t> events, releases;
    std::vector<const QuestGroupEntity*> paired;
    // Each list holds quests still waiting for the other kind of row. A match is erased on use, so
    // one waiting row makes one pair, and either kind may come first.
    auto pairOrWait = [&](const QuestGroupEntity& row, std::vector<int32_t>& partners, std::vector<int32_t>& own) {
        auto partner = std::ranges::find(partners, row.questId);
        if (partner == partners.end()) {
            own.push_back(row.questId);
        } else {
            partners.erase(partner);
            paired.push_back(&row);
        }
    };
    for (auto& row : rows()) {
        if (Type::QUEST_RELEASE == row.type)
            pairOrWait(row, events, releases);
        else if (Type::EVENT_QUEST == row.type && row.groupId == eventId)
            pairOrWait(row, releases, events);
    }
    // Brings equal groupIds together, which the runs below rely on; being stable, it keeps row
    // order within a run.
    std::ranges::stable_sort(paired, {}, &QuestGroupEntity::groupId);
    std::vector<int32_t> ids;
    // Say 11 and 12 are quests of the event, and later release rows put both in group 5. They form
    // one run: if just 11 is cleared both ids are returned, if neither is, none.
    for (auto from = paired.begin(); from != paired.end();) {
        auto to = std::find_if(from, paired.end(), [&](auto row) { return row->groupId != (*from)->groupId; });
        if (std::any_of(from, to, [](auto row) { return CondType::IsQuestClear(row->questId); }))
            std::transform(from, to, std::back_inserter(ids), [](auto row) { return row->questId; });
        from = to;
    }
    return ids;
}
bool QuestGroupMaster::IsEntryEvent(int32_t eventId) const {
    return std::ranges::any_of(GetQuestIdListByEventId(eventId), [](int32_t id) { return CondType::IsQuestClear(id); });
}
int32_t QuestGroupMaster::GetEventTowerQuestId(int32_t eventId, int32_t tower, int32_t floor) const {
    // A floor number alone names neither tower nor event, so a candidate must also have a row for
    // each. The arguments follow the primary key: questId, type, groupId.
    for (auto row : byGroup_.of(*this, pairKey(floor, int32_t(Type::EVENT_TOWER_FLOOR)))) {
        if (isEntityExistsFromId(row->questId, Type::EVENT_TOWER, tower) &&
            isEntityExistsFromId(row->questId, Type::EVENT_QUEST, eventId))
            return row->questId;
    }
    return 0;
}
}
