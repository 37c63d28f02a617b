/*
 * Picks frames, icons, card prefixes, colour steps and names by rarity. Frame, prefix and name
 * share one table behind look, which rejects rarities outside 0 to 5. Icon names are built from
 * the number itself and the colour steps have defaults, so those take any number.
 */
#include "game/common/kinds/rarity.h"
#include "engine/core/list.h"
#include "game/assets/atlas_manager.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/servant/servant_growth.h"

namespace game {
struct Look {
    int32_t frame;
    const char *cardPrefix, *nameKey;
};
static const Look& look(int32_t rarity) {
    static constexpr Look looks[] = {{0, "class_n_", "RARITY_TYPE_NONE"},     {1, "class_b_", "RARITY_TYPE_COMMON"},
                                     {1, "class_b_", "RARITY_TYPE_UNCOMMON"}, {2, "class_s_", "RARITY_TYPE_RARE"},
                                     {3, "class_g_", "RARITY_TYPE_SRARE"},    {3, "class_g_", "RARITY_TYPE_SSRARE"}};
    // Has to come before the indexing, as the table has six rows. BLANK_RARE and HIDE_RARE, 6 and
    // 7, are turned away here.
    if (rarity < 0 || rarity > 5) engine::throwMissing("rarity");
    return looks[rarity];
}
int32_t Rarity::getFrameTypeImage(int32_t rarity, int32_t classId) {
    auto own = AtlasManager::GetFrameId(classId); // a class with a frame of its own keeps it
    return own > 0 ? own : look(rarity).frame;
}
std::string Rarity::getIcon(int32_t rarity) { return "rarity" + std::to_string(rarity) + "_0"; }
std::string Rarity::getIcon(int32_t rarity, int32_t exceedCount) {
    if (exceedCount < 1) return getIcon(rarity);
    // Asks for the step after the current one: rarity 5 at step 2 is "rarity5_1" if step 3 exists,
    // otherwise "rarity5_2".
    bool hasNext = table<ServantExceedMaster>().isEntityExistsFromId(rarity, exceedCount + 1);
    return "rarity" + std::to_string(rarity) + (hasNext ? "_1" : "_2");
}
const char* Rarity::getDesignCardPrefix(int32_t rarity) { return look(rarity).cardPrefix; }
int32_t Rarity::getLowerColorRarity(int32_t rarity) { return rarity == 4 || rarity == 5 ? 3 : 1; }
// With the lower colour this forms a pair: 1 and 3 for rarities 1 and 2, 1 and 4 for 3, 3 and 5
// for 4 and 5.
int32_t Rarity::getUpperColorRarity(int32_t rarity) {
    switch (rarity) {
    case 1:
    case 2: return 3;
    case 3: return 4;
    case 4:
    case 5: return 5;
    default: return 1;
    }
}
std::string Rarity::getRarityType(int32_t rarity) {
    // The range is tested first, so 0 gives empty text although its row has a key, and other
    // numbers do not reach the throw in look.
    return rarity < 1 || rarity > 5 ? std::string() : text(look(rarity).nameKey);
}
}
