/*
 * Names the columns that reflection sees and ties the table to mstAccessary.
 */
#include "game/masterdata/tables/battle/accessary.h"

namespace game {
REFLECT(AccessaryEntity, id, rariry, name, detail, adjustAtk, adjustHp, abilityId, skillId, condLv, condSvtId, sellCoin,
        imageId)
TABLE(AccessaryMaster, "mstAccessary")
}
