// How the battle's records are saved and sent. Keys never change their meaning: saves on devices hold them.
#include "game/battle/battle_save.h"

namespace game {
// Ties each field of the battle's records to a one-character key by position: the n-th character
// of the string goes with the n-th name after it. In BattleFieldData::SaveData, for instance, "a"
// is aistateSave. Order and string therefore belong together: a name put in the middle would move
// every later field to another key, so a new field goes last, with an unused character. The space
// in BattleCommandData's string falls on PASS_STAR_DENOMINATOR and keeps uniqueId on "g".
// BattleData::SaveData goes from "J" straight to "L", so overwriteBgIndividuality has "J" and the
// next name "L". The plain REFLECT lists give no such keys.
REFLECT_SAVED(AiState::SaveData, "abcdefg", firstAiGroupId, aiGroupId, baseTurn, actCount, beforeActType, beforeActId,
              fieldTurn)
REFLECT_SAVED(BattleFieldData::SaveData, "a", aistateSave)
REFLECT_SAVED(BattleBuffData::FieldAliveCondData, "abc", isEnemySide, isOrMore, criteriaValue)
REFLECT_SAVED(BattleBuffData::RelationOverwriteData, "abc", id, atkPriority, defPriority)
REFLECT_SAVED(BattleBuffData::BuffData, "abcdefghijklmnopqrstuvwxyz1234567", buffId, turn, count, param, isUse, passive,
              isAct, isDecide, vals, buffRate, paramAdd, paramMax, onfiledUniqueId, auraEffectId, actorId, ratioHpHigh,
              ratioHpLow, ratioRangeHigh, ratioRangeLow, userCommandCodeId, isActiveCC, targetSkill, reCharge,
              addIndividualty, linkageTargetIndividualty, resumptionHpFromLossMaxHp, addOrder, state, onFieldAliveCond,
              masterCommandCodeId, skillId, relationOverwrite, motionChange)
REFLECT_SAVED(BattleBuffData::SaveData, "abc", passive, active, addBuffOrder)
REFLECT_SAVED(BattleCommandData, "abcdef ghijklmnop", _type, svtId, svtlimit, attri, follower, _loadsvtLimit,
              PASS_STAR_DENOMINATOR, uniqueId, markindex, treasureDvc, flgEventJoin, starBonus, starcount,
              isCriticalMiss, userCommandCodeId, commandCodeId, commandCardParam)
REFLECT_SAVED(BattleDropItem, "abcdefghijklm", isNew, type, objectId, userSvtId, limitCount, num, isRateUp, originalNum,
              eventGroupId, rarity, sellQp, sellMana, dropUpRate)
REFLECT(BattleFriendshipRewardInfo, isNew, userSvtId, mstGiftId, type, targetSvtId, objectId, num, limitCount, lv,
        rarity)
REFLECT(BattleServantActionHistory, actType, targetUniqueId, waveCount, isOpponent)
REFLECT(BattleServantData::ConnectData, uniqueId, hp, atk)
REFLECT(BattleServantData::SaveData, index, hp, np, nextNp, isEntry, isDeadAnime, skillinfoid_list, skillcharge_list,
        aistateSave, buffDataSave, deckIndex, transformIndex, dressDispId, accumulationDamage, statestring, summonNpcId,
        uniqueId, shiftDeckIndex, changeSvtIndex, isSleepWaitMode, shiftNpcId, beforeUserSvtId, isAlreadyDrop,
        lowLimitShift, playedNPCount, isSystemAlive, deadtype, skillseal_list, actionHistory, reducedhp,
        restAttackCount, isUseNP, flgEntryFunction)
REFLECT_SAVED(BattleData::CommandHistory, "ab", uid, ty)
REFLECT_SAVED(BattleData::SaveData, "abcdefghijklmnopqrstuvwxyz1234567890ABCDEFGHIJLMNOPQRS", initturn, wavecount,
              turnCount, totalTurnCount, globaltargetId, criticalstars, totalCriticalstars, addCriticalstars,
              subCriticalCount, prevCriticalstars, isCalcCritical, commandCriticalArray, p_entryid, e_entryid,
              master_infoId, master_skillTurn, master_sealedTurn, history, drop, shuffleIndex, drawcard, shufflecard,
              randLogicCount, randGutsCount, voicePlayedList, bstate, usedTurnArray, logHeader_MP, logData_MP,
              p_svlist_MP, e_svlist_MP, savefield_datalist, maxEnemyUniqueID, maxEnemyIndex, progresslistflg,
              savebgData, enemyMasterSpellUseCnt, maxTurnDamage, firstNpPlayUserSvtIdList, firstNpPlaySeqIdList,
              fixedCommands, overrideBgmData, usedEventMasterSkillDict, waveKnockdownNums, loseBattleFlg,
              overwriteBgIndividuality, winBattleNotRelatedSurvivalStatusFlg, canSelectCommands, canSelectCommandIndex,
              doNotSelectCommandSvtIdList, allCards, cardPlaces, typeTurn, justDeadTargetId)
}
