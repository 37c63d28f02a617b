/*
 * Chooses the items that a screen shows for an event, and sorts them into groups. A row must match
 * the event and the screen, lie within its time and meet all its conditions. GetGroupItemLists
 * builds on the flat list, so its groups hold the same rows in the same order.
 */
#include "game/masterdata/tables/event/event_item_display.h"
#include "game/masterdata/data_manager.h"
#include "game/userdata/conditions/cond_type.h"
#include <algorithm>
#include <tuple>

namespace game {
REFLECT(EventItemDisplayEntity, id, eventId, screenFlag, pointType, targetId, groupIndex, priority, conditionDetailIds,
        openedAt, closedAt)
TABLE(EventItemDisplayMaster, "mstEventItemDisplay")
REFLECT(EventItemDisplayGroupEntity, eventId, groupIndex, titleImageId, priority)
TABLE(EventItemDisplayGroupMaster, "mstEventItemDisplayGroup")
REFLECT(EventItemDisplayReleaseEntity, id, condType, targetId)
TABLE(EventItemDisplayReleaseMaster, "mstEventItemDisplayRelease")

bool EventItemDisplayEntity::HasScreenFlag(ScreenFlag flag) const {
    bool isInHub = isOneOf(flag, {ScreenFlag::TERMINAL, ScreenFlag::EVENT_MAP, ScreenFlag::EVENT_REWARD});
    // One combined flag stands for the three hub screens, so a row with only that shows on each of
    // them; other screens need their own flag.
    return hasFlag(screenFlag, flag) || (isInHub && hasFlag(screenFlag, ScreenFlag::TERMINAL_MAP_REWARD));
}

bool EventItemDisplayEntity::IsEnable() const {
    auto now = serverTime();
    // openedAt is included and closedAt isn't: from 100 to 200 means 100 up to 199.
    if (now < openedAt || now >= closedAt) return false;
    return std::ranges::all_of(orEmpty(conditionDetailIds), [](int32_t id) {
        auto condition = table<EventItemDisplayReleaseMaster>().getEntityFromId(id);
        // An id without a row counts as met, and a row without ids is limited by time alone.
        return !condition || condition->IsCondEnable();
    });
}

bool EventItemDisplayReleaseEntity::IsCondEnable() const { return CondType::IsOpen(condType, targetId, 0); }

EventItemDisplayMaster::Rows EventItemDisplayMaster::GetListByEventIdAndScreenFlag(int32_t eventId, Screen screenFlag,
                                                                                   bool isTerminalTop) const {
    Rows shown;
    bool isOfAnyEvent = isTerminalTop && screenFlag == Screen::TERMINAL;
    for (auto& row : rows()) {
        if ((isOfAnyEvent || row.eventId == eventId) && row.HasScreenFlag(screenFlag) && row.IsEnable()) {
            shown.push_back(&row);
        }
    }
    // Highest priority first; equal ones keep the order of the table, which needs the stable sort.
    std::ranges::stable_sort(shown, std::greater(), [](auto& row) { return row->priority; });
    return shown;
}

std::vector<EventItemDisplayMaster::Rows> EventItemDisplayMaster::GetGroupItemLists(int32_t eventId, Screen screenFlag,
                                                                                    bool isTerminalTop) const {
    std::map<int32_t, Rows> byIndex; // groups of two events with one index are one
    for (auto& row : GetListByEventIdAndScreenFlag(eventId, screenFlag, isTerminalTop)) {
        byIndex[row->groupIndex].push_back(row);
    }
    std::vector<Rows> groups;
    for (auto& [index, group] : byIndex) groups.push_back(std::move(group));
    std::ranges::stable_sort(groups, {}, [](auto& group) {
        // A group exists only once a row was put in, so it has a first one: its highest priority,
        // whose event stands for the whole group.
        auto& first = *group[0];
        auto& all = table<EventItemDisplayGroupMaster>();
        auto row = all.getEntityFromId(first.eventId, first.groupIndex);
        // Negated for descending order, in 64 bits so that no priority overflows. A group without
        // a row counts as 0, behind positive priorities.
        return std::tuple(row ? -int64_t(row->priority) : 0, first.eventId, first.groupIndex);
    });
    return groups;
}
}
