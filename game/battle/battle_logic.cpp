/*
 * Hands the engine's FIELDS and CALLABLE macros the three fields and the methods of the battle
 * logic that they are to expose, so a method renamed in the header must be renamed here too.
 */
#include "game/battle/battle_logic.h"
#include "engine/scene/graph.h"
#include "game/battle/battle_random.h"
#include "game/battle/battle_stage.h"

namespace game {
FIELDS(BattleLogic, fsm, data, perf)
CALLABLE(BattleLogic, endActionData, sendFsmEvent, checkTurnStart, OnPhaseTactical, initNextTurnData, initNextWaveData,
         startWaveAction, endStartWaveAction, loadSaveBattle, loadSaveWave, procRetire, connectBattleResult,
         connectResultErrorDialog, responseResultBattle, checkSkillTarget, useSkill, endSkill, actCommandSpell,
         connectCommandSpell, openConnectErrorDialog, endCommandSpell, procComboAct, goOnTactical, leaveBroken)
}
