/*
 * Answers for events in which groups stand on two sides: how a side is called, which icon a group
 * has in a term, and who won a period. Names and default icons come from the group table, which
 * then hands its icons to the add table for replacement. The winner comes from two tables
 * together: the period gives the sides and the end, the totals give the points.
 */
#include "game/masterdata/tables/event/event_point.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/select_rows.h"
#include "game/userdata/conditions/cond_type.h"

namespace game {
REFLECT(EventPointEntity, id, eventId, name, group1, group2, addGroup1Name, addGroup2Name, flag, normaTotalPoint,
        giftId, presentMessageId, startedAt, endedAt)
TABLE(EventPointMaster, "mstEventPoint")
REFLECT(EventPointGroupEntity, eventId, groupId, name, iconId)
TABLE(EventPointGroupMaster, "mstEventPointGroup")
REFLECT(EventPointGroupAddEntity, eventId, termId, groupId, priority, overwriteType, overwriteId, condType,
        condTargetId, condNum)
TABLE(EventPointGroupAddMaster, "mstEventPointGroupAdd")
REFLECT(TotalEventPointEntity, eventId, id, groupId, totalPoint, isBoss, normaTotalPoint)
TABLE(TotalEventPointMaster, "totalEventPoint")

static bool isIn(const List<int32_t>& ids, int32_t id) {
    return !ids.isEmpty() && std::ranges::find(ids, id) != ids.end();
}

// ---- periods
std::string EventPointEntity::getNameStr(const List<int32_t>& groupIds) const {
    std::string names;
    for (int32_t id : orEmpty(groupIds)) {
        auto group = table<EventPointGroupMaster>().getEntity(eventId, id);
        if (!group) continue;
        // The comma depends on what is already collected, not on the place in the list, so a group
        // without a row leaves no gap: ids 1, 9, 2 without a row for 9 give "a,b".
        if (!names.empty()) names += ",";
        names += group->name;
    }
    return names;
}

// A side's own name goes first; the names of its groups are joined when it has none.
std::string EventPointEntity::GetWinGroupName(bool g1Win) const {
    auto& name = g1Win ? addGroup1Name : addGroup2Name;
    return name.empty() ? getNameStr(g1Win ? group1 : group2) : name;
}

bool EventPointEntity::IsGroupOnGroup1(int32_t groupId) const { return isIn(group1, groupId); }

// ---- groups and their icons
std::vector<Ref<EventPointGroupEntity>> EventPointGroupMaster::getEntityList(int32_t eventId) const {
    return selectRows(*this, [&](auto& row) { return row.eventId == eventId; });
}

List<int32_t> EventPointGroupMaster::GetTermedIconIds(int32_t eventId, int32_t termId,
                                                      const List<int32_t>& groupIds) const {
    List<int32_t> icons;
    icons.own();
    for (int32_t id : groupIds) {
        auto group = getEntity(eventId, id);
        // An unknown group still gets an entry, 0, because the icons must stay in step with
        // groupIds for the call below.
        icons.add(group ? group->iconId : 0);
    }
    return table<EventPointGroupAddMaster>().GetTermedIconIds(eventId, termId, groupIds, icons);
}

bool EventPointGroupAddEntity::IsAvailable() const { return CondType::IsOpen(condType, condTargetId, condNum); }

static bool isIconIn(const EventPointGroupAddEntity& row, int32_t eventId, int32_t termId) {
    return row.eventId == eventId && row.termId == termId &&
           row.overwriteType == int32_t(EventPointGroupAddEntity::OverwriteType::ICON);
}

bool EventPointGroupAddMaster::IsClearCondChangeImage(int32_t eventId, int32_t termId, int32_t groupId,
                                                      int32_t& imageId) const {
    auto icons = selectRows(*this, [&](auto& row) { return isIconIn(row, eventId, termId) && row.groupId == groupId; });
    // With the highest priority in front, the first available row is the answer, and the
    // conditions of the rows behind it aren't asked. Unlike the list version below, this one also
    // takes priorities under 0.
    sortRowsDown(icons, &EventPointGroupAddEntity::priority);
    auto icon = std::ranges::find_if(icons, [](auto& row) { return row->IsAvailable(); });
    imageId = icon == icons.end() ? 0 : (*icon)->overwriteId;
    return icon != icons.end();
}

List<int32_t> EventPointGroupAddMaster::GetTermedIconIds(int32_t eventId, int32_t termId, const List<int32_t>& groupIds,
                                                         List<int32_t> defaultImageIds) const {
    std::vector<int32_t> best(defaultImageIds.size());
    for (auto& row : rows()) {
        if (!isIconIn(row, eventId, termId)) continue;
        // A group that isn't asked for gets the place groupIds.size(), which the next line
        // rejects. The smaller of both sizes also keeps the writes inside a shorter list of icons.
        // Of a group named twice, the first place alone changes.
        auto place = size_t(std::ranges::find(groupIds, row.groupId) - groupIds.begin());
        if (place >= std::min(groupIds.size(), best.size())) continue;
        // The cheap comparison stands before IsAvailable, so rows that have already lost don't
        // have their condition looked up.
        if (row.priority < best[place] || !row.IsAvailable()) continue;
        best[place] = row.priority;
        defaultImageIds[place] = row.overwriteId;
    }
    return defaultImageIds;
}

// ---- points
int64_t TotalEventPointMaster::GetPoint(int32_t eventId, int32_t periodId, int32_t groupId) const {
    auto row = getEntityFromId(eventId, periodId, groupId);
    return row ? row->totalPoint : 0;
}

int64_t TotalEventPointMaster::GetPeriodTotalPoint(int32_t eventId, int32_t periodId) const {
    int64_t sum = 0;
    // Sums over the rows of the period, whichever side their group is on.
    for (auto& row : rows()) {
        if (row.eventId == eventId && row.id == periodId) sum += row.totalPoint;
    }
    return sum;
}

bool TotalEventPointMaster::IsGroupWin(int32_t eventId, int32_t periodId, int32_t groupId) const {
    // The key of a period is id first and event second, the reverse of the totals' key.
    auto period = table<EventPointMaster>().getEntityFromId(periodId, eventId);
    // At the very second of endedAt the period still counts as running.
    if (!period || period->endedAt >= serverTime()) return false;
    auto pointsOf = [&](const List<int32_t>& side) {
        int64_t sum = 0;
        for (int32_t group : orEmpty(side)) sum += GetPoint(eventId, periodId, group);
        return sum;
    };
    // A tie goes to the first side. A group on neither side has not won, and one listed on both is
    // judged as part of the second.
    bool hasFirstWon = pointsOf(period->group1) >= pointsOf(period->group2);
    if (isIn(period->group2, groupId)) return !hasFirstWon;
    return isIn(period->group1, groupId) && hasFirstWon;
}
}
