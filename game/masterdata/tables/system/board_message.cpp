/*
 * Selects the lines of a war's board and the look each has at a given time. GetDataCondCheck
 * starts from GetData, drops what is unreleased or outside its period, then sorts the rest. The
 * look is picked separately, from the row's own script.
 */
#include "game/masterdata/tables/system/board_message.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/system/board_message_release.h"

namespace game {
REFLECT(BoardMessageEntity::Offset, x, y, z)
REFLECT(BoardMessageEntity::TimeData, startTime, color, imgId, sideSizeOffset, frameOffset, isFrameBg)
REFLECT(BoardMessageEntity, id, warId, priority, referenceType, referenceId, message, script, openedAt, closedAt)
TABLE(BoardMessageMaster, "mstBoardMessage")

Ref<BoardMessageEntity::TimeData> BoardMessageEntity::GetScriptDataCondCheck(int64_t now) const {
    if (script.isEmpty()) return {};
    Ref<TimeData> latest;
    // With looks starting at 100 and 200, a time of 150 picks the first; of equal starts the
    // earlier entry wins.
    for (auto& look : script)
        if (look->startTime <= now && (!latest || look->startTime > latest->startTime)) latest = look;
    return latest ? latest : script[0];
}

List<Ref<BoardMessageEntity>> BoardMessageMaster::GetData(int32_t warId) const {
    // A war id of 0 or less matches nothing.
    List<Ref<BoardMessageEntity>> found;
    found.own();
    for (auto& row : rows())
        if (warId > 0 && row.warId == warId) found.add(&row);
    return found;
}

List<Ref<BoardMessageEntity>> BoardMessageMaster::GetDataCondCheck(int32_t warId, int64_t now) const {
    auto& releases = table<BoardMessageReleaseMaster>();
    auto found = GetData(warId);
    std::erase_if(found.items(), [&](auto& row) {
        // Both ends are excluded: a period from 100 to 200 is open from 101 to 199.
        return !releases.IsOpen(row->id) || row->closedAt <= 0 || row->openedAt >= now || now >= row->closedAt;
    });
    std::ranges::stable_sort(found.items(), std::greater(), [](auto& row) { return row->priority; });
    return found;
}
}
