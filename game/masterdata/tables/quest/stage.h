/*
 * Declares the rows for the waves of a quest's battles and the rows that point one wave to
 * another. Fixed columns are plain fields, while optional settings sit in `script` and are looked
 * up by name at each call, with the fallback written in the getter. Nothing is cached, so a
 * changed script shows in the next call. Both row types are keyed by quest, phase and wave.
 */
#pragma once
// The waves of a quest's battles, with the options of their scripts.
#include "game/masterdata/master_table.h"

namespace game {

struct StageEntity : DataEntityBase {
    // Used as well when the script gives 0 or a negative number.
    static constexpr int32_t DEFAULT_ENEMY_ACTION_COUNT = 3;
    // battleStartFadeType is cast straight to this, so the order of the names fixes the numbers in
    // scripts, and a script without the key gets SlideIn.
    enum class FadeType : int32_t { SlideIn, AlphaFadeIn, FadeOff };
    int32_t questId = 0, questPhase = 0;
    std::string name;
    int32_t wave = 0; // counted from 1
    int64_t npcDeckId = 0;
    int32_t bgmId = 0, startEffectId = 0, enemyInfo = 0;
    Value script;
    Key getPrimarykey() const override { return key(questId, questPhase, wave); }
    int32_t getQuestId() const { return questId; }
    int32_t getPhase() const { return questPhase; }
    int32_t getWave() const { return wave; }
    bool isNotDisplayRemain() const { return enemyInfo == 2; } // hides how many enemies are still to come

    int32_t getScript(std::string_view name, int32_t fallback) const;
    List<int32_t> getScriptIntArrayParam(std::string_view name, const List<int32_t>& fallback) const;
    List<Value> getScriptList(std::string_view name) const; // absent without the key

    int32_t getLimitTurn() const { return getScript("turn", 0); }
    int32_t getLimitAct() const { return getScript("LimitAct", 0); } // at the limit: 1 won, 2 lost
    // Flags of this kind are numbers in the script; just a positive one switches them on.
    bool getTurnElapsedEndBattleFlag() const { return getScript("turnElapsedEndBattle", 0) > 0; }
    List<int32_t> getTurnEffect(int32_t limitTurn) const; // by turns gone: how far the countdown's effect is
    int32_t getTurnEffectType() const { return getScript("turnEffectType", 0); }
    // Falls back to 2 rather than 0, so a script has to give 0 explicitly to get it.
    int32_t getShowTurnState() const { return getScript("showTurn", 2); }
    float getCustomFOV() const; // degrees of the battle's camera; 0: as its fighters need
    int32_t getEnemyMasterBattleId() const { return getScript("enemyMasterBattleId", 0); }
    int32_t getChangeBgId() const { return getScript("changeBgId", 0); }
    int32_t getChangeBgType() const { return getScript("changeBgType", 0); }
    List<Value> getFieldAis() const { return getScriptList("aiFieldIds"); }
    // Falls back to an empty list instead of an absent one; see noNumbers().
    List<int32_t> getNoEntryIds() const { return getScriptIntArrayParam("NoEntryIds", noNumbers()); }
    int32_t getEnemyActCount() const;
    int32_t getStartBattleAssetId() const { return getScript("startBattleAssetId", 0); }
    bool disableSystemFadeStartBattle() const { return getScript("disableSystemFadeStartBattle", 0) > 0; }
    FadeType GetFadeType() const { return FadeType(getScript("battleStartFadeType", 0)); }
    List<int32_t> GetMultiEffectIds() const { return getScriptIntArrayParam("multiEffectIds", {}); }
    int32_t GetEffectSvtId() const { return getScript("effectSvtId", 0); }
    // Each side has its own key, and neither stands in for the other: the list is absent if that
    // side's key is.
    List<int32_t> GetCutInSvtIds(bool isEnemy) const {
        return getScriptIntArrayParam(isEnemy ? "enemyCutInSvtIds" : "playerCutInSvtIds", {});
    }
    // The fallback of -1 keeps a missing key apart from a script that names 0.
    int32_t GetEffectBgmId() const { return getScript("effectBgmId", -1); }
    int32_t GetStartBgmOffFlag() const { return getScript("startBgmOff", 0); }
    List<int32_t> GetBossIdAndChangeBgmId() const {
        return getScriptIntArrayParam("bossIdAndChangeBgmId", noNumbers());
    }
    List<Value> GetAiActTypeAttackCommandCard() const { return getScriptList("aiActTypeAttackCommandCard"); }
    int32_t GetAiActTypeAttackCommandCardType(int64_t npcServantId) const; // 0: its own cards
    REFLECTED(StageEntity)

private:
    // Built from an empty vector on purpose: passing {} would give a default List, the same form
    // that getScriptList() returns for a missing key.
    static List<int32_t> noNumbers() { return List<int32_t>(std::vector<int32_t>()); }
};
class StageMaster : public MasterTable<StageEntity> {
public:
    uint32_t WaitCount() const override { return 10000; }
};

// A wave without a row of its own takes another one's.
struct ReprintStageEntity : DataEntityBase {
    // The first three say which wave is looked for and form the key, so a wave has one substitute
    // at most. The last three say whose row to take: 5, 1, 2 with 9, 1, 3 sends wave 2 of quest 5
    // to wave 3 of quest 9.
    int32_t questId = 0, questPhase = 0, wave = 0, remapQuestId = 0, remapPhase = 0, remapWave = 0;
    Key getPrimarykey() const override { return key(questId, questPhase, wave); }
    int32_t getQuestId() const { return questId; }
    int32_t getPhase() const { return questPhase; }
    int32_t getWave() const { return wave; }
    REFLECTED(ReprintStageEntity)
};
class ReprintStageMaster : public MasterTable<ReprintStageEntity> {};
}
