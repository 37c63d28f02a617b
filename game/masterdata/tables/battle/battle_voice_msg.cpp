/*
 * Binds the columns of the battle voice text table for keyed lookup.
 */
#include "game/masterdata/tables/battle/battle_voice_msg.h"

namespace game {
REFLECT(BattleVoiceMsgEntity, id, voiceType, questId, phase, voiceMsg)
TABLE(BattleVoiceMsgMaster, "mstBattleVoiceMsg")
}
