/*
 * Turns running totals of experience and friendship into levels, ranks and progress, and finds the
 * rarity and card frame of a servant's stage. The growth rows hold the total at which a level or
 * rank ends, so the searches climb row by row until the total is below that end or the rows run
 * out. Frames are looked up by rarity and exceed count, after a costume has been traced back to a
 * normal stage if need be.
 */
#include "game/masterdata/tables/servant/servant_growth.h"
#include "game/common/kinds/rarity.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/level_curve.h"
#include "game/masterdata/tables/servant/servant_limit.h"
#include "game/masterdata/tables/servant/servant_limit_add.h"

namespace game {
REFLECT(ServantExpEntity, type, lv, exp, curve, createdAt, updatedAt)
TABLE(ServantExpMaster, "mstSvtExp")
REFLECT(ServantExceedEntity, rarity, exceedCount, qp, addLvMax, frameType)
TABLE(ServantExceedMaster, "mstSvtExceed")
REFLECT(ServantRarityEntity, rarity, hpAdjustMax, atkAdjustMax, hpAdjustSecondMax, atkAdjustSecondMax)
TABLE(ServantRarityMaster, "mstSvtRarity")
REFLECT(FriendshipEntity, id, rank, friendship, qp, itemNums, itemIds)
TABLE(FriendshipMaster, "mstFriendship")
REFLECT(ServantCommandCodeUnlockEntity, svtId, cardIdx, qp, itemNums, itemIds)
TABLE(ServantCommandCodeUnlockMaster, "mstSvtCommandCodeUnlock")

int32_t ServantExpMaster::getLevel(int32_t exp, int32_t type, int32_t max_lv, int32_t start_lv) const {
    // The result is never below start_lv, even if the experience is, and a missing row ends the
    // climb at the last level found.
    int32_t reached = start_lv;
    for (int32_t lv = start_lv; lv <= max_lv; ++lv) {
        auto row = getEntityFromId(type, lv);
        if (!row) break;
        reached = lv;
        // Reaching the end of a level counts as the next one: if level 1 ends at 100 and level 2
        // at 300, 100 experience gives level 2 and 99 gives level 1.
        if (exp < row->exp) break;
    }
    return reached;
}
void ServantExpMaster::getProgress(int32_t type, int32_t lv, int32_t total, int32_t& gained, int32_t& missing,
                                   float& part) const {
    // The row of the level below supplies the start of this level, because rows store only where a
    // level ends.
    progressWithin(getEntityFromId(type, lv - 1), getEntityFromId(type, lv), total, gained, missing, part);
}

std::string ServantExceedEntity::getFrameCardPrefix() const {
    // The cast also catches negative types; only 0 to 3 have a prefix.
    if (uint32_t(frameType) >= std::size(frameCardFileList)) engine::throwMissing("card frame");
    return frameCardFileList[frameType];
}
static Ref<ServantLimitEntity> stageOf(int32_t svtId, int32_t limitCount) {
    return table<ServantLimitMaster>().getEntityFromId(svtId, limitCount);
}
Ref<ServantExceedEntity> ServantExceedMaster::getEntity(int32_t svtId, int32_t limitCount, int32_t exceedCount) const {
    return getEntityFromId(stageOf(svtId, limitCount)->rarity, exceedCount);
}
int32_t ServantExceedMaster::GetRarity(int32_t svtId, int32_t limitCount) {
    auto stage = stageOf(svtId, limitCount);
    if (!stage) {
        // A costume may have no stage row under its own id. Its battleCharaLimitCount then names
        // the stage whose rarity it takes.
        auto costume = table<ServantLimitAddMaster>().getEntityFromId(svtId, limitCount);
        if (costume) stage = stageOf(svtId, costume->battleCharaLimitCount);
    }
    return stage ? stage->rarity : 0;
}
int32_t ServantExceedMaster::GetFrameType(int32_t rarity, int32_t exceedCount) const {
    auto row = getEntityFromId(rarity, exceedCount);
    // Without a row for this exceed count, the frame is the rarity's ordinary one.
    return row ? row->frameType : Rarity::getFrameTypeImage(rarity, 0);
}
int32_t ServantExceedMaster::GetFrameType(int32_t svtId, int32_t limitCount, int32_t exceedCount) const {
    return GetFrameType(GetRarity(svtId, limitCount), exceedCount);
}
int32_t ServantExceedMaster::GetFrameType(int32_t& rarity, int32_t svtId, int32_t limitCount,
                                          int32_t exceedCount) const {
    rarity = GetRarity(svtId, limitCount);
    return GetFrameType(rarity, exceedCount);
}

int32_t FriendshipMaster::getRankMax(int32_t id) const {
    // Counts up from rank 0 and stops at the first gap: ranks 0, 1, 2 and 4 give 2.
    int32_t rank = -1;
    while (isEntityExistsFromId(id, rank + 1)) ++rank;
    return rank;
}
int32_t FriendshipMaster::getFriendShipRank(int32_t friendshipId, int32_t friendship,
                                            int32_t start_friendshipRank) const {
    int32_t reached = start_friendshipRank;
    for (int32_t rank = start_friendshipRank;; ++rank) {
        auto row = getEntityFromId(friendshipId, rank);
        // The last rank holds 0, which no total of 0 or more is below, so the loop leaves through
        // the missing row after it.
        if (!row) return reached;
        reached = rank;
        if (friendship < row->friendship) return reached;
    }
}
bool FriendshipMaster::GetFriendshipRank(int32_t friendshipId, int32_t friendship, int32_t maxRank, int32_t& rank,
                                         int32_t& max, int32_t& late, float& fraction) const {
    rank = -1;
    int32_t start = 0, next = 0; // of the rank that is reached
    for (max = 0;; ++max) {
        auto row = getEntityFromId(friendshipId, max);
        if (!row) {
            // Steps back to the last rank that exists, as max is handed to the caller.
            if (max >= 1) --max;
            break;
        }
        if (friendship >= next) {
            rank = max;
            // The old end becomes the start of the rank just reached. With ends 50, 120 and 0, a
            // total of 70 and maxRank 2, rank 1 is reached with start 50 and next 120; late is 50,
            // fraction is 20/70 and max is 2.
            if (row->friendship > 0) start = std::exchange(next, row->friendship);
        }
        if (row->friendship < 1 || max >= maxRank) break;
    }
    late = next - friendship;
    // The test avoids a division by zero when no rank with an end was reached.
    fraction = next - start >= 1 ? float(friendship - start) / float(next - start) : 0;
    // Rank 0 also returns false, though the outputs are filled in.
    return rank > 0;
}
}
