/*
 * Binds the help pages to the table mstGameIllustration, without further logic.
 */
#include "game/masterdata/tables/system/game_illustration.h"

namespace game {
REFLECT(GameIllustrationEntity, type, num, titleName, labelName, detial)
TABLE(GameIllustrationMaster, "mstGameIllustration")
}
