/*
 * Works out whether a release id is open: its rows, found through an index, are gathered by group,
 * and one group that holds in full is enough.
 */
#include "game/masterdata/tables/system/common_release.h"
#include "game/userdata/conditions/cond_type.h"

namespace game {
REFLECT(CommonReleaseEntity, id, priority, condGroup, condType, condId, condNum)
TABLE(CommonReleaseMaster, "mstCommonRelease")

List<Ref<CommonReleaseEntity>> CommonReleaseMaster::getList(int32_t id) const {
    List<Ref<CommonReleaseEntity>> found;
    found.own();
    for (auto row : byId_.of(*this, id)) found.add(row);
    return found;
}

bool CommonReleaseMaster::IsOpen(const Ref<CommonReleaseEntity>& row) const {
    if (!row) return false;
    auto conditions = getList(row->id);
    return conditions.isEmpty() || IsOpen(row->id);
}

bool CommonReleaseMaster::IsOpen(int32_t id) const {
    // An id met again while still being worked out counts as closed, which ends the recursion.
    if (std::ranges::find(asking_, id) != asking_.end()) return false;
    // Takes the id off again on return, and also when a condition throws.
    struct Asking {
        std::vector<int32_t>& ids;
        ~Asking() { ids.pop_back(); }
    } asking{asking_};
    asking_.push_back(id);
    std::map<int32_t, bool> groups;
    for (auto& row : getList(id)) {
        auto [group, isNew] = groups.try_emplace(row->condGroup, true);
        // After one failure the rest of the group is not asked.
        if (group->second) group->second = CondType::IsOpen(row->condType, row->condId, row->condNum);
    }
    return std::ranges::any_of(groups, [](auto& group) { return group.second; });
}
}
