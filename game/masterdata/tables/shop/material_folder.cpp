/*
 * Picks an event's folders that are open to the player, in the table's order; priority is not
 * applied here, so a caller that needs it has to sort.
 */
#include "game/masterdata/tables/shop/material_folder.h"
#include "game/userdata/conditions/cond_type.h"

namespace game {
REFLECT(MaterialFolderEntity, id, priority, name, eventId, condQuestId)
TABLE(MaterialFolderMaster, "mstMaterialFolder")

std::vector<Ref<MaterialFolderEntity>> MaterialFolderMaster::getFoldersWithEventID(int32_t eventId) const {
    std::vector<Ref<MaterialFolderEntity>> folders;
    for (auto& row : rows()) {
        if (row.eventId == eventId && (row.condQuestId < 1 || CondType::IsQuestClear(row.condQuestId))) {
            folders.push_back(&row);
        }
    }
    return folders;
}
}
