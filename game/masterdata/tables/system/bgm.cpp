/*
 * Turns music ids into file names through the table's lookup by id.
 */
#include "game/masterdata/tables/system/bgm.h"

namespace game {
REFLECT(BgmEntity, id, fileName, name, priority, detail, flag, shopId, logoId)
TABLE(BgmMaster, "mstBgm")

List<std::string> BgmMaster::GetBgmNameListWithIds(const List<int32_t>& ids) const {
    if (ids.isEmpty()) return {};
    List<std::string> names;
    // Makes the list present even if none of the ids is known, unlike the absent one above.
    names.own();
    for (auto id : ids)
        if (auto row = getEntityFromId(id)) names.add(row->fileName);
    return names;
}
}
