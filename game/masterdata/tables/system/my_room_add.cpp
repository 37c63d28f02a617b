/*
 * Finds the background and the music that replace the room's own. GetEnableEntityList filters the
 * rows by type and time, and best picks the highest priority whose condition holds. Only if no row
 * is left does the event table decide.
 */
#include "game/masterdata/tables/system/my_room_add.h"
#include "game/common/signed_in.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/event/event.h"
#include "game/userdata/conditions/cond_type.h"

namespace game {
REFLECT(MyRoomAddEntity, id, type, priority, overwriteId, condType, condValue, condValue2, startedAt, endedAt)
TABLE(MyRoomAddMaster, "mstMyroomAdd")

List<Ref<MyRoomAddEntity>> MyRoomAddMaster::GetEnableEntityList(int32_t type) const {
    auto now = serverTime();
    List<Ref<MyRoomAddEntity>> found;
    found.own();
    for (auto& row : rows())
        if (row.type == type && row.startedAt <= now && now <= row.endedAt) found.add(&row);
    return found;
}

static Ref<MyRoomAddEntity> best(List<Ref<MyRoomAddEntity>> candidates) {
    // Sorting comes first so that conditions are tested only until one holds; equal priorities
    // keep the table's order.
    std::ranges::stable_sort(candidates.items(), std::greater(), [](auto& row) { return row->priority; });
    for (auto& row : candidates)
        if (CondType::IsOpen(row->condType, row->condValue, row->condValue2)) return row;
    return {};
}

int32_t MyRoomAddMaster::GetChangeMyRoomBgId() const {
    if (auto row = best(GetEnableEntityList(int32_t(MyRoomAddEntity::OverwriteType::BG_IMAGE))))
        return row->overwriteId;
    // A negative id from the event table becomes 0, which callers read as the room's own.
    return std::max(table<EventMaster>().getMyRoomBgImgId(), 0);
}

int32_t MyRoomAddMaster::GetChangeMyRoomBgm() const {
    if (auto row = best(GetEnableEntityList(int32_t(MyRoomAddEntity::OverwriteType::BGM)))) return row->overwriteId;
    return std::max(table<EventMaster>().getMyRoomBgmId(), 0);
}
}
