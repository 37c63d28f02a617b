/*
 * Converts between ascension stages and pictures with small tables, and builds the lists of
 * pictures to choose from. Going from stage to picture, the stage is capped by the servant's
 * highest one in limitMaxList, which Initialize fills and which must be loaded first, or servants
 * are handled as unknown. The select lists take that picture as the highest unlocked one and put
 * costumes behind it.
 */
#include "game/common/kinds/image_limit_count.h"
#include "game/common/option_manager.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/servant/servant.h"
#include <algorithm>

namespace game {
// Stages 1 and 2 share picture 1, stages 3 and 4 share picture 2. Picture 3 is not in this table
// and comes only from FinalCard.
static constexpr int32_t imageLimitCountList[] = {0, 1, 1, 2, 2}; // by stage
static constexpr int32_t minLimitCountList[] = {0, 1, 3, 4};      // by picture
static constexpr int32_t maxLimitCountList[] = {0, 2, 3, 4};
// With only three pictures, picture 2 lasts up to stage 4. The table above gives it stage 3 and
// leaves 4 to picture 3.
static constexpr int32_t maxDispLimitCountList[] = {0, 2, 4};
static constexpr int32_t enemyLimitCountStart = 101; // stages from here are other pictures of enemies
static constexpr int32_t FinalCard = 3;

// Places outside a table count as its nearest end.
template<size_t N> static int32_t at(const int32_t (&table)[N], int32_t place) {
    return table[std::clamp(place, 0, int32_t(N) - 1)];
}

void ImageLimitCount::Initialize() { limitMaxList = table<ServantMaster>().GetLimitCountMaxList(); }

int32_t ImageLimitCount::GetImageLimitCount(int32_t svtId, int32_t limitCount) {
    if (limitCount < 0) return 0;
    // Stage 101 gives picture 0 and 102 gives 1. This comes before the lookup, where the servant's
    // highest stage would cap such numbers.
    if (limitCount >= enemyLimitCountStart) return limitCount - enemyLimitCountStart;
    auto highest = limitMaxList.find(svtId);
    // With a highest stage of 4, stage 3 gives picture 2, and stage 9 is capped to 4 and gives 2
    // as well. An unknown servant gets the stage less one, so stage 0 gives -1.
    return highest ? at(imageLimitCountList, std::min(limitCount, *highest)) : limitCount - 1;
}
int32_t ImageLimitCount::GetCardImageLimitCount(int32_t svtId, int32_t limitCount, bool isOwn, bool isNpc) {
    if (limitCount < 0) return 0;
    auto highest = limitMaxList.find(svtId);
    if (!highest) return limitCount - 1;
    if (limitCount < *highest) return at(imageLimitCountList, limitCount);
    // The final card needs a servant whose highest stage reaches the general limit. Somebody
    // else's servant also needs the friend option, and an NPC never shows it.
    bool isFinalShown =
        !isNpc && *highest >= BalanceConfig::ServantLimitMax && (isOwn || OptionManager::GetFriendImageLimitCount());
    return isFinalShown ? FinalCard : at(imageLimitCountList, *highest);
}
int32_t ImageLimitCount::GetRewardImageLimitCount(int32_t svtId, int32_t limitCount) {
    // Costume ids are returned before the lookup, so they come back even for an unknown servant.
    if (limitCount >= COSTUME_IMAGE_LIMIT_COUNT) return limitCount;
    auto highest = limitMaxList.find(svtId);
    return highest ? at(imageLimitCountList, std::min(limitCount, *highest)) : -1;
}

int32_t ImageLimitCount::GetLimitCountByImageLimit(int32_t image) {
    // A picture past the table gives stage 0 instead of the nearest end, so costume id 11 does not
    // turn into stage 4.
    return image >= int32_t(std::size(minLimitCountList)) ? 0 : at(minLimitCountList, image);
}
int32_t ImageLimitCount::GetLimitCountByImageLimitCostumeIn(int32_t image) {
    return image >= COSTUME_IMAGE_LIMIT_COUNT ? image : GetLimitCountByImageLimit(image);
}
int32_t ImageLimitCount::GetLimitCountByImageLimit(int32_t image, int32_t maxLimitCount) {
    // Picture 1 gives stage 2 under a limit of 4, but stage 1 under a limit of 1.
    return image >= int32_t(std::size(maxLimitCountList)) ? 0 : std::min(maxLimitCount, at(maxLimitCountList, image));
}
int32_t ImageLimitCount::GetLimitCountByDispLimit(int32_t image, int32_t maxLimitCount) {
    return image >= int32_t(std::size(maxDispLimitCountList))
               ? 0
               : std::min(maxLimitCount, at(maxDispLimitCountList, image));
}

static ImageLimitCount::Ids pictures(int32_t count, int32_t highest) {
    ImageLimitCount::Ids list;
    // A locked picture keeps its place, so the index is still the picture number: count 3 and
    // highest 1 give 0, 1, -1.
    for (int32_t image = 0; image < count; ++image) list.add(image <= highest ? image : -1);
    return list;
}
static ImageLimitCount::Ids with(ImageLimitCount::Ids list, const ImageLimitCount::Ids& costumeIds) {
    // An absent costume list adds nothing. Any positive id is accepted here, while the overload
    // for a single costume wants at least 11.
    if (costumeIds)
        std::ranges::copy_if(costumeIds, std::back_inserter(list.items()), [](int32_t id) { return id > 0; });
    return list;
}
static ImageLimitCount::Ids with(ImageLimitCount::Ids list, int32_t costumeId) {
    if (costumeId >= ImageLimitCount::COSTUME_IMAGE_LIMIT_COUNT) list.add(costumeId);
    return list;
}
ImageLimitCount::Ids ImageLimitCount::GetSelectList(int32_t svtId, int32_t limitCount, const Ids& costumeIds) {
    return with(pictures(3, GetImageLimitCount(svtId, limitCount)), costumeIds);
}
ImageLimitCount::Ids ImageLimitCount::GetSelectList(int32_t svtId, int32_t limitCount, int32_t costumeId) {
    return with(pictures(3, GetImageLimitCount(svtId, limitCount)), costumeId);
}
ImageLimitCount::Ids ImageLimitCount::GetCardSelectList(int32_t svtId, int32_t limitCount, const Ids& costumeIds) {
    // Counts as the player's own servant, so the friend option has no say in the final card; in
    // the overload below it does.
    return with(pictures(4, GetCardImageLimitCount(svtId, limitCount, true, false)), costumeIds);
}
ImageLimitCount::Ids ImageLimitCount::GetCardSelectList(int32_t svtId, int32_t limitCount, int32_t costumeId) {
    return with(pictures(4, GetCardImageLimitCount(svtId, limitCount, false, false)), costumeId);
}
}
