#pragma once
// What a battle leaves on the device, so that it can go on after the app has ended.
//
// The battle's own state joins this class where it is played.
#include "engine/core/list.h"
#include <cstdint>

namespace game {
class BattleData {
public:
    enum class WinResult : int32_t { None, Normal, TimeLimit, Lose };

    // ---- the battle that was interrupted
    static int64_t getResumeBattleId(); // -1: none
    static void setResumeBattleId(int64_t battleId, int32_t questId, int32_t questPhase); // set up, nothing played yet
    static int32_t getSavedQuestId();
    static int32_t getSavedQuestPhase();
    static bool isReserveResumeBattle(); // the server was asked for a battle, and nobody heard its answer
    static void setReserveResumeBattle(bool isResume, int32_t questId, int32_t questPhase);
    static bool isSaved(); // in a form that this version reads

    // ---- a continue that was being paid for: 1 with stones, 2 and 3 with a command spell, after defeat and before
    static int32_t getContinueBattleFlg();
    static void setContinueBattleFlg(int32_t flag, bool save);
    static int32_t getCommandSpellIdBattle();
    static void setCommandSpellIdBattle(int32_t id, bool save);
    static int32_t loadContinueCount();
    static void saveContinueCount(int32_t count);

    static void saveWaveClearTurn(const engine::List<int32_t>& turns); // of each wave
    static engine::List<int32_t> getWaveClearTurn();

    // ---- how servants are shown, as the player chose in the battle
    static void SaveServantCommonFlag(int32_t servantId, int32_t commonFlag);
    static engine::Dict<int32_t, int32_t> GetSavedServantCommonFlagDict();
    static int32_t GetSavedServantCommonFlag(int32_t servantId, int32_t defaultFlag);

    static bool deleteSaveData();
    static void DeleteContinueData();
};
}
