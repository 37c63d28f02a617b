#pragma once
// Which picture a servant shows at which ascension stage. Costumes have ids above 10 and are their own pictures.
#include "engine/core/list.h"

namespace game {
struct ImageLimitCount {
    static constexpr int32_t FIRST_CHANGE_LIMIT_COUNT = 1, SECOND_CHANGE_LIMIT_COUNT = 3, REWARD_IMAGE_LIMIT_COUNT = 3;
    static constexpr int32_t COSTUME_IMAGE_LIMIT_COUNT = 11; // the first id that is a costume

    static void Initialize(); // after every load of the master data
    static void initializeAssetStorage() {}

    // The picture of a stage.
    static int32_t GetImageLimitCount(int32_t svtId, int32_t limitCount);
    static int32_t GetCardImageLimitCount(int32_t svtId, int32_t limitCount, bool isOwn, bool isNpc);
    static int32_t GetRewardImageLimitCount(int32_t svtId, int32_t limitCount); // -1 for an unknown servant
    // A stage of a picture: the lowest one, or the highest up to a limit.
    static int32_t GetLimitCountByImageLimit(int32_t image);
    static int32_t GetLimitCountByImageLimitCostumeIn(int32_t image);
    static int32_t GetLimitCountByImageLimit(int32_t image, int32_t maxLimitCount);
    static int32_t GetLimitCountByDispLimit(int32_t image, int32_t maxLimitCount);
    // The pictures to choose from, -1 for those that are still locked; then the costumes.
    using Ids = engine::List<int32_t>;
    static Ids GetSelectList(int32_t svtId, int32_t limitCount, const Ids& costumeIds);
    static Ids GetSelectList(int32_t svtId, int32_t limitCount, int32_t costumeId);
    static Ids GetCardSelectList(int32_t svtId, int32_t limitCount, const Ids& costumeIds);
    static Ids GetCardSelectList(int32_t svtId, int32_t limitCount, int32_t costumeId);

private:
    static inline engine::Dict<int32_t, int32_t> limitMaxList; // the highest stage by servant
};
}
