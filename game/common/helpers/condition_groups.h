#pragma once
// Conditions in groups, as several tables hold them: those of a group must all hold, and one group is enough. Without
// any condition there is nothing to hold back. The rows have a `condGroup`; one that can't change the answer isn't
// asked. `ofGroup0` is what already holds, or doesn't, of the group 0.
#include <algorithm>
#include <cstdint>
#include <map>
#include <optional>

namespace game {
template<class Rows, class Holds> bool holdsAnyGroup(const Rows& rows, Holds holds, std::optional<bool> ofGroup0 = {}) {
    std::map<int32_t, bool> groups;
    if (ofGroup0) groups[0] = *ofGroup0;
    for (auto& row : rows) {
        auto& group = groups.try_emplace(row->condGroup, true).first->second;
        group = group && holds(*row);
    }
    return groups.empty() || std::ranges::any_of(groups, [](auto& group) { return group.second; });
}
}
