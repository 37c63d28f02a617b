/*
 * Compares the presenters' rows with the server's time. IsOpenNow needs one row that runs and
 * IsBefOpenTime one that starts later, so both can be true at once, and both are false for an
 * empty table.
 */
#include "game/masterdata/tables/system/mst_mission_display_info.h"
#include "game/common/signed_in.h"

namespace game {
REFLECT(MstMissionDisplayInfoEntity, id, guideImageId, talkIds, guideLimitCount, startedAt, endedAt)
TABLE(MstMissionDisplayInfoMaster, "mstMasterMissionDisplayInfo")

bool MstMissionDisplayInfoEntity::isOpenNow() const {
    auto now = serverTime();
    return startedAt <= now && now <= endedAt;
}

bool MstMissionDisplayInfoMaster::IsOpenNow() const {
    for (auto& row : rows())
        if (row.isOpenNow()) return true;
    return false;
}

bool MstMissionDisplayInfoMaster::IsBefOpenTime() const {
    for (auto& row : rows())
        if (serverTime() < row.startedAt) return true;
    return false;
}
}
