/*
 * Models one phase of a quest, gives its script options typed accessors, and offers lookups over
 * the table of phases. The accessors keep nothing: each call reads the script again and falls back
 * to a default written beside the key or passed by the caller. The master turns a quest and phase
 * into a row and passes the question on to it, so the defaults for a silent script and those for a
 * missing row are set in different places.
 */
#pragma once
// The phases of quests, with the many options of their scripts: an accessor each, and what it answers when the script
// is silent.
#include "game/masterdata/row_index.h"

namespace game {
// Filled by QuestPhaseMaster::GetSpecifiedSceneInfo: the event id comes from its caller, the scene
// and its parameters from the phase's script.
struct SpecifiedSceneInfo : Record { // the scene that opens after a quest
    int32_t eventId = 0, nextSceneId = 0;
    List<std::string> nextSceneParam;
};

// Quest and phase together identify a row. Options in script are looked up by name, so a misspelt
// key does not fail but quietly yields the default.
struct QuestPhaseEntity : DataEntityBase {
    int32_t questId = 0, phase = 0;
    bool isNpcOnly = false;
    int32_t battleBgId = 0, battleBgType = 0, playerExp = 0, friendshipExp = 0;
    List<int32_t> classIds, individuality;
    Value script;

    Key getPrimarykey() const override { return key(questId, phase); }
    int32_t getQuestId() const { return questId; }
    int32_t getPhase() const { return phase; }
    // Packs quest and phase into one number. The cast comes before the multiplication because
    // quest 30000000 already gives 3000000000, too large for 32 bits. Numbers stay unique while
    // phases lie between 0 and 99: quest 5 with phase 100 would equal quest 6 with phase 0, both
    // 600.
    int64_t GetQuestPhaseNo() const { return int64_t(questId) * 100 + phase; }
    List<int32_t> getPrioredIndividuality() const; // after what conditions change
    // Tests the row's own list, not the one getPrioredIndividuality returns.
    bool IsMatchIndividuality(const List<int32_t>& individualitys) const;

    const Value* getScriptObj(std::string_view name) const; // nothing when the script lacks it
    int32_t getScriptIntParam(std::string_view name, int32_t defVal) const;
    std::optional<std::string> getScriptStr(std::string_view name) const;
    List<int32_t> getScriptIntArrayParam(std::string_view name, const List<int32_t>& defVal) const;
    List<std::string> getScriptStringArrayParam(std::string_view name, const List<std::string>& defVal) const;
    List<Value> getScriptObjArrayParam(std::string_view name) const;

