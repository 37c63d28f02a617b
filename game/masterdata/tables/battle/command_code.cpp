/*
 * Hands a command code's skill texts over from the skill table and picks out the codes that belong
 * in the collection.
 */
#include "game/masterdata/tables/battle/command_code.h"
#include "game/common/signed_in.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/battle/command_code_skill.h"

namespace game {
REFLECT(CommandCodeEntity, id, collectionNo, name, ruby, rarity, sellQp, sellMana, sellRarePri)
REFLECT(CommandCodeStatus, idx, userCommandCodeId, commandCodeId)
TABLE(CommandCodeMaster, "mstCommandCode")

void CommandCodeEntity::GetSkillInfo(List<int32_t>& idList, List<std::string>& titleList,
                                     List<std::string>& explanationList) const {
    // The lists are replaced, not appended to; -1 is passed down as beforeClearQuestId to the
    // release conditions.
    table<CommandCodeSkillMaster>().getSkillInfo(idList, titleList, explanationList, id, userId(), -1);
}

List<int32_t> CommandCodeMaster::GetCollectionList() const {
    List<int32_t> ids;
    // With no matching rows the caller still gets a list, empty rather than absent.
    ids.own();
    for (auto& row : rows())
        if (row.collectionNo > 0) ids.add(row.id);
    return ids;
}
}
