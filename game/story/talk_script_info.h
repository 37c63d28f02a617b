#pragma once
// Which story is being told around a quest, and how far it has come. It is kept before every step, so that the story
// goes on after the app has ended.
#include "game/battle/data/battle_setup_info.h"
#include "game/common/kinds/win_result.h"

namespace game {
enum class TalkType : int32_t {
    NONE,
    WAR_PROLOGUE,
    WAR_EPILOGUE,
    BATTLE_BEFORE, // ends in the battle
    BATTLE_AFTER,
    NOBATTLE_QUEST,
    NOTMEETS_COND, // the quest's conditions are not met, and it ends badly
    BATTLE_BEFORE_WITH_MAP,
    NOBATTLE_QUEST_WITH_MAP // these two are told over the hub's map
};
enum class QuestTalkPhase : int32_t {
    NONE,
    BEFORE_BATTLE_QUEST_START,
    BEFORE_BATTLE_BEFORE_DEMO,
    BEFORE_BATTLE_BATTLE_DEMO,
    BEFORE_BATTLE_AFTER_DEMO,
    GO_TO_BATTLE,
    AFTER_BATTLE_BEFORE_DEMO,
    AFTER_BATTLE_BATTLE_DEMO,
    AFTER_BATTLE_AFTER_DEMO,
    AFTER_BATTLE_BATTLE_DEMO2,
    GO_TO_TERMINAL
};

struct TalkScriptSaveInfo : Record {
    std::string resumeVer;
    int32_t wId = 0, qId = 0, pId = 0, talkType = 0, talkPhase = 0, winLoseInfo = 0;
    Ref<BattleSetupInfo::BattleSetupSaveInfo> bSetupInfo;
    REFLECTED(TalkScriptSaveInfo)
};

struct TalkScriptInfo : Record {
    static constexpr const char* TalkResumeVersion = "2.0";
    static constexpr int32_t WinResultMultiplicationValue = 100;

    int32_t wId = 0, qId = 0; // a war's opening has no quest
    int32_t pId = 0;          // the phase; for a war's opening 1 once its script was told
    TalkType talkType = TalkType::NONE;
    QuestTalkPhase talkPhase = QuestTalkPhase::NONE; // the step that comes next
    int32_t winLoseInfo = 0;
    Ref<BattleSetupInfo> bSetupInfo;
    bool isTitleResume = false; // the title screen goes on with it
    bool restoreLine = false;   // at the line that was read last
    bool isMovieSeen = false;   // the quest's own, which a return from a short scene doesn't show again

    TalkScriptInfo() = default;
    explicit TalkScriptInfo(const TalkScriptSaveInfo& saved);
    TalkScriptInfo(int32_t warId, int32_t questId, int32_t phase, TalkType type, QuestTalkPhase talkPhase,
                   int32_t winLose, WinResult winResult);
    TalkScriptInfo(int32_t warId, int32_t questId, int32_t phase, TalkType type, int32_t winLose, WinResult winResult,
                   bool isPlayedScript);
    TalkScriptInfo(Ref<BattleSetupInfo> setup, TalkType type, int32_t winLose, WinResult winResult,
                   bool isPlayedScript);

    void setWinLoseInfo(int32_t winLose, WinResult winResult);
    int32_t win_lose() const { return winLoseInfo % WinResultMultiplicationValue; }
    bool isLose() const { return win_lose() != 1; }
    WinResult winResult() const; // None unless it was won

    void SetBasePhaseOfType(TalkType type, bool isPlayedScript);
    void ProceedQuestTalkPhase();
    bool isOnJumpablePhase() const; // a script is told in it
    bool isPhaseBeforeBattle() const;
    int32_t GetJumpLine() const;          // -1: from the beginning
    void SetJump(bool isJump);            // the title goes on at the last line, or begins the step anew
    bool IsConsumeAfterBattleWin() const; // the quest takes its action points after a victory alone
    bool IsRestorable() const;            // else what was kept of it is deleted
    Ref<TalkScriptSaveInfo> GetInfoForSave() const;
};
}