    const Value* GetOverwriteEquipSkills() const { return getScriptObj("overwriteEquipSkills"); }
    // The caller supplies the fallback, as for the other accessors with a defVal, so a silent
    // script can mean different things at different call sites.
    int32_t getResultBgmId(int32_t defVal) const { return getScriptIntParam("resultBgmId", defVal); }
    // Stored as a number: the options compared with 0 are off when missing, and any other number,
    // negative ones included, turns them on.
    bool getFadeOutBgmBeforeMovie() const { return getScriptIntParam("FadeOutBgmBeforeMovie", 0) != 0; }
    int32_t getResultEffectId(int32_t defVal) const { return getScriptIntParam("resultEffectId", defVal); }
    int32_t getLeave(int32_t defVal) const { return getScriptIntParam("leave", defVal); }
    int32_t getBattleEffectId(int32_t defVal) const { return getScriptIntParam("battleEffectId", defVal); }
    int32_t getBattleFieldMotionId(int32_t defVal) const { return getScriptIntParam("fieldMotionId", defVal); }
    List<int32_t> getEventGrounpIds() const { return getScriptIntArrayParam("eventGroupId", noNumbers()); }
    List<int32_t> getSelectableQuests() const { return getScriptIntArrayParam("questSelect", {}); }
    List<int32_t> getResultEnemyVoiceIds() const { return getScriptIntArrayParam("resultEnemyVoiceIds", noNumbers()); }
    bool isDispLoseResult() const { return getScriptIntParam("resultLoseDisp", 0) != 0; }
    bool isNoResult() const { return getScriptIntParam("noResult", 0) != 0; }
    bool isBreakOnBattleWin() const { return getScriptIntParam("breakOnBattleWin", 0) != 0; }
    bool isBreakOnBattleWinFadeColorBlack() const {
        return getScriptIntParam("breakOnBattleWinFadeColorBlack", 0) != 0;
    }
    int32_t getBreakOnBattleWinWaitMSec() const { return getScriptIntParam("breakOnBattleWinWaitMSec", 0); }
    std::optional<std::string> GetBattleFinishMovie() const { return getScriptStr("battleFinishMovie"); }
    bool isBattleFinishCameraTargetAll() const { return getScriptIntParam("battleFinishCameraTargetAll", 0) != 0; }
    int32_t getTurnSituationType() const { return getScriptIntParam("turnSituationType", 0); }
    // This key itself begins with "get" and must stay equal to the name in the script data.
    int32_t getSpecialShadowEffectId() const { return getScriptIntParam("getSpecialShadowEffectId", 0); }
    bool isDisableChangeRaidDownMessage() const { return getScriptIntParam("isDisableChangeRaidDownMessage", 0) != 0; }
    // The default -1 keeps a missing option distinct from an explicit 0, here and in the other
    // accessors that use it.
    int32_t GetGimmickId() const { return getScriptIntParam("gimmickId", -1); }
    int32_t GetGimmickSvtId() const { return getScriptIntParam("gimmickSvtId", -1); }
    // Icons, skills and rates are three options read independently, so one may be present while
    // another is empty.
    List<int32_t> GetReelIconIdArray() const { return getScriptIntArrayParam("reelIcon", noNumbers()); }
    List<int32_t> GetGimmickSkillIdArray() const { return getScriptIntArrayParam("reelSkill", noNumbers()); }
    List<int32_t> GetGimmickSkillRateArray() const { return getScriptIntArrayParam("reelRate", noNumbers()); }
    List<std::string> GetGimmickStartVoiceArray() const { return getScriptStringArrayParam("startVoice", {}); }
    // The elements stay raw values, unlike the start voices, which are turned into text.
    List<Value> GetGimmickResultVoiceArray() const { return getScriptObjArrayParam("resultVoice"); }
    List<int32_t> GetGimmickAnimTypeArray() const { return getScriptIntArrayParam("gimmickAnimType", {}); }
    // Returns the number as it stands, not a bool; GetWinBgmOffFlg does the same.
    int32_t GetWinVoiceOffFlg() const { return getScriptIntParam("endVoiceOff", 0); }
    int32_t GetFinishEffectId() const { return getScriptIntParam("finishEffectId", -1); }
    int32_t GetWinBgmOffFlg() const { return getScriptIntParam("endBgmOff", 0); }
    int32_t GetCorrectionIconId() const { return getScriptIntParam("correctionIconId", -1); }
    // The key shares no word with the method's name, so search for the key when following the
    // data.
    int32_t GetAdvantageClassId() const { return getScriptIntParam("auto_sel_support_type", -1); }
    int32_t GetSingleForceSvtId() const { return getScriptIntParam("singleForceSvtId", 0); }
    // A silent script selects number 1, not 0.
    int32_t GetUserEventDeckNo() const { return getScriptIntParam("useEventDeckNo", 1); }
    List<int32_t> GetShadowOffSvtIds() const { return getScriptIntArrayParam("shadowOffSvtIds", noNumbers()); }
    int32_t GetMasterSkillDelay() const { return getScriptIntParam("masterSkillDelay", 0); }
    std::optional<std::string> GetMasterSkillDelayInfo() const { return getScriptStr("masterSkillDelayInfo"); }
    bool IsInvisibleConnectAndLoad() const { return getScriptIntParam("invisibleConnectAndLoad", 0) != 0; }
    int32_t GetNextSceneId() const { return getScriptIntParam("nextSceneId", 0); }
    List<int32_t> GetCondHavingIds() const { return getScriptIntArrayParam("condHaving", noNumbers()); }
    List<int32_t> GetNotHavingQuests() const { return getScriptIntArrayParam("notHavingQuest", noNumbers()); }
    // A negative type reads as false here, although getTurnSituationType returns it unchanged.
    bool isTurnSituationType() const { return getTurnSituationType() > 0; }
    // The default equals MoviePlayType::BeforeBattle, so a script that states no type counts as
    // before the battle.
    int32_t GetMoviePlayType() const { return getScriptIntParam("moviePlayType", 1); }
    List<std::string> GetNextSceneParam() const;
    // Servants whose art the phase replaces, the art and the icon by place; false when it replaces none.
    bool GetOverwriteLimitCountSvtIds(List<int32_t>& overwriteLimitCountSvtIds, List<int32_t>& overwriteLimitCounts,
                                      List<int32_t>& overwriteLimitCountIconIds) const;
    REFLECTED(QuestPhaseEntity)

private:
    // A list made from an empty vector, as opposed to the default-constructed {} other accessors
    // pass. Some code here tests a List for truth, so check the callers before exchanging one
    // default for the other.
    static List<int32_t> noNumbers() { return List<int32_t>(std::vector<int32_t>()); }
};

class QuestPhaseMaster : public MasterTable<QuestPhaseEntity> {
public:
    // The entity's GetMoviePlayType spells out "moviePlayType" itself, so a change of that key has
    // to be made in both places.
    static constexpr const char *MOVIE_QUEST_SCRIPT_STR = "movieFolder", *MOVIE_QUEST_SCRIPT_TYPE_STR = "moviePlayType";
    // Starts at 1, which leaves 0 free for the master's answer when a phase has no row.
    enum class MoviePlayType : int32_t { BeforeBattle = 1, AfterBattle };
    std::vector<Ref<QuestPhaseEntity>> getList(int32_t iQuestID) const; // in row order
    std::vector<Ref<QuestPhaseEntity>> getList(const std::vector<int32_t>& questIdList) const;
    std::vector<int32_t> GetIndividualityList(const std::vector<int32_t>& questIdArray) const; // each once
    // The folder option alone decides; the play type is not looked at.
    bool IsMoviePhase(int32_t questId, int32_t phase) const { return GetMovieFolder(questId, phase).has_value(); }
    std::optional<std::string> GetMovieFolder(int32_t questId, int32_t phase) const;
    int32_t GetMoviePlayType(int32_t questId, int32_t phase) const; // 0 for a phase without a row
    bool IsInvisibleConnectAndLoad(int32_t questId, int32_t phase) const;
    Ref<SpecifiedSceneInfo> GetSpecifiedSceneInfo(int32_t eventId, int32_t questId, int32_t phase) const;

private:
    // Keyed by quest alone, so one lookup gives the phases of a quest without a scan. The getList
    // for several ids does not use it.
    RowIndex<QuestPhaseEntity> byQuest_{[](auto& row) -> int64_t { return row.questId; }};
};
}
