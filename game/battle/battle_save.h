#pragma once
// A battle in progress as it is saved after each step. The keys are those of saves that are already on devices.
#include "game/battle/battle_data.h"
#include "game/battle/battle_drop_item.h"
#include "game/battle/battle_servant_data.h"

namespace game {
struct BattleData::SaveData : Record {
    int32_t initturn = 0, wavecount = 0, turnCount = 0, totalTurnCount = 0, globaltargetId = 0, criticalstars = 0,
            totalCriticalstars = 0, addCriticalstars = 0, subCriticalCount = 0, prevCriticalstars = 0;
    bool isCalcCritical = false;
    Ids commandCriticalArray, p_entryid, e_entryid, master_infoId, master_skillTurn, master_sealedTurn;
    List<Ref<CommandHistory>> history;
    List<Ref<BattleDropItem>> drop;
    int32_t shuffleIndex = 0;
    Cards drawcard, shufflecard;
    int32_t randLogicCount = 0, randGutsCount = 0;
    Value voicePlayedList; // by servant id
    int64_t bstate = 0;
    Ids usedTurnArray;
    Ids logHeader_MP, logData_MP; // bytes, saved as numbers
    List<Ref<BattleServantData::SaveData>> p_svlist_MP, e_svlist_MP;
    List<Ref<BattleFieldData::SaveData>> savefield_datalist = List<Ref<BattleFieldData::SaveData>>::empty();
    int32_t maxEnemyUniqueID = 0, maxEnemyIndex = 0, progresslistflg = 0;
    Value savebgData;
    int32_t enemyMasterSpellUseCnt = 0;
    int64_t maxTurnDamage = 0;
    List<std::string> firstNpPlayUserSvtIdList;
    Ids firstNpPlaySeqIdList;
    Cards fixedCommands;
    Ids overrideBgmData;
    Value usedEventMasterSkillDict;
    Ids waveKnockdownNums;
    bool loseBattleFlg = false;
    Ids overwriteBgIndividuality;
    bool winBattleNotRelatedSurvivalStatusFlg = false;
    // Later additions; older saves lack them.
    Cards canSelectCommands;
    int32_t canSelectCommandIndex = 0;
    Ids doNotSelectCommandSvtIdList;
    // Whoever has taken another form keeps the colours that he had. The other lists share these cards: theirs are told
    // by their places here, the deck's, the hand's, those of a kept hand and of one without somebody's, or -1.
    Cards allCards;
    Ids cardPlaces;
    // Whose turn went before, and which aim an enemy's part had when it fell: the next turn begins with both.
    int32_t typeTurn = int32_t(TYPETURN::PLAYER), justDeadTargetId = -1;
    REFLECTED(SaveData)
};
}
